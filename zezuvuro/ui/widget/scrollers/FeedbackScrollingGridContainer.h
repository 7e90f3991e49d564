#pragma once

#include "corvex/ui/widget/ScrollingGridContainer.h"

namespace zezuvuro {

using namespace corvex;

/// A list that calls its owner when a drag starts, and when the scroll has ended, glide included.
class FeedbackScrollingGridContainer : public ScrollingGridContainer {
public:
    /// The end also comes when a drag pushes the list against an edge.
    void setScrollingCallbacks(WeakCallback<> startCallback = {}, WeakCallback<> endCallback = {});

    void onUpdateAfterChildren(double millis) override;

protected:
    void onScrollStart() override;

private:
    void onScrollComplete();

    WeakCallback<> _scrollStartCallback;
    WeakCallback<> _scrollEndCallback;
};

} // namespace zezuvuro
