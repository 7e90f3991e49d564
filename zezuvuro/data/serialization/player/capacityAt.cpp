#include "zezuvuro/data/serialization/player/capacityAt.h"

#include "zezuvuro/data/static/servingLevel.h"

namespace zezuvuro {

int capacityAt(std::string_view type, int level)
{
    const Ref<UpgradeData> data = servingLevel(type, level);
    return data ? data->capacity : 0;
}

} // namespace zezuvuro
