#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/data/tooltips/GameTooltips.h"
#include "zezuvuro/rules/askToPay.h"
#include "zezuvuro/rules/Shortfall.h"
#include "zezuvuro/ui/dialog/speedBuy/MissingItemsOffer.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/upgrade/MaterialListItem.h"
#include "zezuvuro/ui/dialog/upgrade/NoUpgradeAvailableDialog.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradePanel.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotPanel.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/CellInset.h"
#include "zezuvuro/ui/widget/FlowGroup.h"
#include "zezuvuro/ui/widget/MarkedText.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

namespace {

Ref<UpgradeInfo> upgrades()
{
    return CoreEngine::playerInfo()->upgradeInfo();
}

bool isObstacle(const IUpgradeIdentifier& identifier)
{
    return identifier.type() == IUpgradeIdentifier::TYPE_OBSTACLE;
}

void askToBuyMissing(const UpgradeOrder& order, const Price& price, const Callback<>& onYes)
{
    const UpgradeCosts costs = order.costs();
    const std::vector<InputResourceData>& requirements = order.identifier->nextLevelData()->requirements;
    SpeedBuyDialog::open({.title = "BUY_MISSING_RESOURCES_TITLE",
        .content = missingThingsTextId(costs.coinsPrice() > 0, costs.materialsPrice() > 0),
        .cost = toInt32(price.amount),
        .itemsRequired = requirements,
        .missingCoins = Shortfall(requirements).missingCoins(),
        .onAccept = onYes});
}

} // namespace

// Opening

void UpgradeDialog::showDialog(UpgradeOrder order)
{
    if (upgrades()->isCurrentlyUpgrading(*order.identifier))
        return SpeedUpOffer::open(SpeedUp::ofRunningUpgrade());
    const Ref<UpgradeData> next = order.identifier->nextLevelData();
    if (!next || !next->canUpgrade(*CoreEngine::playerInfo(), false))
        return NoUpgradeAvailableDialog::open(order.identifier);
    const char* layout = isObstacle(*order.identifier) ? "clearObstacleDialog" : "upgradeDialog";
    openScreen<UpgradeDialog>(layout, ScreenManager::SCREEN_LAYER_DIALOG,
        [order = std::move(order)](UpgradeDialog& dialog) { dialog.setup(order); });
}

void UpgradeDialog::showDialog(std::string_view building)
{
    showDialog({.identifier = make<UpgradeBuildingIdentifier>(building)});
}

void UpgradeDialog::handlePlotHasPlant(UpgradeOrder order)
{
    if (order.plot->spiderMiteSpawned || order.plot->hasHelpOffer() || order.plot->canWaterPlant())
        GrowOpScreen::current()->currentPlot()->explainTool();
    else
        showDialog(std::move(order));
}

void UpgradeDialog::setupFromLayout(const Value& itemDescriptor)
{
    _singlePanelOffset = LayoutUtil::getNumberValue(itemDescriptor, "singlePanelOffset", 0);
    _lackingColor = LayoutUtil::getColorValue(itemDescriptor, "lackingColor");
    Dialog::setupFromLayout(itemDescriptor);
}

void UpgradeDialog::init()
{
    Dialog::init();
    _rows = DialogRows(*this, {"levels", "materialPanel", "facts", "plantNote"});
    onTap("buttons.instantUpgradeButton", method<&UpgradeDialog::onInstantUpgradeClick>(this));
    onTap("buttons.confirmButton", method<&UpgradeDialog::onConfirmClick>(this));
}

void UpgradeDialog::onDispose()
{
    _order = {}; // Its callbacks may hold the dialog.
    Dialog::onDispose();
}

// What it shows

void UpgradeDialog::setup(UpgradeOrder order)
{
    _order = std::move(order);
    nameForTutorials(concat({"upgradeButton_", _order.identifier->subType()}), getLayoutItem("buttons.confirmButton"));
    const UpgradeCosts costs = _order.costs();
    requireLayoutItem<TextField>("nameText")->setText(upgradeName(*_order.identifier));
    showLevels();
    showRequirements(costs);
    showCoinsAndTime(costs);
    showButtons(costs);
    getLayoutItem("plantNote")->setVisible(_order.finishesPlant());
    _rows.fit();
}

void UpgradeDialog::showLevels()
{
    const IUpgradeIdentifier& identifier = *_order.identifier;
    const auto current = requireLayoutItem<UpgradePanel>("levels.currentLevelPanel");
    current->setup(identifier, LevelLook::current);
    requireLayoutItem<UpgradePanel>("levels.nextLevelPanel")->setup(identifier, LevelLook::next);
    getLayoutItem("levels.greenArrow")->setVisible(current->visible());
    if (const Ref<DisplayObject> next = getLayoutItem("levels.nextLevelPanel"); !current->visible())
        next->setX(next->x() - _singlePanelOffset);
}

