#include "zezuvuro/core/MessageManager.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

void MessageManager::appendMessages(const Value&, bool, bool)
{
    notBuilt();
}

void MessageManager::displayMessages(bool)
{
    notBuilt();
}

void MessageManager::activate()
{
    notBuilt();
}

void MessageManager::reset()
{
    notBuilt();
}

void MessageManager::addViewedMessage(const Value&)
{
    notBuilt();
}

bool MessageManager::isViewed(const Value&) const
{
    notBuilt();
}

void MessageManager::addSessionViewedMessage(const Value&)
{
    notBuilt();
}

bool MessageManager::isSessionViewed(const Value&) const
{
    notBuilt();
}

Value MessageManager::serialize() const
{
    notBuilt();
}

void MessageManager::deserialize(const Value&)
{
    notBuilt();
}

} // namespace zezuvuro
