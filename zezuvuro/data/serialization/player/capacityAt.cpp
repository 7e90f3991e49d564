#include "zezuvuro/data/serialization/player/capacityAt.h"

#include "zezuvuro/data/static/servingLevel.h"

namespace zezuvuro {

int capacityAt(std::string_view type, int level)
{
    return servingLevel(type, level)->capacity;
}

} // namespace zezuvuro
