#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/dialog/upgrade/LevelLook.h"

namespace zezuvuro {

using namespace corvex;

class AwardIcon;

/// The card of one level: its star, its picture and what it brings. Layouts "upgradePanel" and "nextUpgradePanel".
///
/// Items: "levelStar" with "levelText", "icon" and "subtypeIcon" (AwardIcons), "bonusTypeText", "bonusText" and
/// "descriptionText".
class UpgradePanel : public SpriteBase {
public:
    /// Hides the panel if there is no such level.
    void setup(const IUpgradeIdentifier& identifier, LevelLook::Which which);
    /// Leaves only the star and the picture.
    void setSimpleState();
};

/// Shows a building site in place of a picture that does not exist.
void showLevelIcon(AwardIcon& icon, const std::string& imageName);

} // namespace zezuvuro
