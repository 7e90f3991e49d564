#include "zezuvuro/ui/screen/dispensaryScreen/DispensarySlot.h"

#include "corvex/ui/widget/ButtonGroup.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/rules/askToPay.h"
#include "zezuvuro/rules/dispensaryFees.h"
#include "zezuvuro/ui/dialog/sell/CancelSaleDialog.h"
#include "zezuvuro/ui/flow/ignoreDoubleTap.h"
#include "zezuvuro/ui/flow/offerMoreRoom.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/screen/dispensaryScreen/CreateSaleDialog.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/MarkedText.h"
#include "zezuvuro/ui/widget/Portrait.h"
#include "zezuvuro/ui/widget/typedText.h"

namespace zezuvuro {

namespace {

constexpr double longestWaitSeconds = 15;
constexpr const char* waitLock = "trade";

/// Calling the result dismisses the notice.
Callback<> sayNoAnswer(const std::string& message)
{
    return DialogUtil::instance()->passingConfirmation({.title = "DISPENSARY_NO_ANSWER_TITLE", .message = message});
}

Point middleOf(const DisplayObject& object)
{
    return object.localToGlobal({object.pivotX(), object.pivotY()});
}

} // namespace

void DispensarySlot::init()
{
    AnimatedButton::init();
    listen(triggered, method<&DispensarySlot::onTriggered>(this));
}

void DispensarySlot::setup(const Ref<PlayerInfo>& farm, int index, const Ref<ButtonGroup>& group)
{
    _farm = farm;
    _index = index;
    _group = group;
    group->addButton(this);
    if (const auto& slots = farm->dispensary()->slots(); index < std::ssize(slots)) {
        _info = slots[static_cast<std::size_t>(index)];
        _info->listen(DispensarySlotInfo::CHANGED, method<&DispensarySlot::onChanged>(this));
    }
    showState();
}

void DispensarySlot::onDispose()
{
    if (_wait)
        _group->removeLock(waitLock);
    AnimatedButton::onDispose();
}

// What it shows

DispensarySlot::Look DispensarySlot::look() const
{
    if (!_info)
        return Look::locked;
    const bool hasGoods = _farm->isOwn() ? !_info->itemId().empty()
                                         : Trade::isValidOffer(_info->itemId(), _info->quantity(), _info->price());
    return !hasGoods ? Look::empty : _info->sold() ? Look::sold : Look::onSale;
}

double DispensarySlot::shownPrice() const
{
    return _farm->isOwn() ? _info->price()
                          : Trade::priceWithTax(*ItemData::getItemData(_info->itemId()), _info->price());
}

/// A finger that is down meant what was there before.
void DispensarySlot::onChanged()
{
    letGo();
    showState();
}

void DispensarySlot::showState()
{
    const auto show = [this](std::string_view id, bool isShown) {
        requireLayoutItem<SpriteBase>(id)->setVisible(isShown);
    };
    const Look current = look();
    const bool isOwn = _farm->isOwn();
    const bool isForSale = current == Look::onSale && (isOwn || _info->isItemUnlocked());
    const bool hasPrice = isForSale || (current == Look::sold && isOwn);
    show("empty", current == Look::empty);
    show("empty.plus", isOwn);
    show("goods", current == Look::onSale);
    show("sold", current == Look::sold);
    show("lock", current == Look::locked);
    show("priceTag", hasPrice);
    setTouchable(isOwn || isForSale);

    if (hasPrice)
        requireLayoutItem<MarkedText>("priceTag.price")->setText(NumberUtils::formatNumber(shownPrice()));
    if (current == Look::locked) {
        requireLayoutItem<MarkedText>("lock.lockPrice")->setPrice(Trade::slotPrice(), PlayerInfo::CURRENCY_ZIZAZUVI);
    } else if (current == Look::onSale) {
        showGoods();
    } else if (current == Look::sold) {
        requireLayoutItem<Portrait>("sold.buyerPortrait")->load(_info->soldTo()->pic, {.hideRedorovAvatar = false});
        showTypedText(*requireLayoutItem<TextField>("sold.buyerName"), nameOrStandIn(_info->soldTo()->name));
    }
}

void DispensarySlot::showGoods()
{
    const auto goods = requireLayoutItem<SpriteBase>("goods");
    const bool isLocked = !_farm->isOwn() && !_info->isItemUnlocked();
    const auto icon = goods->requireLayoutItem<AwardIcon>("icon");
    ItemData::getItemData(_info->itemId()) ? icon->show("", _info->itemId()) : icon->showImage("gift");
    icon->setAlpha(isLocked ? 0.35 : 1);
    goods->requireLayoutItem<TextField>("amount")->setTextId(
        "ZEZIRI_LIST_ITEM_AMOUNT", Value::record({{"amount", _info->quantity()}}));
    goods->requireLayoutItem<SpriteBase>("advertisedIcon")->setVisible(_info->advertised());
    goods->requireLayoutItem<SpriteBase>("lockedCell")->setVisible(isLocked);
    const auto levelText = goods->requireLayoutItem<TextField>("levelText");
    levelText->setVisible(isLocked);
    levelText->setTextId("UPGRADE_LEVEL_LOCKED", Value::record({{"level", _info->unlockLevel()}}));
}

// Taps

void DispensarySlot::onTriggered()
{
    switch (look()) {
    case Look::locked: return offerUnlock();
    case Look::empty: return CreateSaleDialog::open(_index);
    case Look::onSale: return _farm->isOwn() ? offerTakeBack() : buy();
    case Look::sold: return _farm->isOwn() ? collect() : void();
    }
}

void DispensarySlot::offerUnlock()
{
    const auto unlock = [this] {
        if (buyDispensarySlot())
            dispatch(UNLOCKED);
    };
    askToPay({.isOpen = [this] { return std::ssize(_farm->dispensary()->slots()) <= _index; },
                 .price = [] { return Price::zizazuvi(Trade::slotPrice()); },
                 .close = {this, unlock}},
        {.title = "DISPENSARY_UNLOCK_SLOT_TITLE", .message = "DISPENSARY_UNLOCK_SLOT_CONTENT"});
}

void DispensarySlot::collect()
{
    flyReward({.from = middleOf(*this), .type = "currency", .item = "coins", .amount = _info->price()});
    Trade::collect(*_info);
    ignoreDoubleTap(*this); // It would begin a new sale.
}

void DispensarySlot::offerTakeBack()
{
    if (!ItemData::getItemData(_info->itemId())) // Withdrawn: no store could show it.
        return DialogUtil::instance()->oneButtonConfirmation(
            {.title = "GIFT_WITHDRAWN_TITLE", .message = "DISPENSARY_WITHDRAWN", .options = {.picture = "gift"}});
    const int fee = TweakableData::getDispensaryRemoveCost();
    CancelSaleDialog::open({.slot = _info, .moveCost = fee, .onConfirm = {this, [this, fee] { takeBack(fee); }}});
}

void DispensarySlot::takeBack(int fee)
{
    const auto onAnswer = [this, fee, wait = startWaiting("DISPENSARY_TAKE_BACK_FAILED"), batch = _info->batch()](
                              bool isAnswered) {
        if (wait->isDisposed())
            return;
        stopWaiting();
        if (_info->sold()) {
            DialogUtil::instance()->oneButtonConfirmation({.title = "DISPENSARY_TAKE_BACK_SOLD_TITLE",
                .message = "DISPENSARY_TAKE_BACK_SOLD",
                .inserts = Value::record({{"name", nameOrStandIn(_info->soldTo()->name)}})});
        } else if (!isAnswered) {
            sayNoAnswer("DISPENSARY_TAKE_BACK_FAILED");
        } else if (_info->offers(batch) && checkFunds(Price::zizazuvi(fee))) {
            flyGoods(_info->itemId(), _info->quantity());
            Trade::takeBack(*_info, fee);
        }
    };
    _farm->socialActions()->withdrawSale(_index, {this, onAnswer});
}

void DispensarySlot::buy()
{
    const RewardType store = ItemData::getItemData(_info->itemId())->type;
    if (!hasRoomFor(store, _info->quantity()))
        return offerMoreRoom(store);
    if (!checkFunds(Price::coins(shownPrice())))
        return;
    startWaiting("DISPENSARY_BUY_LATE");
    Trade::buy(_farm, _index,
        {this, [this, itemId = _info->itemId(), quantity = _info->quantity()] { flyGoods(itemId, quantity); }},
        method<&DispensarySlot::stopWaiting>(this));
}

// Waiting for the backend. The answer may come after the screen has closed.

Ref<Object> DispensarySlot::startWaiting(std::string_view textWhenLate)
{
    _wait = make<Object>();
    _group->addLock(waitLock);
    requireLayoutItem<SpriteBase>("spinner")->setVisible(true);
    const auto giveUp = [this, wait = _wait, text = std::string(textWhenLate)] {
        if (wait != _wait)
            return;
        stopWaiting();
        _closeLateNotice = sayNoAnswer(text);
    };
    delayCall(longestWaitSeconds, {this, giveUp});
    return _wait;
}

void DispensarySlot::stopWaiting()
{
    _closeLateNotice.callOnce(); // The answer has come after all.
    if (!_wait || isDisposed())
        return;
    std::exchange(_wait, nullptr)->dispose();
    _group->removeLock(waitLock);
    requireLayoutItem<SpriteBase>("spinner")->setVisible(false);
}

void DispensarySlot::flyGoods(const std::string& itemId, int quantity)
{
    flyReward(flightOf(*make<AwardData>(itemId, quantity), isDisposed() ? stageCenter() : middleOf(*this)));
}

} // namespace zezuvuro
