#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"

#include "base/Doubtful.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/HudLink.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/CornerStoreManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/RecordSigning.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>
#include <limits>

namespace zezuvuro {

namespace {

Value setting(const PurchasableItemData& item, std::string_view key)
{
    return member(item.clientData->additionalData, key);
}

/// Seconds; 0 for a chest that is never free.
double freeClaimInterval(const PurchasableItemData& item)
{
    const Value seconds = setting(item, "freeClaimInterval");
    return seconds.isNothing() ? 0 : toNumber(seconds);
}

std::string timerKey(const PurchasableItemData& item)
{
    const std::string shared = toText(setting(item, "freeClaimTimerKey"));
    return shared.empty() ? item.getKey() : shared;
}

bool isInLevelRange(const PurchasableItemData& item, const GachaChestData& chest)
{
    const Value maxLevel = setting(item, "maxLevel");
    const int level = CoreEngine::playerInfo()->level();
    return level >= std::max(chest.unlockLevel, item.clientData->unlockLevel)
        && level <= (maxLevel.isNothing() ? std::numeric_limits<int>::max() : toInt(maxLevel));
}

} // namespace

// Chests that the player is owed

void GachaChestInfo::addPendingGachaChestFromStore(const Ref<PurchasableItemData>& item)
{
    const bool isBundle = item->clientData->category != "gachaChest";
    addPendingGachaChests(item->chestId().value_or(item->clientData->itemId),
        isBundle && item->chestId() ? item->goods().front()->quantity() : item->clientData->quantity, item->getKey());
}

void GachaChestInfo::addPendingGachaChests(std::string_view chestId, int quantity, std::string_view productId)
{
    for (int i = 0; i < quantity; ++i)
        _pendingChests.push_back({std::string(chestId), std::string(productId), ""});
    signPendingChests();
    flagForSave();
    globalEvents()->dispatch(Events::GACHA_CHESTS_ADDED);
}

/// The number of chests is part of it, so every change signs all of them anew.
std::string GachaChestInfo::createSignature(const PendingChest& chest) const
{
    return sign({chest.chestId, chest.productId.empty() ? "null" : chest.productId, _pendingChests.size()});
}

void GachaChestInfo::signPendingChests()
{
    for (PendingChest& chest : _pendingChests)
        chest.hash = createSignature(chest);
}

bool GachaChestInfo::bringNextChestToFront()
{
    const auto next = std::ranges::find_if(_pendingChests,
        [](const PendingChest& chest) { return !chest.isRefused && GachaChestData::getGachaChestData(chest.chestId); });
    if (next == _pendingChests.end())
        return false;
    std::rotate(_pendingChests.begin(), next, next + 1);
    return true;
}

void GachaChestInfo::removeFirstChest()
{
    _pendingChests.erase(_pendingChests.begin());
    signPendingChests();
    flagForSave();
}

void GachaChestInfo::postponeFirstChest(bool isRefused)
{
    _pendingChests.front().isRefused = isRefused;
    std::rotate(_pendingChests.begin(), _pendingChests.begin() + 1, _pendingChests.end());
}

// Free chests

bool GachaChestInfo::isFreeGachaChest(const Ref<PurchasableItemData>& item) const
{
    return freeClaimInterval(*item) > 0;
}

bool GachaChestInfo::canClaimFreeGachaChest(const Ref<PurchasableItemData>& item) const
{
    Ref<Countdown> wait = findCountdown(*item);
    return isFreeGachaChest(item) && (!wait || wait->finished());
}

void GachaChestInfo::claimFreeGachaChest(const Ref<PurchasableItemData>& item)
{
    if (!isFreeGachaChest(item))
        return;
    getGachaChestCountdown(item)->setCountdownInSeconds(freeClaimInterval(*item));
    flagForSave();
    HudLink::instance()->updateStoreButton();
}

bool GachaChestInfo::takeFreeGachaChest(const Ref<PurchasableItemData>& item)
{
    if (!canClaimFreeGachaChest(item))
        return false;
    const SaveManager::Operation operation;
    claimFreeGachaChest(item);
    addPendingGachaChestFromStore(item);
    return true;
}

Ref<Countdown> GachaChestInfo::getGachaChestCountdown(const Ref<PurchasableItemData>& item)
{
    if (!isFreeGachaChest(item))
        return nullptr;
    Ref<Countdown> wait = findCountdown(*item);
    if (!wait) {
        wait = makeCountdown();
        _claimTimes.set(timerKey(*item), wait);
    }
    return wait;
}

Ref<Countdown> GachaChestInfo::findCountdown(const PurchasableItemData& item) const
{
    const Ref<Countdown>* wait = _claimTimes.find(timerKey(item));
    return wait ? *wait : nullptr;
}

Ref<Countdown> GachaChestInfo::makeCountdown()
{
    return own(make<Countdown>([] { HudLink::instance()->updateStoreButton(); }));
}

bool GachaChestInfo::isAnyFreeChestAvailable() const
{
    auto isAvailable = [&](const Ref<PurchasableItemData>& item) {
        const std::vector<Ref<AwardData>> contents = item->clientData->contents();
        Ref<GachaChestData> chest = contents.empty() ? nullptr : GachaChestData::getGachaChestData(contents[0]->item);
        return chest && CornerStoreManager::instance()->isItemInStore(item->getKey()) && isInLevelRange(*item, *chest)
            && canClaimFreeGachaChest(item);
    };
    return std::ranges::any_of(PurchasableItemManager::instance()->getCategoryItems("gachaChest"), isAvailable);
}

void GachaChestInfo::reduceGachaChestCountdownTime(
    const Ref<PurchasableItemData>& item, double fraction, int minimumSeconds, int maximumSeconds)
{
    if (const Ref<Countdown> wait = findCountdown(*item); wait && isFreeGachaChest(item))
        wait->reduceInSeconds(toInt32(freeClaimInterval(*item)), fraction, minimumSeconds, maximumSeconds);
}

void GachaChestInfo::resetFreeChestIntervals()
{
    for (const auto& [key, wait] : _claimTimes.entries())
        wait->fastForward();
}

// The saved record

Value GachaChestInfo::serialize() const
{
    Value claimTimes = Value::record();
    for (const auto& [key, wait] : _claimTimes.entries())
        claimTimes.set(key, wait->serialize());
    Value chests = Value::list();
    for (const PendingChest& chest : _pendingChests)
        chests.push(Value::record({{"chestId", chest.chestId},
            {"productId", chest.productId.empty() ? Value(nullptr) : Value(chest.productId)}, {"hash", chest.hash}}));
    return Value::record({{"claimTimes", claimTimes}, {"pendingChests", chests}});
}

void GachaChestInfo::deserialize(const Value& saved)
{
    for (const auto& [key, end] : saved["claimTimes"].entries()) {
        Ref<Countdown> wait = makeCountdown();
        wait->deserialize(end);
        _claimTimes.set(key, wait);
    }
    for (const Value& chest : saved["pendingChests"].items())
        if (chest.isRecord())
            _pendingChests.push_back({toText(chest["chestId"]), toText(chest["productId"]), toText(chest["hash"])});
    std::vector<PendingChest> genuine;
    std::ranges::copy_if(_pendingChests, std::back_inserter(genuine),
        [&](const PendingChest& chest) { return chest.hash == createSignature(chest); });
    if (genuine.size() < _pendingChests.size()) {
        _pendingChests = genuine;
        signPendingChests();
    }
}

} // namespace zezuvuro
