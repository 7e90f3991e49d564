/*
 * Shows the progress of loading, a status text and a line with the versions, while parts of the
 * picture drift to and fro. Progress comes from callers of setProgress() and, for the last fifth
 * of the bar, from the events about map tiles. Both go through setProgress(), which keeps the bar
 * from running backwards.
 */
#include "zezuvuro/ui/screen/start/LoadingScreen.h"

#include "base/Convert.h"
#include "corvex/Corvex.h"
#include "corvex/NativeUtils.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "stage/Tween.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/widget/SupportIdLine.h"

namespace zezuvuro {

namespace {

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
    own(make<SupportIdLine>(
        requireLayoutItem<TextField>("deviceId"), requireLayoutItem<DisplayObject>("deviceIdHitBox")));
    requireLayoutItem<TextField>("version")->setTextString(versionLine());
    setProgress(0);
    globalEvents()->listen(Events::ADD_TILES_PROGRESS, method<&LoadingScreen::onTilesProgress>(this));

    drift("picture.island", {0, 14}, 2.2);
    drift("sky.clouds.left", {60, 0}, 7);
    drift("sky.clouds.right", {-50, 0}, 9);
}

void LoadingScreen::drift(std::string_view item, Point way, double seconds)
{
    const Ref<SpriteBase> sprite = requireLayoutItem<SpriteBase>(item);
    // The drift is slow, for example 60 units in 7 seconds, and would move in visible jumps if it
    // snapped to whole pixels.
    sprite->setSnapToPixels(false);
    const auto tween = make<Tween>(sprite, seconds, "easeInOut");
    tween->moveTo(sprite->x() + way.x, sprite->y() + way.y);
    tween->setRepeat(Tween::Repeat::backAndForth);
    addAnimatable(tween);
}

void LoadingScreen::onTilesProgress(Event& event)
{
    // Maps the tiles' share from 0 to 1 onto 80 to 100, so 0.5 gives 90. An event without a number
    // counts as 0.
    setProgress(percentBeforeTiles + (100 - percentBeforeTiles) * numberOr(event.data(), "progress", 0));
}

void LoadingScreen::setProgress(double percent)
{
    // The lower bound is the progress so far: at 90, a report of 80 leaves 90, and one of 130
    // gives 100.
    _progress = std::clamp(percent, _progress, 100.0);
    // A fill item that is no progress bar is left alone.
    if (auto* bar = dynamic_cast<IProgressBar*>(_bar.get()))
        bar->setProgress(_progress / 100);
}

void LoadingScreen::setStatus(std::string_view textId)
{
    _status->setTextId(textId);
}

} // namespace zezuvuro
