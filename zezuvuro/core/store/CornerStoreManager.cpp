#include "zezuvuro/core/store/CornerStoreManager.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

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

bool CornerStoreManager::hasUnviewedContents() const
{
    return contentData.isRecord()
        && toInt(contentData["contentsId"]) != CoreEngine::playerInfo()->lastViewedStoreContentsId;
}

void CornerStoreManager::markContentsViewed()
{
    if (!hasUnviewedContents())
        return;
    CoreEngine::playerInfo()->lastViewedStoreContentsId = toInt(contentData["contentsId"]);
    flagForSave();
}

} // namespace zezuvuro
