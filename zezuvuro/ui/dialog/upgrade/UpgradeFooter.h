#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// The part of a building's screen that leads to the building's next level: it offers that level, follows the upgrade
/// while it runs, or says that there is none.
///
/// Items: "offer" with "upgradeButton", and "running", which has or is a "largeUpgradeTimer". Optional ones: in "offer"
/// the "text" and, while the player's level is too low, "lockedText"; and "lastLevelText".
class UpgradeFooter : public SpriteBase {
public:
    void init() override;
    /// `building` is a subtype of UpgradeBuildingIdentifier.
    void show(std::string_view building);

private:
    void refresh();

    std::string _building;
};

} // namespace zezuvuro
