#include "zezuvuro/core/NewsItemManager.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

void NewsItemManager::deserialize(const Value&)
{
    notBuilt();
}

void NewsItemManager::reset()
{
    notBuilt();
}

Ref<NewsItemInfo> NewsItemManager::getItemAtIndex(int) const
{
    notBuilt();
}

int NewsItemManager::getFirstValidItemIndex() const
{
    notBuilt();
}

void NewsItemManager::createEmptyNewsItem()
{
    notBuilt();
}

void NewsItemManager::loadImages()
{
    notBuilt();
}

void NewsItemManager::loadImage(std::string_view)
{
    notBuilt();
}

bool NewsItemManager::isMailingListHidden() const
{
    notBuilt();
}

void NewsItemManager::mailListSubscribe(Callback<>)
{
    notBuilt();
}

void NewsItemManager::mailListHide(Callback<>)
{
    notBuilt();
}

} // namespace zezuvuro
