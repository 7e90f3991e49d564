#include "zezuvuro/core/RatingsManager.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

void RatingsManager::setRating(int)
{
    notBuilt();
}

void RatingsManager::setPromptState(PromptState)
{
    notBuilt();
}

void RatingsManager::checkForRatingsPrompt(bool)
{
    notBuilt();
}

void RatingsManager::handlePromptDisplayed()
{
    notBuilt();
}

void RatingsManager::reset()
{
    notBuilt();
}

Value RatingsManager::serialize() const
{
    notBuilt();
}

void RatingsManager::deserialize(const Value&)
{
    notBuilt();
}

} // namespace zezuvuro
