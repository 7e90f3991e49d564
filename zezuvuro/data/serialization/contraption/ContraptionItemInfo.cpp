#include "zezuvuro/data/serialization/contraption/ContraptionItemInfo.h"

#include "zezuvuro/data/serialization/rewards/ItemObject.h"

namespace zezuvuro {

Ref<ItemObject> ContraptionItemInfo::itemObject() const
{
    return make<ItemObject>(_itemId, _quantity);
}

} // namespace zezuvuro
