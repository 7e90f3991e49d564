#include "zezuvuro/core/store/LimitedTimeSale.h"

#include "base/Random.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"

namespace zezuvuro {

namespace {

std::vector<std::string> unlockedProducts(const Value& element)
{
    std::vector<std::string> keys;
    for (const Value& key : element["products"].items())
        if (const auto item = PurchasableItemManager::instance()->getItemByProductKey(toText(key));
            item && as<PurchasableSoftCurrencyData>(item->clientData) && item->clientData->isUnlockLevelMet())
            keys.push_back(toText(key));
    return keys;
}

} // namespace

void LimitedTimeSale::update(const Value& element)
{
    const std::vector<std::string> listed = unlockedProducts(element);
    const auto isListed = [&](const Offer& offer) { return std::ranges::count(listed, offer.key) > 0; };
    const bool isOver = !(_endTime->timeLeftInMillis() > 0);
    if (isOver) {
        _refreshes = 0;
        _endTime->setCountdownInSeconds(std::max(1.0, numberOr(element, "interval", 86400)));
    }
    if (isOver || _offers.empty() || !std::ranges::all_of(_offers, isListed))
        draw(element);
}

/// Products that are on offer now come last.
void LimitedTimeSale::draw(const Value& element)
{
    std::vector<std::string> others = unlockedProducts(element);
    const auto old = std::ranges::stable_partition(others, [this](const std::string& key) { return !hasOffer(key); });
    std::vector<std::string> offered(old.begin(), old.end());
    others.erase(old.begin(), old.end());
    _offers.clear();
    for (std::vector<std::string>* const candidates : {&others, &offered})
        while (!candidates->empty() && double(_offers.size()) < numberOr(element, "slots", 3)) {
            const auto drawn = candidates->begin() + toInt32(PlainRandom::next() * double(candidates->size()));
            _offers.push_back({*drawn});
            candidates->erase(drawn);
        }
    flagForSave();
}

bool LimitedTimeSale::hasOffer(std::string_view productKey) const
{
    return std::ranges::count(_offers, productKey, &Offer::key) > 0;
}

void LimitedTimeSale::markBought(std::string_view productKey)
{
    for (Offer& offer : _offers)
        offer.isBought |= offer.key == productKey;
    flagForSave();
}

int LimitedTimeSale::refreshCost(const Value& element) const
{
    int cost = 1, entry = 0;
    for (const Value& listed : element["refreshCost"].items())
        if (entry++ <= _refreshes)
            cost = toInt(listed);
    return cost;
}

bool LimitedTimeSale::canRefresh(const Value& element) const
{
    return !std::ranges::all_of(unlockedProducts(element), [this](const std::string& key) { return hasOffer(key); });
}

void LimitedTimeSale::refresh(const Value& element)
{
    ++_refreshes;
    draw(element);
}

Value LimitedTimeSale::serialize() const
{
    Value items = Value::list();
    for (const Offer& offer : _offers)
        items.push(Value::record({{"key", offer.key}, {"bought", offer.isBought}}));
    return Value::record({{"items", items}, {"endTime", _endTime->serialize()}, {"refreshes", _refreshes}});
}

void LimitedTimeSale::deserialize(const Value& saved)
{
    _offers.clear();
    _refreshes = 0;
    _endTime->stop();
    if (!saved.isRecord() || !saved.has("endTime"))
        return;
    for (const Value& item : saved["items"].items())
        if (item.isRecord())
            _offers.push_back({toText(item["key"]), truthy(item["bought"])});
    _endTime->deserialize(saved["endTime"]);
    _refreshes = toInt(saved["refreshes"]);
}

} // namespace zezuvuro
