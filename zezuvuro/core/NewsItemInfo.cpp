#include "zezuvuro/core/NewsItemInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

NewsItemInfo::NewsItemInfo()
{
    notBuilt();
}

Ref<NewsItemInfo> NewsItemInfo::generateMailingListItem()
{
    notBuilt();
}

Ref<NewsItemInfo> NewsItemInfo::generateDummyItem()
{
    notBuilt();
}

std::string NewsItemInfo::getImageUrl() const
{
    notBuilt();
}

Ref<Object> NewsItemInfo::getAsset() const
{
    notBuilt();
}

void NewsItemInfo::setImage(std::string_view)
{
    notBuilt();
}

void NewsItemInfo::deserialize(const Value&)
{
    notBuilt();
}

} // namespace zezuvuro
