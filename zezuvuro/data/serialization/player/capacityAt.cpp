#include "zezuvuro/data/serialization/player/capacityAt.h"

#include "zezuvuro/data/static/levelUpTo.h"

namespace zezuvuro {

int capacityAt(std::string_view type, int level)
{
    const Ref<UpgradeData> data = levelUpTo(type, level);
    if (!data)
        throw Error("There is no level of ", type, ".");
    return data->capacity;
}

} // namespace zezuvuro
