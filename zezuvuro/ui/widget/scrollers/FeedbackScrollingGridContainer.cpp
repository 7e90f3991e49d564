#include "zezuvuro/ui/widget/scrollers/FeedbackScrollingGridContainer.h"

#include "corvex/events/GameScrollEvent.h"

namespace zezuvuro {

void FeedbackScrollingGridContainer::setScrollingCallbacks(WeakCallback<> startCallback, WeakCallback<> endCallback)
{
    _scrollStartCallback = std::move(startCallback);
    _scrollEndCallback = std::move(endCallback);
}

void FeedbackScrollingGridContainer::onUpdateAfterChildren(double millis)
{
    const bool wasGliding = _tweeningX || _tweeningY;
    ScrollingGridContainer::onUpdateAfterChildren(millis);
    if (wasGliding && !_tweeningX && !_tweeningY)
        bubble(GameScrollEvent::SCROLL_COMPLETE, Ref<Object>(this));
}

void FeedbackScrollingGridContainer::onScrollStart()
{
    ScrollingGridContainer::onScrollStart();
    listen(GameScrollEvent::SCROLL_COMPLETE, method<&FeedbackScrollingGridContainer::onScrollComplete>(this));
    _scrollStartCallback();
}

void FeedbackScrollingGridContainer::onScrollComplete()
{
    unlisten(GameScrollEvent::SCROLL_COMPLETE, method<&FeedbackScrollingGridContainer::onScrollComplete>(this));
    _scrollEndCallback();
}

} // namespace zezuvuro