void UpgradeDialog::showRequirements(const UpgradeCosts& costs)
{
    const auto inset = requireLayoutItem<CellInset>("materialPanel");
    for (const UpgradeCosts::Material& material : costs.materials())
        inset->addCell<MaterialListItem>("materialListItem")->setItemInfo(*material.item, material.required);
    if (costs.zizazuvi() > 0)
        inset->addCell<MaterialListItem>("materialListItem")
            ->setCurrencyItemInfo(PlayerInfo::CURRENCY_ZIZAZUVI, costs.zizazuvi());
    inset->arrange();
}

void UpgradeDialog::showCoinsAndTime(const UpgradeCosts& costs)
{
    const int seconds = _order.identifier->nextLevelData()->upgradeTime;
    requireLayoutItem<SpriteBase>("facts.amounts.timeDisplay")->setVisible(seconds > 0);
    requireLayoutItem<MarkedText>("facts.amounts.timeDisplay.timeLabel")->setText(TimeUtils::durationText(seconds));

    const auto coins = requireLayoutItem<SpriteBase>("facts.amounts.coinsRequired");
    coins->setVisible(costs.coins() > 0);
    requireLayoutItem<FlowGroup>("facts.amounts")->arrange();
    if (!coins->visible())
        return;
    const bool isMet = costs.coinsPrice() == 0;
    const auto amount = coins->requireLayoutItem<MarkedText>("coinsAmountText");
    amount->setText(NumberUtils::formatNumber(costs.coins()));
    if (!isMet)
        amount->setColor(_lackingColor);
    const Ref<DisplayObject> checkmark = coins->getLayoutItem("checkmark");
    checkmark->setVisible(isMet);
    checkmark->setX(checkmark->x() + (amount->width() + amount->lineWidth()) / 2);
    coins->requireLayoutItem<TooltipOrigin>("tooltipOrigin")
        ->setupDataSource(
            make<TooltipDataSourceInputResource>(RewardType("currency"), PlayerInfo::CURRENCY_COINS, costs.coins()));
}

void UpgradeDialog::showButtons(const UpgradeCosts& costs)
{
    const auto instant = requireLayoutItem<PriceButton>("buttons.instantUpgradeButton");
    instant->setPrice(costs.instantPrice(), PlayerInfo::CURRENCY_ZIZAZUVI);
    instant->setVisible(!isTutorialFlagSet(TUTORIAL_FLAG_UPGRADE_IMMEDIATELY) && !costs.isInstantAnyway());
    requireLayoutItem<FlowGroup>("buttons")->arrange();
    if (isBuiltAnew(*_order.identifier))
        requireLayoutItem<TextButtonBase>("buttons.confirmButton")->setTextId("UPGRADE_DIALOG_BUILD");
}

// The two ways to pay

void UpgradeDialog::onConfirmClick()
{
    if (upgrades()->hasCurrentUpgrade())
        return SpeedUpOffer::openBuilder({.onTooExpensive = method<&UpgradeDialog::dismiss>(this)});
    const UpgradeCosts costs = _order.costs();
    if (TweakableData::isCoinsForRealMoneyActive() && costs.coinsPrice() > 0 && costs.materialsPrice() == 0) {
        DialogUtil::instance()->notEnoughCoins(costs.coins());
        return dismiss();
    }
    const auto start = [this, order = _order] {
        dismiss();
        order.start();
    };
    askToPay({.isOpen = [order = _order] { return order.isOpen() && !upgrades()->hasCurrentUpgrade(); },
                 .price = [order = _order] { return Price::zizazuvi(order.costs().buyOutPrice()); },
                 .close = {this, start}},
        [order = _order](const Price& price, const Callback<>& onYes) { askToBuyMissing(order, price, onYes); });
}

void UpgradeDialog::onInstantUpgradeClick()
{
    const auto price = [order = _order] { return Price::zizazuvi(order.costs().instantPrice()); };
    if (!checkFunds(price()))
        return dismiss();
    const auto apply = [this, order = _order] {
        dismiss();
        order.applyInstantly();
    };
    askToPay({.isOpen = [order = _order] { return order.isOpen(); }, .price = price, .close = {this, apply}},
        {.title = "DIALOG_UPGRADE_SPEED_UP_TITLE",
            .message =
                isObstacle(*_order.identifier) ? "DIALOG_INSTANT_REMOVE_CONTENT" : "DIALOG_CONFIRM_INSTANT_UPGRAD",
            .inserts = Value::record({{"name", upgradeName(*_order.identifier)}}),
            .options = {.picture = "dialog_builder"}});
}

} // namespace zezuvuro
