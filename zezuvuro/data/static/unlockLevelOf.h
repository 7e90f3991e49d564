#pragma once

#include "zezuvuro/data/static/MapItemData.h"

namespace zezuvuro {

/// The player level from which something on the map can be used. While its definition is missing, nobody is shut out.
inline int unlockLevelOf(std::string_view mapItem)
{
    const Ref<MapItemData> item = MapItemData::getMapItemByKey(mapItem);
    return item ? item->unlockLevel : 0;
}

} // namespace zezuvuro
