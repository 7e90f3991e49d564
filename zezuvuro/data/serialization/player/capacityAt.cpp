#include "zezuvuro/data/serialization/player/capacityAt.h"

#include "zezuvuro/data/static/UpgradeData.h"

#include <algorithm>

namespace zezuvuro {

int capacityAt(std::string_view type, int level)
{
    if (const Ref<UpgradeData> data = UpgradeData::getData(type, level))
        return data->capacity;
    const std::vector<Ref<UpgradeData>> levels = UpgradeData::getAllData(type);
    const auto highest = std::ranges::max_element(
        levels, {}, [&](const Ref<UpgradeData>& data) { return data->level <= level ? data->level : -1; });
    if (highest == levels.end())
        throw Error("There is no level of ", type, ".");
    return (*highest)->capacity;
}

} // namespace zezuvuro
