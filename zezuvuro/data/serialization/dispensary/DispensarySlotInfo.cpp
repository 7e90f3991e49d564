#include "zezuvuro/data/serialization/dispensary/DispensarySlotInfo.h"

#include "corvex/core/GameLoop.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/DispensarySettingsData.h"
#include "zezuvuro/data/static/ItemData.h"

#include <cmath>
#include <limits>

namespace zezuvuro {

DispensarySlotInfo::DispensarySlotInfo()
    : _npcSaleTime(own(make<Countdown>(method<&DispensarySlotInfo::onNpcSaleTimeFinished>(this))))
{
}

bool DispensarySlotInfo::isMaterial() const
{
    return ItemData::hasMaterialData(_itemId);
}

bool DispensarySlotInfo::isPlant() const
{
    return ItemData::hasProductData(_itemId);
}

bool DispensarySlotInfo::isItemUnlocked() const
{
    return ItemData::isUnlocked(_itemId);
}

double DispensarySlotInfo::saleEndSeconds() const
{
    const double end = _npcSaleTime->endTimeInSeconds();
    return std::isnan(end) ? _npcSaleTime->timeEndedAtInSeconds() : end;
}

Value DispensarySlotInfo::batch() const
{
    return Value::record(
        {{"itemId", _itemId}, {"quantity", _quantity}, {"price", price()}, {"saleEndTime", saleEndSeconds()}});
}

bool DispensarySlotInfo::offers(const Value& other) const
{
    return !_itemId.empty() && !sold() && toText(other["itemId"]) == _itemId && toInt(other["quantity"]) == _quantity
        && toInt(other["price"]) == price() && std::abs(toNumber(other["saleEndTime"]) - saleEndSeconds()) < 0.001;
}

void DispensarySlotInfo::addSaleItem(
    std::string_view newItemId, int newQuantity, int newPrice, bool isAdvertised, bool enableNpcSale)
{
    Ref<ItemData> item = ItemData::getItemData(newItemId);
    if (!item)
        throw Error("There is no item \"", newItemId, "\" to sell.");
    _itemId = newItemId;
    _quantity = newQuantity;
    setPrice(newPrice);
    _unlockLevel = item->unlockLevel;
    _isAdvertised = isAdvertised;
    int secondsToSale = std::numeric_limits<int>::max();
    if (enableNpcSale)
        secondsToSale =
            DispensarySettingsData::getDispensarySettingsForLevel(CoreEngine::playerInfo()->level())->npcTime;
    _npcSaleTime->setCountdownInSeconds(secondsToSale);
    dispatch(CHANGED);
}

void DispensarySlotInfo::sellTo(std::string_view id, std::string_view name, std::string_view pic)
{
    _soldTo = Buyer{std::string(id), std::string(name), std::string(pic)};
    dispatch(CHANGED);
}

void DispensarySlotInfo::reset()
{
    _npcSaleTime->stop();
    _itemId.clear();
    _quantity = 0;
    setPrice(0);
    _isAdvertised = false;
    _adId = 0;
    _soldTo.reset();
}

void DispensarySlotInfo::removeSaleItem()
{
    reset();
    dispatch(CHANGED);
}

void DispensarySlotInfo::update(const Value& saved)
{
    reset();
    deserialize(saved);
    dispatch(CHANGED);
}

void DispensarySlotInfo::onNpcSaleTimeFinished()
{
    if (!sold())
        GameLoop::instance()->queueForNextRunLoop(method<&DispensarySlotInfo::announceNpcSale>(this));
}

void DispensarySlotInfo::announceNpcSale()
{
    if (!isDisposed())
        dispatch(SOLD_TO_NPC);
}

Value DispensarySlotInfo::serialize() const
{
    // A batch keeps its end after it has passed, so that a player's purchase still matches it after a restart.
    const Value end = offers(batch()) ? Value(saleEndSeconds()) : _npcSaleTime->serialize();
    return Value::record({{"itemId", _itemId.empty() ? Value(nullptr) : Value(_itemId)}, {"quantity", _quantity},
        {"price", price()}, {"saleEndTime", end}, {"advertised", _isAdvertised},
        {"soldTo",
            _soldTo ? Value::record({{"id", _soldTo->id}, {"name", _soldTo->name}, {"pic", _soldTo->pic}})
                    : Value(nullptr)},
        {"adId", _adId}});
}

void DispensarySlotInfo::deserialize(const Value& saved)
{
    _itemId = toText(saved["itemId"]);
    _quantity = toInt(saved["quantity"]);
    setPrice(toInt(saved["price"]));
    _isAdvertised = truthy(saved["advertised"]);
    _adId = toInt(saved["adId"]);
    if (const Value buyer = saved["soldTo"]; buyer.isRecord() && !_itemId.empty())
        _soldTo = Buyer{toText(buyer["id"]), toText(buyer["name"]), toText(buyer["pic"])};
    if (Ref<ItemData> item = ItemData::getItemData(_itemId))
        _unlockLevel = item->unlockLevel;

    const Value end = saved["saleEndTime"];
    if (end.isNothing() || end == Value(-1))
        _npcSaleTime->setCountdownInSeconds(secondsPerDay); // A sale without an end is bought after a day.
    else
        _npcSaleTime->deserialize(end);
}

} // namespace zezuvuro
