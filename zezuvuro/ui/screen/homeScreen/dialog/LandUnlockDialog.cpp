#include "zezuvuro/ui/screen/homeScreen/dialog/LandUnlockDialog.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/rewards/Currency.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/InputResourceData.h"
#include "zezuvuro/rules/landFinds.h"
#include "zezuvuro/rules/tryPay.h"
#include "zezuvuro/ui/dialog/speedBuy/MissingItemsOffer.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

namespace {

/// The most precious ones.
constexpr std::size_t maxFinds = 4;

Ref<HomeScreenIsometricGridInfo> ownMap()
{
    return CoreEngine::playerInfo()->homeIsometricGridInfo();
}

/// Reports missing zizazuvi first, then missing coins, and offers missing materials for zizazuvi.
void buy(const Ref<LandSegmentData>& segment)
{
    const std::vector<InputResourceData> prices = segment->prices();
    for (const std::string_view money : {PlayerInfo::CURRENCY_ZIZAZUVI, PlayerInfo::CURRENCY_COINS})
        for (const InputResourceData& price : prices)
            if (price.item == money && !checkFunds({price.item, price.quantity}))
                return;
    MissingItemsOffer::open({.costs = prices,
        .isOpen = [segment] { return ownMap()->canUnlockLand(*segment, false); },
        .subSource = "landUnlock",
        .itemName = segment->name,
        .onBought = unowned([segment] { ownMap()->unlockLand(segment); })});
}

} // namespace

void LandUnlockDialog::open(const Ref<LandSegmentData>& segment, Callback<> onClose)
{
    openScreen<LandUnlockDialog>("landUnlockDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [segment, onClose](LandUnlockDialog& dialog) { dialog.setLandSegmentData(segment, onClose); });
}

void LandUnlockDialog::setupFromLayout(const Value& itemDescriptor)
{
    _rowDistance = LayoutUtil::getNumberValue(itemDescriptor, "rowDistance");
    _findDistance = LayoutUtil::getNumberValue(itemDescriptor, "findDistance");
    Dialog::setupFromLayout(itemDescriptor);
}

void LandUnlockDialog::setLandSegmentData(const Ref<LandSegmentData>& segment, const Callback<>& onClose)
{
    _confirmCallback = unowned([segment, onClose] {
        if (onClose)
            onClose();
        buy(segment);
    });
    _closeCallback = onClose;
    requireLayoutItem<TextField>("landName")->setText(segment->translatedUnlockName());

    showFinds(*segment);

    const auto rows = requireLayoutItem<SpriteBase>("contentBackground.currencyItems");
    const std::vector<InputResourceData> prices = segment->prices();
    double y = -_rowDistance * static_cast<double>(prices.size()) / 2; // They share the container's origin as a middle.
    for (const InputResourceData& price : prices) {
        const auto row = as<LandUnlockCurrencyItem>(LayoutManager::instance()->createLayout("landUnlockCurrencyItem"));
        row->setup(price);
        row->setY(std::exchange(y, y + _rowDistance));
        rows->addChild(row);
    }
}

void LandUnlockDialog::showFinds(const LandSegmentData& segment)
{
    std::vector<Ref<AwardData>> finds = landFinds(segment);
    finds.resize(std::min(finds.size(), maxFinds));
    const auto row = requireLayoutItem<SpriteBase>("finds");
    double x = -_findDistance * static_cast<double>(finds.size()) / 2;
    for (const Ref<AwardData>& find : finds) {
        const auto cell = buildLayout<SpriteBase>("landFindItem");
        cell->requireLayoutItem<AwardIcon>("icon")->show(*find);
        cell->requireLayoutItem<TextField>("amount")->setTextString(numberToText(find->quantity()));
        cell->setX(std::exchange(x, x + _findDistance));
        row->addChild(cell);
    }
}

void LandUnlockCurrencyItem::setupFromLayout(const Value& itemDescriptor)
{
    _enoughColor = LayoutUtil::getColorValue(itemDescriptor, "enoughColor");
    _missingColor = LayoutUtil::getColorValue(itemDescriptor, "missingColor");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void LandUnlockCurrencyItem::setup(const InputResourceData& price)
{
    const double held = price.type()->owned(*CoreEngine::playerInfo(), price.item);
    const bool isEnough = held >= price.quantity;
    requireLayoutItem<AwardIcon>("icon")->show(price.type(), price.item);
    const auto amount = requireLayoutItem<TextField>("amount");
    amount->setTextId(
        findCurrency(price.item) ? concat({"LAND_UNLOCK_CURRENCY_", toUpperCase(price.item)}) : "LAND_UNLOCK_MATERIAL",
        Value::record({{"amount", NumberUtils::formatNumber(std::min(held, price.quantity))},
            {"total", NumberUtils::formatNumber(price.quantity)}}));
    amount->setColor(isEnough ? _enoughColor : _missingColor);
    getLayoutItem("checkmark")->setVisible(isEnough);
}

} // namespace zezuvuro
