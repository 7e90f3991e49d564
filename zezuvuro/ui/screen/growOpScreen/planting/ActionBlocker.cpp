#include "zezuvuro/ui/screen/growOpScreen/planting/ActionBlocker.h"

#include "corvex/ui/widget/ButtonBase.h"
#include "stage/Touch.h"

#include <algorithm>

namespace zezuvuro {

void ActionBlocker::init()
{
    SpriteBase::init();
    listen(TouchEvent::touched, method<&ActionBlocker::onTouch>(this));
}

void ActionBlocker::onTouch(Event& event)
{
    const auto& touches = static_cast<TouchEvent&>(event);
    const auto doesSomething = [](const Ref<Touch>& touch) { return touch->phase() != TouchPhase::stationary; };
    const bool isAlone = std::ranges::count_if(touches.touches(), doesSomething) == 1;
    if (const Ref<Touch> began = touches.touch(*this, TouchPhase::began); began && isAlone) {
        _touchId = began->id();
    } else if (const Ref<Touch> ended = touches.touch(*this, TouchPhase::ended); ended && ended->id() == _touchId) {
        _touchId.reset();
        if (!ended->isCancelled())
            dispatch(ButtonBase::triggered);
    }
}

} // namespace zezuvuro
