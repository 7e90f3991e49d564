#include "zezuvuro/ui/screen/store/StoreCard.h"

#include "corvex/ui/widget/NineSliceBorder.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/screen/store/OfferScreen.h"
#include "zezuvuro/ui/screen/store/shopping.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/FlowGroup.h"
#include "zezuvuro/ui/widget/timers/CountdownTimer.h"

namespace zezuvuro {

namespace {

constexpr Color lockedColor = 0xC9C3D0;

} // namespace

Ref<StoreCard> StoreCard::build(std::string_view layout, const std::string& title, Color stageColor)
{
    const auto card = buildLayout<StoreCard>(layout);
    card->requireLayoutItem<TextField>("title")->setTextString(title);
    card->requireLayoutItem<NineSliceBorder>("stage")->setColor(stageColor);
    return card;
}

Ref<StoreCard> StoreCard::create(const Ref<PurchasableItemData>& item, Color stageColor, Place place)
{
    const bool isUnlocked = item->clientData->isUnlockLevelMet();
    const bool isSoldOut =
        place == Place::saleSoldOut || PurchasableItemManager::instance()->isPromoExhausted(item->getKey());
    const bool isBundle = item->goods().size() > 1;
    const bool isPipe = item->clientData->category == "potbuckPipe";
    const Ref<StoreCard> card = build(isBundle ? "storeBundle"
            : isPipe                           ? "storePipe"
                                               : "storeCard",
        item->clientData->title(), isUnlocked && !isSoldOut ? stageColor : lockedColor);
    card->setName(item->getKey());
    card->_item = item;
    card->_place = place;
    card->_isPipe = isPipe;
    isBundle ? card->showThings() : card->showGoods();
    if (!isUnlocked)
        card->showStatus(Localization::parse("UPGRADE_LEVEL_LOCKED", {{"level", item->clientData->unlockLevel}}));
    else if (isSoldOut)
        card->showStatus(Localization::translate("STORE_PURCHASE_PROMO_EXHAUSTED_TITLE"));
    else
        card->showPrice();
    card->requireLayoutItem<DisplayObject>("lock")->setVisible(!isUnlocked);
    card->requireLayoutItem<DisplayObject>(isBundle ? "things" : "icon")->setAlpha(isUnlocked ? 1 : 0.45);
    return card;
}

Ref<StoreCard> StoreCard::createFreeZizazuvi(Color stageColor)
{
    const Ref<StoreCard> card = build("storeCard", Localization::translate("STORE_FREE_ZIZAZUVI"), stageColor);
    card->setName("freeZizazuvi");
    card->requireLayoutItem<AwardIcon>("icon")->showImage("pack_case_full");
    onTap(*card, "freeButton", {card, [] { OfferScreen::open(); }})->setVisible(true);
    return card;
}

void StoreCard::showGoods()
{
    const Value& looks = _item->clientData->additionalData;
    const std::vector<Ref<AwardData>> goods = _item->goods();
    const auto icon = requireLayoutItem<AwardIcon>("icon");
    if (looks.isRecord() && looks.has("icon"))
        icon->showImage(toText(looks["icon"]));
    else if (!goods.empty())
        icon->show(*goods.front());
    if (goods.size() == 1 && goods.front()->quantity() > 1)
        requireLayoutItem<TextField>("amount")->setTextString(NumberUtils::formatNumber(goods.front()->quantity()));
}

void StoreCard::showThings()
{
    const auto things = requireLayoutItem<FlowGroup>("things");
    for (const Ref<AwardData>& line : _item->goods()) {
        const auto thing = buildLayout<SpriteBase>("storeThing");
        showAsPrize(*thing->requireLayoutItem<AwardIcon>("icon"), *line);
        if (line->quantity() > 1)
            thing->requireLayoutItem<TextField>("amount")->setTextString(timesText(line->quantity()));
        things->addChild(thing);
    }
    things->arrange();
}

void StoreCard::showPrice()
{
    const EventListener buy(this, [this] { _place == Place::sale ? buyFromSale(_item) : buyFromShelf(_item); });
    // The dialog about a chest or a bundle sells it at the shelf's terms.
    if (hasProductInfo(*_item) && (_place == Place::shelf || (!_item->chestId() && _item->goods().size() == 1)))
        onTap(*this, "infoButton", {this, [this] { openProductInfo(_item); }})->setVisible(true);

    _isFreeChest = CoreEngine::playerInfo()->gachaChest()->isFreeGachaChest(_item);
    if (_isFreeChest) {
        onTap(*this, "freeButton", buy);
        return showFreeChest();
    }
    const auto button = onTap<PriceButton>(
        *this, _item->currency() == PlayerInfo::CURRENCY_ZIZAZUVI ? "premiumButton" : "buyButton", buy);
    button->setPrice(*_item);
    button->setVisible(true);
}

void StoreCard::showStatus(const std::string& text)
{
    const auto status = requireLayoutItem<SpriteBase>("status");
    status->requireLayoutItem<TextField>("text")->setTextString(text);
    status->setVisible(true);
}

void StoreCard::showFreeChest()
{
    const Ref<GachaChestInfo> chests = CoreEngine::playerInfo()->gachaChest();
    const bool isReady = chests->canClaimFreeGachaChest(_item);
    for (const char* id : {"freeButton", "badge"})
        requireLayoutItem<DisplayObject>(id)->setVisible(isReady);
    const auto timer = requireLayoutItem<CountdownTimer>("timer");
    timer->setVisible(!isReady);
    if (!isReady)
        timer->setSecondsRemaining(secondsLeft(chests->getGachaChestCountdown(_item)));
}

void StoreCard::onUpdateBeforeChildren(double millis)
{
    SpriteBase::onUpdateBeforeChildren(millis);
    if (_isFreeChest)
        showFreeChest();
    if (_isPipe) {
        const Ref<PlayerInfo> player = CoreEngine::playerInfo();
        const bool hasBalance = player->getPotbuckPipeBalance() > 0;
        requireLayoutItem<TextField>("amount")->setText(hasBalance ? player->getPotbuckPipeBalanceText() : "");
        const auto button = requireLayoutItem<ButtonBase>("buyButton");
        if (hasBalance != button->enabled())
            button->setEnabled(hasBalance);
    }
}

} // namespace zezuvuro
