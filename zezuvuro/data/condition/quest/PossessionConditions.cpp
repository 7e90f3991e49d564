#include "zezuvuro/data/condition/quest/PossessionConditions.h"

#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/tooltips/GameTooltips.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>
#include <limits>

namespace zezuvuro {

namespace {

/// One of several ids. It is not drawn from the saved generator, since screens build conditions just to show them.
class Pick : public ConditionInfo {
public:
    explicit Pick(std::vector<std::string> choices) : _choices(std::move(choices))
    {
        const double last = static_cast<double>(_choices.size() - 1);
        id = _choices.at(static_cast<std::size_t>(NumberUtils::randomRange(0, last)));
    }

    Value serialize() const override { return Value::record({{"itemId", id}}); }
    void deserialize(const Value& saved) override
    {
        if (saved.isRecord() && std::ranges::count(_choices, toText(saved["itemId"])))
            id = toText(saved["itemId"]);
    }

    std::string id;

private:
    std::vector<std::string> _choices;
};

} // namespace

PossessionCondition::PossessionCondition(
    const Value& params, std::string_view className, bool (*isValidId)(std::string_view))
    : ZeZuvuroCondition(params)
{
    _data.set("eventId", Events::PLAYER_INFO_UPDATED);
    std::vector<std::string> ids;
    readValue(_data["itemIds"], ids);
    if (ids.empty() || !std::ranges::all_of(ids, isValidId))
        throw ArgumentError("Invalid itemId in ", className, ".");
    if (ids.size() > 1)
        _conditionInfo = make<Pick>(std::move(ids));
}

std::string PossessionCondition::pickedId() const
{
    const Ref<Pick> pick = as<Pick>(_conditionInfo);
    return pick ? pick->id : toText(_data["itemIds"][0]);
}

HasItemCondition::HasItemCondition(const Value& params)
    : PossessionCondition(
          params, "HasItemCondition", [](std::string_view id) { return !ItemObject(id).type().empty(); })
{
}

Ref<TooltipDataSource> HasItemCondition::getTooltipDataSource() const
{
    return make<TooltipDataSourceHasItemCondition>(itemObject()->type(), pickedId(), targetCount());
}

void HasItemCondition::onEvent(Event& event)
{
    const Ref<PlayerInfoUpdateEventData> update = event.data().as<PlayerInfoUpdateEventData>();
    if ((update->stashChanged && ItemData::hasProductData(pickedId()))
        || (update->storageChanged && ItemData::hasMaterialData(pickedId())))
        didChangeState();
}

HasCurrencyCondition::HasCurrencyCondition(const Value& params)
    : PossessionCondition(
          params, "HasCurrencyCondition", [](std::string_view id) { return id == "coins" || id == "zizazuvi"; })
{
}

int HasCurrencyCondition::completeCount() const
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    return toInt32(std::min<double>(isCoins() ? player->coins() : player->zizazuvi(), std::numeric_limits<int>::max()));
}

std::string HasCurrencyCondition::actionText() const
{
    return Localization::translate(currencyType());
}

Ref<TooltipDataSource> HasCurrencyCondition::getTooltipDataSource() const
{
    return make<TooltipDataSourceHasCurrencyCondition>(currencyType(), currencyAmount());
}

void HasCurrencyCondition::onEvent(Event& event)
{
    const Ref<PlayerInfoUpdateEventData> update = event.data().as<PlayerInfoUpdateEventData>();
    if ((update->coinsChanged && isCoins()) || (update->zizazuviChanged && !isCoins()))
        didChangeState();
}

} // namespace zezuvuro
