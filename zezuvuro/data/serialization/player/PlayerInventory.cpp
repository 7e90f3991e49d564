#include "zezuvuro/data/serialization/player/PlayerInventory.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/player/capacityAt.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

namespace {

void announceChange(
    bool PlayerInfoUpdateEventData::* isChanged, int PlayerInfoUpdateEventData::* changedAmount, int amount)
{
    auto update = make<PlayerInfoUpdateEventData>();
    (*update).*isChanged = true;
    (*update).*changedAmount = amount;
    announce(update);
}

/// Stores a building's level and dispatches the change.
void changeLevel(int& level, int newLevel, bool PlayerInfoUpdateEventData::* isChanged)
{
    level = newLevel;
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    (*update).*isChanged = true;
    announce(update);
}

int countDefined(const ItemCounts& counts, auto isDefined)
{
    int total = 0;
    for (const std::string& id : counts.ids())
        if (const int count = counts.count(id); count > 0 && isDefined(id))
            total += count;
    return total;
}

void paySale(PlayerInfo& player, const PlayerInventory::Sale& sale, std::string_view itemType, Reason reason)
{
    reason.itemType = itemType;
    reason.itemName = sale.itemId;
    reason.itemAmount = sale.amount;
    player.addCurrency(PlayerInfo::CURRENCY_COINS, sale.price, reason);
}

} // namespace

// Stash

void PlayerInventory::setStashLevel(int level)
{
    changeLevel(_stashLevel, level, &PlayerInfoUpdateEventData::stashLevelChanged);
}

void PlayerInventory::addBudToStash(std::string_view itemId, int quantity)
{
    _stash.add(itemId, quantity);
    flagForSave();
    announceChange(&PlayerInfoUpdateEventData::stashChanged, &PlayerInfoUpdateEventData::stashChangedAmount, quantity);
}

void PlayerInventory::removeItemFromStash(std::string_view itemId, int amount)
{
    if (!_stash.has(itemId))
        return;
    _stash.remove(itemId, amount);
    flagForSave();
    announceChange(&PlayerInfoUpdateEventData::stashChanged, &PlayerInfoUpdateEventData::stashChangedAmount, -amount);
}

void PlayerInventory::clearStash()
{
    for (const std::string& itemId : _stash.ids())
        removeItemFromStash(itemId, _stash.count(itemId));
}

int PlayerInventory::getNumItemsInStash() const
{
    return countDefined(_stash, ItemData::hasProductData);
}

int PlayerInventory::getStashCapacity() const
{
    return capacityAt("stash", _stashLevel);
}

bool PlayerInventory::hasRoomInStash(int amount) const
{
    return getNumItemsInStash() + amount <= getStashCapacity();
}

void PlayerInventory::sellStashItem(const Sale& sale, const Reason& reason)
{
    paySale(player(), sale, PlantData::getPlantDataById(sale.itemId) ? "plant" : "product", reason);
    if (sale.removesItems)
        removeItemFromStash(sale.itemId, sale.amount);
}

// Storage

void PlayerInventory::setStorageLevel(int level)
{
    changeLevel(_storageLevel, level, &PlayerInfoUpdateEventData::storageLevelChanged);
}

void PlayerInventory::addItemToStorage(std::string_view materialId, int amount, const Reason& reason)
{
    _storage.add(materialId, amount);
    announceMaterial(materialId, amount, reason);
}

void PlayerInventory::removeItemFromStorage(std::string_view materialId, int amount, const Reason& reason)
{
    if (!_storage.has(materialId))
        return;
    _storage.remove(materialId, amount);
    announceMaterial(materialId, -amount, reason);
}

void PlayerInventory::announceMaterial(std::string_view materialId, int change, const Reason& reason)
{
    flagForSave();
    auto event = make<MaterialEvent>();
    const QuentaEvent::CurrencyEntry entry{.currency = "materials",
        .amount = static_cast<double>(std::abs(change)),
        .source = reason.source,
        .subSource = reason.subSource,
        .itemType = "material",
        .itemName = materialId,
        .itemAmount = 1,
        .balance = static_cast<double>(_storage.count(materialId))};
    change < 0 ? event->addCurrencyOut(entry) : event->addCurrencyIn(entry);
    sendAnalytic(event);
    announceChange(
        &PlayerInfoUpdateEventData::storageChanged, &PlayerInfoUpdateEventData::storageChangedAmount, change);
}

int PlayerInventory::getNumItemsInStorage() const
{
    return countDefined(_storage, ItemData::hasMaterialData);
}

int PlayerInventory::getStorageCapacity() const
{
    return capacityAt("storage", _storageLevel);
}

bool PlayerInventory::hasRoomInStorage(int amount) const
{
    return getNumItemsInStorage() + amount <= getStorageCapacity();
}

void PlayerInventory::sellStorageItem(const Sale& sale, const Reason& reason)
{
    paySale(player(), sale, "material", reason);
    if (sale.removesItems)
        removeItemFromStorage(sale.itemId, sale.amount, {.source = reason.source});
}

// Decorations

void PlayerInventory::setDecorationStorageLevel(int level)
{
    changeLevel(_decorationStorageLevel, level, &PlayerInfoUpdateEventData::decorationStorageLevelChanged);
}

void PlayerInventory::addDecorationToStorage(std::string_view decorationId, int amount)
{
    _decorationStorage.add(decorationId, amount);
    announceDecoration(decorationId, amount);
}

