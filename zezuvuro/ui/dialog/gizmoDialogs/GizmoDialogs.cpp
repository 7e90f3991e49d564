#include "zezuvuro/ui/dialog/gizmoDialogs/GizmoDialogs.h"

#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/withRarity.h"
#include "zezuvuro/rules/feeding.h"
#include "zezuvuro/rules/Shortfall.h"
#include "zezuvuro/ui/dialog/cardCollection/CardInfoDialog.h"
#include "zezuvuro/ui/dialog/gizmoDialogs/offerGizmoReturn.h"
#include "zezuvuro/ui/dialog/speedBuy/DynamicSpeedBuyDialog.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/cards/GizmoCard.h"

namespace zezuvuro {

void AbstractGizmoDialog::setup(const Ref<GizmoData>& gizmoData, const Ref<GizmoInfo>& gizmoInfo)
{
    _gizmoInfo = gizmoInfo;
    const Ref<GizmoLevelData> level = gizmoInfo ? gizmoInfo->currentLevelData() : gizmoData->getLevelData(1);
    requireLayoutItem<GizmoCard>("head.gizmoCard")->setup(gizmoData, gizmoInfo);
    if (gizmoInfo) {
        onTap("returnButton", method<&AbstractGizmoDialog::onReturnToCollectionPressed>(this));
        setupUpgrade();
    }
    describe({.title = withRarity(Localization::translate(concat({"RARITY_", gizmoData->rarity})), "GIZMO"),
        .rarity = gizmoData->rarity,
        .nameId = gizmoData->nameId(),
        .descriptionId = gizmoData->descriptionTextId(),
        .useCount = gizmoInfo ? gizmoInfo->useCount() : 0,
        .useLimit = level->useLimit,
        .typeIcon = GizmoData::getGizmoTypeIcon(gizmoData->gizmoType),
        .output = level->output(),
        .seconds = level->collectDelay,
        .inputs = level->inputs});
}

void AbstractGizmoDialog::setupUpgrade()
{
    const bool canUpgrade = _gizmoInfo->canUpgrade();
    onTap("infoButton", method<&AbstractGizmoDialog::onInfoButtonPressed>(this))->setVisible(!canUpgrade);
    const auto upgrade = onTap<PriceButton>("upgradeButton", method<&AbstractGizmoDialog::onInfoButtonPressed>(this));
    upgrade->setVisible(canUpgrade);
    if (const std::optional<RarityCostData> step = _gizmoInfo->getUpgradeData(); canUpgrade && step->currency)
        upgrade->setPrice(step->currency->quantity, step->currency->item);
}

void AbstractGizmoDialog::onInfoButtonPressed()
{
    CardInfoDialog::open(_gizmoInfo->data()); // Comes in when this dialog has left.
    dismiss();
}

void AbstractGizmoDialog::onReturnToCollectionPressed()
{
    offerGizmoReturn(_gizmoInfo, method<&AbstractGizmoDialog::dismiss>(this));
}

// Gizmos that are fed

void GizmoContraptionDialog::open(const Ref<GizmoInfo>& gizmo)
{
    openScreen<GizmoContraptionDialog>(
        "gizmoContraptionDialog", ScreenManager::SCREEN_LAYER_DIALOG, [gizmo](GizmoContraptionDialog& dialog) {
            dialog.setup(gizmo->data(), gizmo);
            dialog.setupRunButtons();
        });
}

void GizmoContraptionDialog::setupRunButtons()
{
    const Shortfall shortfall(_gizmoInfo->currentLevelData()->inputs);
    onTap("runButton", method<&GizmoContraptionDialog::onRunButtonPressed>(this))->setVisible(shortfall.isEmpty());
    const auto instant =
        onTap<PriceButton>("instantRunButton", method<&GizmoContraptionDialog::onRunButtonPressed>(this));
    instant->setVisible(!shortfall.isEmpty());
    instant->setPrice(shortfall.zizazuviNeeded(), PlayerInfo::CURRENCY_ZIZAZUVI);
}

void GizmoContraptionDialog::onRunButtonPressed()
{
    DynamicSpeedBuyDialog::open({.costs = _gizmoInfo->currentLevelData()->inputs,
        .isOpen = [gizmo = _gizmoInfo] { return isHungry(gizmo); },
        .source = std::string(ContraptionInfo::SOURCE_INPUT_BUYOUT),
        .subSource = _gizmoInfo->subSourceId(),
        .onBought = method<&GizmoContraptionDialog::startGizmo>(this),
        .content = "BUY_MISSING_RESOURCES_CONTENT"});
}

void GizmoContraptionDialog::startGizmo()
{
    feed(_gizmoInfo);
    dismiss();
}

// The others

void GizmoRepeaterDialog::open(const Ref<GizmoInfo>& gizmo)
{
    openScreen<GizmoRepeaterDialog>("gizmoRepeaterDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [gizmo](GizmoRepeaterDialog& dialog) { dialog.setup(gizmo->data(), gizmo); });
}

void GizmoInfoDialog::open(std::string_view gizmoId)
{
    const Ref<GizmoData> gizmo = GizmoData::getGizmoById(gizmoId);
    if (!gizmo)
        return Debugger::logWarning("GizmoInfoDialog", "There is no gizmo ", gizmoId, ".");
    openScreen<GizmoInfoDialog>("gizmoInfoDialog", SCREEN_LAYER_CONFIRMATION,
        [gizmo](GizmoInfoDialog& dialog) { dialog.setup(gizmo, nullptr); });
}

} // namespace zezuvuro
