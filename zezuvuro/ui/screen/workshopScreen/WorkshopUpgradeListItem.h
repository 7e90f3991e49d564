#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

class IUpgradeIdentifier;
struct UpgradeData;

/// A row of the workshop: the next level of one thing.
///
/// Both layouts have "picture" (with "icon", "badge", "levelStar.levelText" and a "tooltipOrigin") and "name".
/// "workshopRunningListItem" has a timer that needs no help. "workshopUpgradeListItem" has the buttons "row" and
/// "upgradeButton", the grid "materials", "affordable", and "locked" with "lockedText".
class WorkshopUpgradeListItem : public SpriteBase {
public:
    void showRunning(const Ref<IUpgradeIdentifier>& identifier) { showLevel(identifier); }
    void showOffer(const Ref<IUpgradeIdentifier>& identifier, const WeakCallback<>& onChosen);

private:
    void showLevel(const Ref<IUpgradeIdentifier>& identifier);
    void showRequirements(const UpgradeData& level);
};

} // namespace zezuvuro
