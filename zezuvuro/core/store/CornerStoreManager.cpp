#include "zezuvuro/core/store/CornerStoreManager.h"

namespace zezuvuro {

bool CornerStoreManager::isItemInStore(std::string_view productKey) const
{
    if (!contentData.isRecord())
        return false;
    for (const Value& tab : contentData["tabs"].items())
        for (const Value& element : tab["elements"].items())
            for (const Value& product : element["products"].items())
                if (product == Value(productKey))
                    return true;
    return false;
}

} // namespace zezuvuro
