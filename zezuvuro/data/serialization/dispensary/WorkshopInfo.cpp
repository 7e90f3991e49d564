#include "zezuvuro/data/serialization/dispensary/WorkshopInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

bool WorkshopInfo::upgrade()
{
    notBuilt();
}

} // namespace zezuvuro
