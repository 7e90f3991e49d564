#include "zezuvuro/ui/screen/LogoScreen.h"

#include "stage/Touch.h"

namespace zezuvuro {

void LogoScreen::waitFor(double seconds, Callback<> onDone)
{
    _onDone = std::move(onDone);
    listen(TouchEvent::touched, method<&LogoScreen::onTouch>(this));
    delayCall(seconds, {this, [this] { _onDone.callOnce(); }});
}

void LogoScreen::onTouch(Event& event)
{
    if (static_cast<TouchEvent&>(event).touch(*this, TouchPhase::began))
        _onDone.callOnce();
}

} // namespace zezuvuro
