#include "zezuvuro/data/static/DispensarySettingsData.h"

namespace zezuvuro {

Ref<DispensarySettingsData> DispensarySettingsData::getDispensarySettingsForLevel(int level)
{
    auto all = allDefinitions<DispensarySettingsData>();
    for (const Ref<DispensarySettingsData>& settings : all)
        if (settings->minLevel <= level && level <= settings->maxLevel)
            return settings;
    return all.empty() ? nullptr : all.back();
}

} // namespace zezuvuro
