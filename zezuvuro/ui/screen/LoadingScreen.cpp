#include "zezuvuro/ui/screen/LoadingScreen.h"

#include "corvex/Corvex.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "device/Device.h"
#include "stage/Quad.h"
#include "stage/Touch.h"

namespace zezuvuro {

namespace {

constexpr double secondsOfThanks = 2;

} // namespace

void LoadingScreen::init()
{
    ScreenBase::init();
    _bar = requireLayoutItem<DisplayObject>("progressBar.fill");
    setProgress(0);
    _status = requireLayoutItem<TextField>("status");
    _deviceId = findLayoutItem<TextField>("deviceId");
    if (const Ref<TextField> version = findLayoutItem<TextField>("version"))
        version->setTextId(
            "CLIENT_VERSION_LABEL", Value::record({{"version", Corvex::platformProperties().clientVersion}}));
    if (!_deviceId)
        return;
    showId();
    auto hitBox = make<Quad>(800, 60);
    hitBox->setAlpha(0.001);
    hitBox->setY(_deviceId->y() - 12);
    hitBox->listen(TouchEvent::touched, method<&LoadingScreen::onIdTouch>(this));
    addChild(hitBox);
}

void LoadingScreen::setProgress(double percent)
{
    _progress = std::clamp(percent, _progress, 100.0);
    if (auto* bar = dynamic_cast<IProgressBar*>(_bar.get()))
        bar->setProgress(_progress / 100);
}

void LoadingScreen::setStatus(std::string_view textId)
{
    _status->setTextId(textId);
}

void LoadingScreen::showId()
{
    _deviceId->setTextId(
        "USER_ID_COPY_CONFIRMATION_LABEL", Value::record({{"userId", Corvex::platformProperties().platformUserId}}));
}

void LoadingScreen::onIdTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*this, TouchPhase::ended);
    if (!touch || touch->isCancelled())
        return;
    Runtime::current().device().system->copyText(Corvex::platformProperties().platformUserId);
    _deviceId->setTextId("COPIED_ID_TO_CLIPBOARD");
    delayCall(secondsOfThanks, method<&LoadingScreen::showId>(this));
}

} // namespace zezuvuro
