/*
 * Routes rewards either to an immediate grant or into the gift box, and keeps that box. award()
 * decides the route; grantItem() hands the reward to its type, which grants it directly or lets
 * the player place it on the map. Gifts are built by makeGifts(), whether they enter _giftItems
 * now or wait in _promised while a hold lasts. Both lists are saved as one, so a signature has to
 * be unique across the two. restore() checks each saved gift again and drops those that fail.
 */
#include "zezuvuro/data/serialization/player/PlayerRewards.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/HudLink.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/PotData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>
#include <ranges>

namespace zezuvuro {

namespace {

constexpr double millisPerDay = 24 * 60 * 60 * 1000;

/// True for sources that send no award analytics.
bool isSilent(std::string_view source)
{
    return source == PlayerRewards::SOURCE_SPIDER_MITE_REWARD || source == "questReward";
}

/// What was paid for: goods, and what was in the chests and crates that the store sells. What the content lacks, too:
/// nobody can take it, and its time may be over when it comes back.
bool neverExpires(RewardType type, std::string_view item, std::string_view source)
{
    return PlayerRewards::isFromStore(source) || source == PlayerRewards::SOURCE_GACHA_CHEST
        || source == PlayerRewards::SOURCE_MYSTERY_BOX || !AwardableData::exists(type, item);
}

QuentaGiftBoxEvent::Gift describe(const PlayerInfo& player, const GiftItemInfo& gift, std::string_view subSource = "")
{
    double balance = 0;
    if (gift.type() == "guano")
        balance = player.guano();
    else if (gift.type() == "mysterySeed")
        balance = player.mysterySeedCount();
    else if (gift.type() == "card")
        balance = player.cardCollection()->getCardQuantityById(gift.item());
    return {.item = gift.item(),
        .type = gift.type(),
        .quantity = gift.quantity(),
        .source = gift.source(),
        .subSource = subSource,
        .signature = gift.hash(),
        .balance = balance};
}

} // namespace

bool PlayerRewards::isFromStore(std::string_view source)
{
    return source == "purchase" || source == "storeScreen" || source == SOURCE_LIMITED_TIME_STORE;
}

void PlayerRewards::award(const Ref<AwardData>& given, const Reason& reason, AwardOptions options)
{
    const Ref<AwardData> award = withoutDuplicate(given);
    // Workers are granted at once even if the gift box was asked for. The duplicate check comes
    // first, so exists() is asked about the card when a gizmo has been turned into one.
    if ((options.sendToGiftBox || award->sendToGiftBox || !award->exists()) && !award->isWorker()) {
        addGiftItem(award->type(), award->item, award->quantity(), reason);
        // Both objects are marked because they differ after a gizmo became a card, and the caller
        // only knows the given one.
        given->sendToGiftBox = award->sendToGiftBox = true;
    } else {
        grantItem(award, reason, {.onGranted = std::move(options.onGranted)});
        if (!isSilent(reason.source))
            sendAnalytic(make<QuentaAwardEvent>(
                award->type(), "", award->item, "", award->quantity(), 1, reason.source, reason.subSource));
    }
    globalEvents()->dispatch(Events::RECEIVED_REWARD,
        Value::record({{"source", reason.source}, {"subSource", reason.subSource}, {"awardData", award}}));
}

Ref<AwardData> PlayerRewards::withoutDuplicate(const Ref<AwardData>& award) const
{
    if (award->type() != "gizmo" || !player().gizmos()->getByDataId(award->item))
        return award;
    auto cards = make<AwardData>(RewardType("card"), award->item, award->quantity());
    cards->source = award->source;
    cards->subSource = award->subSource;
    cards->sendToGiftBox = award->sendToGiftBox;
    return cards;
}

Ref<Hold> PlayerRewards::promise(const std::vector<Ref<AwardData>>& awards, const Reason& reason)
{
    // Gifts go straight into the map entry, where hasGiftWithHash() finds them. makeGifts() starts
    // each award at the same creation time, so two equal awards in one promise are told apart only
    // because the second sees the first.
    Gifts& gifts = _promised[++_lastPromise];
    for (const Ref<AwardData>& award : awards)
        for (const Ref<GiftItemInfo>& gift : makeGifts(award->type(), award->item, award->quantity(), reason.source))
            gifts.push_back(gift);
    // The number is captured by value, since _lastPromise moves on with the next promise.
    return make<Hold>(WeakCallback<>(&player(), [this, number = _lastPromise] { _promised.erase(number); }));
}

void PlayerRewards::grantItem(const Ref<AwardData>& award, const Reason& reason, GrantOptions options)
{
    const RewardType type = award->type();
    const RewardGrant grant{player(), award, reason, options.returnScreen};
    // A type that is placed reports its result later through the callback; one with only a grant
    // function returns it here. award() waits for neither, so its event can go out before a
    // placement ends.
    if (type->place)
        type->place(grant, whenPlaced(award, reason, options.onGranted));
    else if (type->grant)
        options.onGranted.callOnce(type->grant(grant));
    else
        Debugger::logError(&player(), "Invalid awardable");
}

/// The player places one item; the rest go to the gift box. If the placement is cancelled all go there, unless there is
/// a callback: then the caller keeps them.
PlayerRewards::Granted PlayerRewards::whenPlaced(const Ref<AwardData>& award, const Reason& reason, Granted callback)
{
    const Ref<Hold> promised = callback ? nullptr : promise({award}, reason);
    // The source strings are copied because the callback may run after the caller's Reason is
    // gone.
    return {&player(),
        [this, award, source = std::string(reason.source), subSource = std::string(reason.subSource), callback,
            promised](bool isPlaced) {
            // Ended before the leftovers are added, or the same items would be in the box and in
            // the promise at once.
            if (promised)
                promised->dispose();
            // isPlaced counts as 1. Of three items, two go to the box after a placement, with or
            // without a callback. After a cancellation it is three without a callback and none
            // with one.
            const int left = award->quantity() - isPlaced;
            if (left > 0 && (isPlaced || !callback))
                addGiftItem(award->type(), award->item, left, {.source = source, .subSource = subSource});
            if (callback)
                callback(isPlaced);
        }};
}

// The gift box

PlayerRewards::Gifts PlayerRewards::makeGifts(
    RewardType type, std::string_view item, int quantity, std::string_view source) const
{
    const double now = CoreEngine::currentTime().millis;
    const double expiry = neverExpires(type, item, source)
        ? GiftItemInfo::neverExpires
        : now + TweakableData::getGiftBoxItemExpiryInDays() * millisPerDay;
    // Starts one millisecond later for each gift in the box, which makes a clash of signatures
    // less likely: with four gifts, the next begins at now + 4.
    double created = now + static_cast<double>(_giftItems.size());
    // Three items of a type that comes one by one become three gifts of one; otherwise they are
    // one gift of three.
    const bool isSplit = quantity > 1 && type->comesOneByOne;
    Gifts gifts;
    for (int i = 0; i < (isSplit ? quantity : 1); ++i) {
        auto gift = make<GiftItemInfo>();
        // Each attempt uses the next creation time. This also separates the gifts of this call,
        // which hasGiftWithHash() cannot see yet.
        do // Two gifts with one signature would count as a forged copy.
            gift->setupGiftItem(type, item, isSplit ? 1 : quantity, source, created++, expiry);
        while (hasGiftWithHash(gift->hash()));
        gifts.push_back(gift);
    }
    return gifts;
}

void PlayerRewards::addGiftItem(RewardType type, std::string_view item, int quantity, const Reason& reason)
{
    for (const Ref<GiftItemInfo>& gift : makeGifts(type, item, quantity, reason.source)) {
        _giftItems.push_back(gift);
        auto event = make<QuentaGiftBoxEvent>();
        event->addGiftIn(describe(player(), *gift, reason.subSource), gift->expiry());
        sendAnalytic(event);
    }
    _giftAlert = true;
    HudLink::instance()->playGiftBoxGleam();
    HudLink::instance()->showGiftBoxButton(true);

    auto update = make<PlayerInfoUpdateEventData>();
    update->giftBoxChanged = true;
    // These two also arrive while the player looks into the box.
    update->giftBoxRefreshRequired = reason.source == "credit" || reason.source == SOURCE_MYSTERY_BOX;
    flagForSave();
    announce(update);
}

void PlayerRewards::markGiftsSeen()
{
    if (std::exchange(_giftAlert, false))
        flagForSave();
}

void PlayerRewards::removeGiftItem(const Ref<GiftItemInfo>& gift)
{
    const bool isRemoved = std::erase(_giftItems, gift) > 0;
    if (_giftItems.empty())
        HudLink::instance()->showGiftBoxButton(false);
    if (!isRemoved)
        return;
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->giftBoxChanged = true;
    announce(update);
}

void PlayerRewards::takeOutGift(const Ref<GiftItemInfo>& gift, std::string_view status)
{
    auto event = make<QuentaGiftBoxEvent>();
    // Described before the removal, so that the event has the gift's data and the balance from
    // before the box changed.
    event->addGiftOut(describe(player(), *gift), status);
    removeGiftItem(gift);
    sendAnalytic(event);
}

void PlayerRewards::removeExpiredGifts()
{
    const double now = CoreEngine::currentTime().millis;
    auto isExpired = [&](const Ref<GiftItemInfo>& gift) {
        return gift->expiry() != GiftItemInfo::neverExpires && gift->expiry() <= now;
    };
    // Keeps the order of the remaining gifts: with x and y expired, A x B y becomes A B x y, and
    // the range returned starts at x.
    auto firstExpired = std::ranges::stable_partition(_giftItems, std::not_fn(isExpired)).begin();
    const std::vector<Ref<GiftItemInfo>> expired(firstExpired, _giftItems.end());
    _giftItems.erase(firstExpired, _giftItems.end());
    for (const Ref<GiftItemInfo>& gift : expired | std::views::reverse) {
        auto event = make<QuentaGiftBoxEvent>();
        event->addGiftOut(describe(player(), *gift), "expired");
        sendAnalytic(event);
    }
    if (_giftItems.empty())
        HudLink::instance()->showGiftBoxButton(false);

    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->giftBoxChanged = update->giftBoxRefreshRequired = !expired.empty();
    announce(update);
}

// Promised gifts count too, because save() writes them into the same list, and restore() would
// drop the second of two equal signatures.
bool PlayerRewards::hasGiftWithHash(std::string_view hash) const
{
    const auto isSame = [&](const Ref<GiftItemInfo>& gift) { return gift->hash() == hash; };
    return std::ranges::any_of(_giftItems, isSame) || std::ranges::any_of(_promised, [&](const auto& promise) {
        return std::ranges::any_of(promise.second, isSame);
    });
}

void PlayerRewards::save(Value& record) const
{
    // Works on a copy, so promised gifts reach the record but do not show up in the box of the
    // running game. They set the alert, as the player has not seen them there.
    Gifts gifts = _giftItems;
    for (const auto& [number, promised] : _promised)
        gifts.insert(gifts.end(), promised.begin(), promised.end());
    record.set("giftItems", saveValue(gifts));
    record.set("giftAlert", _giftAlert || !_promised.empty());
}

void PlayerRewards::restore(const Value& saved, const RestoreContext& context)
{
    if (!context.isOwn)
        return;
    // Cleared before reading, or hasGiftWithHash() would take the saved copies of promised gifts
    // for duplicates. _lastPromise keeps counting, so a hold from before the restore cannot erase
    // a newer promise.
    _promised.clear();
    _giftItems.clear();
    for (const Value& record : saved["giftItems"].items()) {
        if (!record.isRecord())
            continue;
        auto gift = make<GiftItemInfo>();
        gift->deserialize(record);
        if (gift->verifyGift() && !hasGiftWithHash(gift->hash())) {
            // Done after verifyGift(), which has to judge the gift as it was saved. The creation
            // and expiry times are passed on, so the waiting time does not start again.
            if (gift->type().empty() && !typeOfItem(gift->item()).empty()) // The content did not have it until now.
                gift->setupGiftItem(typeOfItem(gift->item()), gift->item(), gift->quantity(), gift->source(),
                    gift->created(), gift->expiry());
            _giftItems.push_back(gift);
        } else
            sendAnalytic(make<QuentaFalseEarningsEvent>(
                concat({"giftBox_", gift->type().word(), "_", gift->item()}), gift->quantity()));
    }
    // Works in one direction only: a gift that never expires stays so, even when its item is back
    // in the content.
    for (const Ref<GiftItemInfo>& gift : _giftItems)
        if (gift->expiry() != GiftItemInfo::neverExpires && neverExpires(gift->type(), gift->item(), gift->source()))
            gift->keepForever(); // It was withdrawn since, or paid for when everything still expired.
    // The alert is dropped if no saved gift was accepted.
    _giftAlert = truthy(saved["giftAlert"]) && !_giftItems.empty();
}

} // namespace zezuvuro
