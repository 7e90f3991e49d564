#include "zezuvuro/ui/dialog/cardCollection/CardInfoDialog.h"

#include "corvex/ui/widget/GridLayoutSprite.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/CardStep.h"
#include "zezuvuro/ui/dialog/cardCollection/CardFace.h"
#include "zezuvuro/ui/dialog/cardCollection/CardUpgradeDialog.h"
#include "zezuvuro/ui/dialog/gizmoDialogs/offerGizmoReturn.h"
#include "zezuvuro/ui/dialog/speedBuy/DynamicSpeedBuyDialog.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyMeter.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CardCollectionScreen.h"
#include "zezuvuro/ui/widget/AwardDisplay.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/cards/GizmoCardLevelDisplay.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

void CardInfoDialog::open(const Ref<GizmoData>& gizmo, Mode mode)
{
    openScreen<CardInfoDialog>("cardInfoDialog",
        mode == Mode::interactive ? ScreenManager::SCREEN_LAYER_DIALOG : SCREEN_LAYER_CONFIRMATION,
        [gizmo, mode](CardInfoDialog& dialog) { dialog.setup(gizmo, mode); });
}

void CardInfoDialog::init()
{
    Dialog::init();
    _rows = DialogRows(*this, {"card", "description", "outputBackground", "upgradeBackground"});
    _upgradePanelMargin = getLayoutItem("upgradeBackground.bounds")->height();

    const auto upgrade = method<&CardInfoDialog::onUpgradeButtonPressed>(this);
    nameForTutorials("unlockButton", onTap("buttonContainer.upgradeButtonContainer.unlockButton", upgrade));
    onTap("buttonContainer.upgradeButtonContainer.upgradeButton", upgrade);
    nameForTutorials("placeButton",
        onTap("buttonContainer.placeButtonContainer.placeButton", method<&CardInfoDialog::onPlaceButtonPressed>(this)));
    onTap("buttonContainer.placeButtonContainer.removeButton", method<&CardInfoDialog::onRemoveButtonPressed>(this));
    onBackKey(method<&CardInfoDialog::onCloseClick>(this));
}

void CardInfoDialog::setup(const Ref<GizmoData>& gizmo, Mode mode)
{
    _gizmo = gizmo;
    getLayoutItem("buttonContainer")->setVisible(mode == Mode::interactive);
    _confirmButton->setVisible(mode == Mode::readOnly);
    requireLayoutItem<SpriteBase>(concat({"ribbon.rarity.", gizmo->rarity}))->setVisible(true);
    requireLayoutItem<TextField>("nameText")->setTextId(gizmo->nameId());
    requireLayoutItem<TextField>("description")->setTextId(gizmo->descriptionTextId());
    requireLayoutItem<CardFace>("card")->setGizmo(*gizmo);
    refresh();
    globalEvents()->listen(Events::GIZMO_INFO_UPDATED, method<&CardInfoDialog::refresh>(this));
}

// What it shows

void CardInfoDialog::refresh()
{
    const CardStep step(_gizmo);
    updateCard(step);
    updateOutput(step);
    updateUpgradeInfo(step);
    updateButtons(step);
    _rows.fit();
}

void CardInfoDialog::updateCard(const CardStep& step)
{
    requireLayoutItem<SpriteBase>("card.gizmoIcon")->setDesaturated(!step.owned());
    getLayoutItem("card.placedIcon")->setVisible(step.owned() && step.owned()->getIsPlaced());

    const auto levelDisplay = requireLayoutItem<GizmoCardLevelDisplay>("card.levelDisplayContainer.gizmoLevelDisplay");
    levelDisplay->setup(step.progressBefore());
    levelDisplay->setVisible(!step.isLevelLocked());
    const auto lock = requireLayoutItem<MarkedText>("card.levelLockDisplay");
    lock->setTextId("GIZMO_CARD_UNLOCK_LEVEL", Value::record({{"level", _gizmo->unlockLevel}}));
    lock->setVisible(step.isLevelLocked());
}

void CardInfoDialog::updateOutput(const CardStep& step)
{
    const Ref<GizmoLevelData> level = _gizmo->getServingLevel(step.level());
    requireLayoutItem<AwardDisplay>("outputBackground.awardDisplay")->setupWithAward(*level->output());
    requireLayoutItem<MarkedText>("outputBackground.timeText")->setText(TimeUtils::durationText(level->collectDelay));
    const auto meter = requireLayoutItem<SupplyMeter>("outputBackground.supplyMeter");
    meter->setVisible(level->hasUseLimit());
    meter->show(step.owned() ? step.owned()->useCount() : 0, level->useLimit);
}

