#include "zezuvuro/ui/screen/start/LoadingScreen.h"

#include "base/Convert.h"
#include "corvex/Corvex.h"
#include "corvex/NativeUtils.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "device/Device.h"
#include "stage/Touch.h"
#include "stage/Tween.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

constexpr double secondsOfThanks = 3;
/// The rest of the bar is for the tiles of the map.
constexpr double percentBeforeTiles = 80;

std::string versionLine()
{
    const PlatformProperties& platform = Corvex::platformProperties();
    return concat({Localization::translate("CLIENT_VERSION_LABEL"), platform.clientVersion, " ",
        platform.environment == "prod" ? "" : platform.environment,
        Localization::translate("APPLICATION_VERSION_LABEL"), NativeUtils::instance()->getApplicationVersion()});
}

} // namespace

void LoadingScreen::init()
{
    ScreenBase::init();
    _bar = requireLayoutItem<DisplayObject>("progressBar.fill");
    _status = requireLayoutItem<TextField>("status");
    _deviceId = requireLayoutItem<TextField>("deviceId");
    _deviceIdHitBox = requireLayoutItem<DisplayObject>("deviceIdHitBox");
    requireLayoutItem<TextField>("version")->setTextString(versionLine());
    setProgress(0);
    showId();
    globalEvents()->listen(Events::ADD_TILES_PROGRESS, method<&LoadingScreen::onTilesProgress>(this));

    drift("picture.island", {0, 14}, 2.2);
    drift("sky.clouds.left", {60, 0}, 7);
    drift("sky.clouds.right", {-50, 0}, 9);
}

void LoadingScreen::drift(std::string_view item, Point way, double seconds)
{
    const Ref<SpriteBase> sprite = requireLayoutItem<SpriteBase>(item);
    sprite->setSnapToPixels(false);
    const auto tween = make<Tween>(sprite, seconds, "easeInOut");
    tween->moveTo(sprite->x() + way.x, sprite->y() + way.y);
    tween->setRepeat(Tween::Repeat::backAndForth);
    addAnimatable(tween);
}

void LoadingScreen::onTilesProgress(Event& event)
{
    setProgress(percentBeforeTiles + (100 - percentBeforeTiles) * numberOr(event.data(), "progress", 0));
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
    _deviceIdHitBox->listen(TouchEvent::touched, method<&LoadingScreen::onIdTouch>(this));
}

void LoadingScreen::onIdTouch(Event& event)
{
    if (!static_cast<TouchEvent&>(event).touch(*_deviceIdHitBox, TouchPhase::began))
        return;
    _deviceIdHitBox->unlisten(TouchEvent::touched, method<&LoadingScreen::onIdTouch>(this));
    Runtime::current().device().system->copyText(Corvex::platformProperties().platformUserId);
    _deviceId->setTextId("COPIED_ID_TO_CLIPBOARD");
    delayCall(secondsOfThanks, method<&LoadingScreen::showId>(this));
}

} // namespace zezuvuro
