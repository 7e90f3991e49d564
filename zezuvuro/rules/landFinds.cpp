#include "zezuvuro/rules/landFinds.h"

#include "zezuvuro/data/static/InputResourceData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/ObstacleData.h"

#include <algorithm>
#include <functional>
#include <map>

namespace zezuvuro {

namespace {

/// Zizazuvi for one of them.
double worth(const AwardData& find)
{
    constexpr int sample = 100;
    return find.item == "zizazuvi"
        ? sample
        : InputResourceData::getSpeedBuyPotbuckCost(find.type(), find.item, sample) / static_cast<double>(sample);
}

} // namespace

std::vector<Ref<AwardData>> landFinds(const LandSegmentData& land)
{
    std::map<std::string, double> amounts;
    for (const LandSegmentData::Item& item : land.mapItems)
        if (const Ref<ObstacleData> obstacle = findDefinition<ObstacleData>(item.staticDataKey))
            amounts[obstacle->removalReward] +=
                (obstacle->removalRewardQuantityMin + obstacle->removalRewardQuantityMax) / 2.0;
    std::vector<Ref<AwardData>> finds;
    for (const auto& [item, amount] : amounts)
        if (amount >= 1 && (!typeOfItem(item).empty() || ItemData::getItemData(item)))
            finds.push_back(make<AwardData>(item, toInt32(amount)));
    std::ranges::stable_sort(finds, std::greater(), [](const Ref<AwardData>& find) { return worth(*find); });
    return finds;
}

} // namespace zezuvuro