void PlayerInventory::removeDecorationFromStorage(std::string_view decorationId, int amount)
{
    if (!_decorationStorage.has(decorationId))
        return;
    _decorationStorage.remove(decorationId, amount);
    announceDecoration(decorationId, -amount);
}

void PlayerInventory::announceDecoration(std::string_view decorationId, int change)
{
    flagForSave();
    sendAnalytic(make<DecorationStorageEvent>(decorationId, change >= 0));
    announceChange(&PlayerInfoUpdateEventData::decorationStorageChanged,
        &PlayerInfoUpdateEventData::decorationStorageChangedAmount, change);
}

int PlayerInventory::getNumDecorationsInStorage() const
{
    return countDefined(_decorationStorage, DecorationData::getData);
}

int PlayerInventory::getDecorationStorageCapacity() const
{
    return capacityAt("decorationStorage", _decorationStorageLevel);
}

bool PlayerInventory::hasRoomInDecorationStorage(int amount) const
{
    return getNumDecorationsInStorage() + amount <= getDecorationStorageCapacity();
}

void PlayerInventory::addItem(const Ref<ItemData>& item, int quantity, const Reason& reason)
{
    if (item && item->isMaterial())
        addItemToStorage(item->key(), quantity, reason);
    else if (item && item->isProduct())
        addBudToStash(item->key(), quantity);
}

int PlayerInventory::getStorageLevelToDisplay() const
{
    return std::max({_storageLevel, _decorationStorageLevel, player().workerStorageLevel()});
}

// Costs

/// NaN for a cost of an unknown type.
double PlayerInventory::ownedAmountOf(const InputResourceData& cost) const
{
    return cost.type()->pay ? cost.type()->owned(player(), cost.item) : std::nan("");
}

bool PlayerInventory::hasInputResource(const InputResourceData& cost) const
{
    return ownedAmountOf(cost) >= cost.quantity;
}

std::vector<InputResourceData> PlayerInventory::addUp(const std::vector<InputResourceData>& costs)
{
    std::vector<InputResourceData> sums;
    for (const InputResourceData& cost : costs) {
        auto same = std::ranges::find_if(sums,
            [&](const InputResourceData& other) { return other.item == cost.item && other.type() == cost.type(); });
        if (same == sums.end())
            sums.push_back(cost);
        else
            same->quantity += cost.quantity;
    }
    return sums;
}

bool PlayerInventory::hasInputResources(const std::vector<InputResourceData>& costs) const
{
    return std::ranges::all_of(addUp(costs), [&](const InputResourceData& cost) { return hasInputResource(cost); });
}

void PlayerInventory::removeInputResource(const InputResourceData& cost)
{
    if (const auto pay = cost.type()->pay)
        pay(player(), cost);
}

void PlayerInventory::removeInputResources(const std::vector<InputResourceData>& costs)
{
    SaveManager::Operation operation;
    for (const InputResourceData& cost : costs)
        removeInputResource(cost);
}

int PlayerInventory::getMissingInputResourceQuantity(const InputResourceData& cost) const
{
    // Missing guano can only be bought for costs of the type "guano", and not for those of the type "currency".
    if (cost.type() == "currency" && cost.item == PlayerInfo::CURRENCY_GUANO)
        return 0;
    const double missing = cost.quantity - ownedAmountOf(cost);
    return missing > 0 ? toInt32(missing) : 0;
}

std::vector<InputResourceData> PlayerInventory::getMissingInputResources(
    const std::vector<InputResourceData>& costs) const
{
    std::vector<InputResourceData> missing;
    for (InputResourceData& cost : addUp(costs))
        if (int quantity = getMissingInputResourceQuantity(cost)) {
            cost.quantity = quantity;
            missing.push_back(cost);
        }
    return missing;
}

void PlayerInventory::giveMissingInputResource(const InputResourceData& cost, std::string_view source)
{
    const int missing = getMissingInputResourceQuantity(cost);
    if (missing <= 0)
        return;
    const RewardType type = cost.type();
    if (type == "currency" || type == "guano")
        player().addCurrency(type == "guano" ? PlayerInfo::CURRENCY_GUANO : std::string_view(cost.item), missing,
            {.source = cost.source,
                .subSource = cost.subSource,
                .itemType = type,
                .itemName = cost.item,
                .itemAmount = toInt32(cost.quantity)});
    else
        addItem(ItemData::getItemData(cost.item), missing, {.source = source, .subSource = cost.subSource});
}

// The saved record

void PlayerInventory::release()
{
    _stash.clear();
    _storage.clear();
    _decorationStorage.clear();
}

void PlayerInventory::save(Value& record) const
{
    record.set("stashLevel", _stashLevel);
    record.set("storageLevel", _storageLevel);
    record.set("decorationStorageLevel", _decorationStorageLevel);
    record.set("stash", _stash.serialize(ItemCounts::Empty::isSaved));
    record.set("storage", _storage.serialize(ItemCounts::Empty::isLeftOut));
    record.set("decorationStorage", _decorationStorage.serialize(ItemCounts::Empty::isLeftOut));
}

void PlayerInventory::restore(const Value& saved, const RestoreContext& context)
{
    const auto levelAt = [&](const char* key) { return savedLevel(toInt(saved[key])); };
    _stashLevel = levelAt("stashLevel");
    _storageLevel = levelAt("storageLevel");
    _decorationStorageLevel = levelAt("decorationStorageLevel");
    if (!context.isOwn)
        return;
    _stash.deserialize(saved["stash"]);
    _storage.deserialize(saved["storage"]);
    _decorationStorage.deserialize(saved["decorationStorage"]);
}

} // namespace zezuvuro
