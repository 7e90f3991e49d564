#include "zezuvuro/data/static/MapSceneryData.h"

#include "corvex/data/StaticDataManager.h"

namespace zezuvuro {

Value MapSceneryData::get(std::string_view list)
{
    const Ref<StaticDataManager> data = StaticDataManager::instance();
    return data->hasStaticData<MapSceneryData>(list) ? data->getStaticData<MapSceneryData>(list)->data() : Value();
}

} // namespace zezuvuro
