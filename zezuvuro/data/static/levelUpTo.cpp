#include "zezuvuro/data/static/levelUpTo.h"

namespace zezuvuro {

Ref<UpgradeData> levelUpTo(std::string_view type, int level)
{
    if (const Ref<UpgradeData> data = UpgradeData::getData(type, level))
        return data;
    Ref<UpgradeData> highest;
    for (const Ref<UpgradeData>& data : UpgradeData::getAllData(type))
        if (data->level < level && (!highest || data->level > highest->level))
            highest = data;
    return highest;
}

} // namespace zezuvuro
