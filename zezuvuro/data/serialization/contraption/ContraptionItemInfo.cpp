#include "zezuvuro/data/serialization/contraption/ContraptionItemInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

Ref<ItemObject> ContraptionItemInfo::itemObject() const
{
    notBuilt();
}

} // namespace zezuvuro
