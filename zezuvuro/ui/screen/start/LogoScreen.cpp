#include "zezuvuro/ui/screen/start/LogoScreen.h"

#include "stage/Touch.h"
#include "stage/Tween.h"

namespace zezuvuro {

void LogoScreen::init()
{
    ScreenBase::init();
    const Ref<DisplayObject> logo = requireLayoutItem<DisplayObject>("logo");
    logo->setScaleX(0.4);
    logo->setScaleY(0.4);
    const auto pop = make<Tween>(logo, 1.1, "easeOutElastic");
    pop->scaleTo(1);
    addAnimatable(pop);
}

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
