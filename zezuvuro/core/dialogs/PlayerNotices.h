#pragma once

#include "corvex/core/Runtime.h"

namespace zezuvuro {

using namespace corvex;

class IUpgradeIdentifier;

/// The notices that come with a change of the player's record, wherever the player is by then. The record itself only
/// dispatches the change.
///
/// Made before the player, so that a notice opens before what other listeners do.
class PlayerNotices : public Object {
protected:
    void onConstruct() override;

private:
    void onUpgradeComplete(Event& event);
    void showUpgrade(const IUpgradeIdentifier& upgrade);

    int _upgradeCount = 0; // The builder's remarks take turns.
};

} // namespace zezuvuro
