#include "zezuvuro/data/static/servingLevel.h"

#include <algorithm>
#include <cstdlib>
#include <tuple>

namespace zezuvuro {

Ref<UpgradeData> servingLevel(std::string_view type, int level, int floor)
{
    if (const Ref<UpgradeData> data = floor == -1 ? UpgradeData::getData(type, level) : nullptr)
        return data;
    const std::vector<Ref<UpgradeData>> all = UpgradeData::getAllData(type, -1, floor);
    const auto unfitness = [level](const Ref<UpgradeData>& data) {
        const bool isUnbuilt = data->level == 0 && level > 0;
        return std::tuple(isUnbuilt, data->level > level, std::abs(double(data->level) - level));
    };
    return all.empty()
        ? make<UpgradeData>(concat({type, level}), Value::record({{"type", type}, {"level", level}, {"artState", 1}}))
        : *std::ranges::min_element(all, {}, unfitness);
}

} // namespace zezuvuro
