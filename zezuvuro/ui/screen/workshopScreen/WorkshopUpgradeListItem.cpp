#include "zezuvuro/ui/screen/workshopScreen/WorkshopUpgradeListItem.h"

#include "corvex/ui/widget/GridLayoutSprite.h"
#include "corvex/ui/widget/TextButtonBase.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/tooltips/GameTooltips.h"
#include "zezuvuro/rules/UpgradeCosts.h"
#include "zezuvuro/ui/dialog/upgrade/MaterialListItem.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradePanel.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

namespace {

/// Each pot has its own light and pump, so their rows say which.
std::string rowName(const Ref<IUpgradeIdentifier>& identifier)
{
    const std::string name = upgradeName(*identifier);
    const auto equipment = as<UpgradeEquipmentIdentifier>(identifier);
    if (!equipment || !equipment->isOfPlot())
        return name;
    return Localization::parse(equipment->floorIndex() == 0 ? "WORKSHOP_ROW_OF_PLOT" : "WORKSHOP_ROW_OF_UPPER_PLOT",
        {{"name", name}, {"plot", equipment->plotIndex() + 1}, {"floor", equipment->floorIndex() + 1}});
}

} // namespace

void WorkshopUpgradeListItem::showLevel(const Ref<IUpgradeIdentifier>& identifier)
{
    const LevelLook look = LevelLook::of(*identifier, LevelLook::next);
    setName(identifier->subType());
    requireLayoutItem<TextField>("name")->setText(rowName(identifier));
    showLevelIcon(*requireLayoutItem<AwardIcon>("picture.icon"), look.icon);
    if (!look.badge.empty())
        requireLayoutItem<AwardIcon>("picture.badge")->showImage(look.badge);
    getLayoutItem("picture.levelStar")->setVisible(look.star.has_value());
    requireLayoutItem<TextField>("picture.levelStar.levelText")->setText(numberToText(look.star.value_or(0)));
    requireLayoutItem<TooltipOrigin>("picture.tooltipOrigin")
        ->setupDataSource(make<TooltipDataSourceUpgrade>(*identifier));
}

void WorkshopUpgradeListItem::showOffer(const Ref<IUpgradeIdentifier>& identifier, const WeakCallback<>& onChosen)
{
    showLevel(identifier);
    for (const char* button : {"row", "upgradeButton"})
        onTap(*this, button, {this, [onChosen] { onChosen(); }});
    if (isBuiltAnew(*identifier))
        requireLayoutItem<TextButtonBase>("upgradeButton")->setTextId("UPGRADE_DIALOG_BUILD");

    const Ref<UpgradeData> level = identifier->nextLevelData();
    const bool isLocked = level->unlockLevel > CoreEngine::playerInfo()->level();
    getLayoutItem("locked")->setVisible(isLocked);
    getLayoutItem("upgradeButton")->setVisible(!isLocked);
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    getLayoutItem("affordable")->setVisible(!player->upgradeInfo()->hasCurrentUpgrade() && level->canUpgrade(*player));
    if (isLocked) {
        requireLayoutItem<SpriteBase>("picture")->setDesaturated(true);
        requireLayoutItem<TextField>("locked.lockedText")
            ->setTextId(laterTextId(*identifier), Value::record({{"level", level->unlockLevel}}));
    } else {
        showRequirements(*level);
    }
}

/// The price comes before the materials.
void WorkshopUpgradeListItem::showRequirements(const UpgradeData& level)
{
    const auto grid = requireLayoutItem<GridLayoutSprite>("materials");
    const auto addCell = [&] {
        const auto cell = buildLayout<MaterialListItem>("workshopUpgradeMaterialListItem");
        grid->addChild(cell);
        return cell;
    };
    if (level.getUpgradeCost() > 0)
        addCell()->setCurrencyItemInfo(level.getUpgradeCurrency(), level.getUpgradeCost());
    const UpgradeCosts costs(level);
    for (const UpgradeCosts::Material& material : costs.materials())
        addCell()->setItemInfo(*material.item, material.required);
    grid->invalidate();
}

} // namespace zezuvuro