void CardInfoDialog::updateUpgradeInfo(const CardStep& step)
{
    const std::vector<LevelDataStatChange> changes = step.statChanges();
    const auto panel = requireLayoutItem<SpriteBase>("upgradeBackground");
    const auto rows = panel->requireLayoutItem<GridLayoutSprite>("upgradeRowContainer");
    rows->clear();
    for (const LevelDataStatChange& change : changes) {
        const auto row = buildLayout<CardInfoUpgradeRow>("statUpgradeRow");
        row->setupWithData(change);
        rows->addChild(row);
    }
    rows->invalidate();
    panel->requireLayoutItem<TextField>("levelText")->setText(concat({step.level()}));
    panel->requireLayoutItem<TextField>("nextLevelText")->setText(concat({step.level() + 1}));
    panel->getLayoutItem("bounds")->setHeight(_upgradePanelMargin + rows->numChildren() * rows->rowHeight());
    panel->setVisible(!changes.empty());
}

void CardInfoDialog::updateButtons(const CardStep& step)
{
    const auto placing = requireLayoutItem<SpriteBase>("buttonContainer.placeButtonContainer");
    const bool isPlaced = step.owned() && step.owned()->getIsPlaced();
    placing->setVisible(!!step.owned());
    placing->getLayoutItem("placeButton")->setVisible(!isPlaced);
    placing->getLayoutItem("removeButton")->setVisible(isPlaced);

    const auto upgrading = requireLayoutItem<SpriteBase>("buttonContainer.upgradeButtonContainer");
    upgrading->setVisible(!step.isAtMaxLevel());
    upgrading->getLayoutItem("unlockButton")->setVisible(!step.owned());
    upgrading->getLayoutItem("upgradeButton")->setVisible(!!step.owned());
    upgrading->requireLayoutItem<TooltipOrigin>("tooltipOrigin")->setEnabled(!step.isPossible());
    const auto button = upgrading->requireLayoutItem<PriceButton>(step.owned() ? "upgradeButton" : "unlockButton");
    button->setEnabled(step.isPossible());
    if (const std::optional<InputResourceData> price = step.price(); price && !step.isLevelLocked())
        button->setPrice(price->quantity, price->item);
    else
        button->clearPrice();

    // The row's origin is the middle of the dialog.
    const Ref<SpriteBase> first = placing->visible() ? placing : upgrading;
    const Ref<SpriteBase> last = upgrading->visible() ? upgrading : placing;
    getLayoutItem("buttonContainer")->setPivotX((first->x() + last->x() + last->width()) / 2);
}

// What the player does

void CardInfoDialog::onUpgradeButtonPressed()
{
    const CardStep step(_gizmo);
    if (!isOnTop() || !step.isPossible())
        return;
    if (step.isAffordable())
        return CardUpgradeDialog::open(_gizmo);
    DynamicSpeedBuyDialog::open({.costs = {*step.price()},
                                    .isOpen = [gizmo = _gizmo] { return CardStep(gizmo).isPossible(); },
                                    .source = std::string(GizmoInfo::SOURCE_GIZMO_LEVEL_UP_BUYOUT),
                                    .subSource = step.owned() ? step.owned()->subSourceId() : _gizmo->unlockSubsource(),
                                    .onBought = unowned([gizmo = _gizmo] { CardUpgradeDialog::open(gizmo); })},
        SCREEN_LAYER_CONFIRMATION);
}

void CardInfoDialog::onPlaceButtonPressed()
{
    const Ref<GizmoInfo> gizmo = CardStep(_gizmo).owned();
    if (!gizmo || gizmo->getIsPlaced())
        return;
    // The map brings the collection back if the player cancels.
    const Ref<ScreenManager> screens = ScreenManager::instance();
    const auto collection = as<CardCollectionScreen>(screens->getCurrentScreen(SCREEN_LAYER_SCREENS));
    if (collection)
        screens->popScreen(SCREEN_LAYER_SCREENS, collection, Then::keep);
    dismiss();

    const auto onTilePlaced = [gizmo](bool isPlaced) {
        if (!isPlaced && !gizmo->getIsPlaced() && CoreEngine::isPlaying())
            open(gizmo->data());
    };
    CoreEngine::playerInfo()->homeIsometricGridInfo()->placeGizmo(
        gizmo, "collection", collection, {}, unowned(onTilePlaced));
}

void CardInfoDialog::onRemoveButtonPressed()
{
    offerGizmoReturn(CardStep(_gizmo).owned());
}

} // namespace zezuvuro
