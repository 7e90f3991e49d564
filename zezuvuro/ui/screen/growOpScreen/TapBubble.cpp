#include "zezuvuro/ui/screen/growOpScreen/TapBubble.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Stage.h"
#include "stage/Touch.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"

#include <algorithm>

namespace zezuvuro {

void TapBubble::show(const Ref<SpriteBase>& parent, const Value& settings, const Value& inserts)
{
    if (_nextTouch.isWaiting() || _isClosingTouchDown)
        return;
    if (!_bubble)
        _bubble = own(buildLayout<SpeechBubble>(LayoutUtil::getStringValue(settings, "layout", "speechBubbleTile")));
    Value data = settings.copy();
    data.set("inserts", inserts);
    parent->addChild(_bubble);
    _bubble->show({}, data);
    _nextTouch.wait(method<&TapBubble::onClosingTouchBegan>(this));
}

void TapBubble::hide()
{
    _nextTouch.cancel();
    if (_bubble)
        _bubble->hide();
}

void TapBubble::onClosingTouchBegan()
{
    hide();
    if (const Ref<Stage> stage = _bubble->stage()) {
        _isClosingTouchDown = true;
        stage->listen(TouchEvent::touched, method<&TapBubble::onStageTouch>(this));
    }
}

void TapBubble::onStageTouch(Event& event)
{
    const auto isUp = [](const Ref<Touch>& touch) { return touch->phase() == TouchPhase::ended; };
    if (!std::ranges::any_of(static_cast<TouchEvent&>(event).touches(), isUp))
        return;
    _isClosingTouchDown = false;
    event.currentTarget()->unlisten(TouchEvent::touched, method<&TapBubble::onStageTouch>(this));
}

void TapBubble::onDispose()
{
    _nextTouch.cancel();
    Object::onDispose();
}

} // namespace zezuvuro
