#include "zezuvuro/ui/dialog/upgrade/UpgradePanel.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

void showLevelIcon(AwardIcon& icon, const std::string& imageName)
{
    icon.showImage(AssetManager::instance()->hasTexture(imageName) ? imageName : "buildingSiteIcon");
}

void UpgradePanel::setup(const IUpgradeIdentifier& identifier, LevelLook::Which which)
{
    const LevelLook look = LevelLook::of(identifier, which);
    setVisible(look.exists);
    if (!look.exists)
        return;
    getLayoutItem("levelStar")->setVisible(look.star.has_value());
    requireLayoutItem<TextField>("levelStar.levelText")->setText(numberToText(look.star.value_or(0)));
    showLevelIcon(*requireLayoutItem<AwardIcon>("icon"), look.icon);
    if (!look.badge.empty())
        requireLayoutItem<AwardIcon>("subtypeIcon")->showImage(look.badge);
    requireLayoutItem<TextField>("bonusTypeText")->setText(look.bonusType);
    requireLayoutItem<TextField>("bonusText")->setText(look.bonus);
    requireLayoutItem<TextField>("descriptionText")->setText(look.description);
}

void UpgradePanel::setSimpleState()
{
    for (const char* text : {"bonusTypeText", "bonusText", "descriptionText"})
        getLayoutItem(text)->setVisible(false);
}

} // namespace zezuvuro
