#include "zezuvuro/data/condition/ZeZuvuroCondition.h"

#include "corvex/Corvex.h"
#include "zezuvuro/data/static/PlantData.h"

#include <algorithm>
#include <limits>

namespace zezuvuro {

ZeZuvuroCondition::ZeZuvuroCondition(const Value& params)
    : EventCountCondition(params.isNothing() ? Value::record() : params)
    , _repeatable(flagOr(_data, "repeatable", false))
{
}

int ZeZuvuroCondition::targetCount() const
{
    return toInt(_data["count"]);
}

int ZeZuvuroCondition::completeCount() const
{
    const Ref<EventCountConditionInfo> progress = as<EventCountConditionInfo>(_conditionInfo);
    return progress ? progress->count : 0;
}

int ZeZuvuroCondition::timesComplete() const
{
    return targetCount() > 0 ? completeCount() / targetCount() : 0;
}

int ZeZuvuroCondition::remainder() const
{
    return targetCount() > 0 ? completeCount() % targetCount() : 0;
}

double ZeZuvuroCondition::percentComplete()
{
    if (isSatisfied())
        return 1;
    const double part = targetCount() > 0 ? static_cast<double>(completeCount()) / targetCount() : 0;
    const double clamped = std::clamp(part, 0.0, 1.0);
    if (clamped != part && Corvex::platformProperties().environment == "debug")
        throw Error("Out of range condition completion ", className(*this), " percentage: ", clamped,
            " max: ", targetCount(), " count: ", completeCount());
    return clamped;
}

void ZeZuvuroCondition::incrementCount(int amount)
{
    const Ref<EventCountConditionInfo> progress = as<EventCountConditionInfo>(conditionInfo());
    const std::int64_t limit = _repeatable ? std::numeric_limits<int>::max() : targetCount();
    const auto count = static_cast<int>(std::min(std::int64_t{progress->count} + amount, limit));
    if (std::exchange(progress->count, count) != count)
        didChangeState();
}

void ZeZuvuroCondition::reset()
{
    if (const Ref<EventCountConditionInfo> progress = as<EventCountConditionInfo>(_conditionInfo))
        progress->count = _repeatable ? remainder() : 0;
}

std::string ZeZuvuroCondition::hintTextId() const
{
    return toText(_data["hintTextId"]);
}

Ref<TooltipDataSource> ZeZuvuroCondition::getTooltipDataSource() const
{
    return make<TooltipDataSourceLocalizationIds>(hintTextId(), "TOOLTIP_QUEST_CONDITION_TITLE");
}

int ZeZuvuroCondition::unlockLevel() const
{
    if (const std::string plantId = toText(_data["plantId"]); !plantId.empty()) {
        const Ref<PlantData> plant = PlantData::getPlantDataById(plantId);
        return !plant ? 0 : plant->isMysterySeed ? MAX_LEVEL : plant->unlockLevel;
    }
    if (const std::string itemId = toText(_data["itemId"]); !itemId.empty()) {
        const Ref<ItemData> item = ItemData::getItemData(itemId);
        return item ? item->unlockLevel : 0;
    }
    return MAX_LEVEL;
}

} // namespace zezuvuro
