#include "zezuvuro/ui/dialog/speedBuy/EmeraldPotDialog.h"

#include "corvex/ui/widget/TextButtonBase.h"
#include "zezuvuro/core/ads/VideoAdManager.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

namespace zezuvuro {

namespace {

/// Whether the time of one more video counts whole. What is above the maximum is lost.
bool hasRoomForVideo()
{
    const int left = CoreEngine::playerInfo()->emeraldPotSecondsLeft();
    return left == 0 || left + TweakableData::getEmeraldPotAdTimeIncrease() <= TweakableData::getEmeraldPotAdTimeMax();
}

} // namespace

void EmeraldPotDialog::open(Request request)
{
    openScreen<EmeraldPotDialog>("emeraldPotDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [request = std::move(request)](EmeraldPotDialog& dialog) { dialog.setupAdWatchButton(request); });
}

void EmeraldPotDialog::init()
{
    Dialog::init();
    _timer = requireLayoutItem<NineSliceProgressTimer>("bonusTimeLeft.progressTimer");
    _timer->reverse = true;

    const int minutes = TweakableData::getEmeraldPotAdTimeIncrease() / 60;
    const bool isWholeHours = minutes >= 60 && minutes % 60 == 0;
    requireLayoutItem<TextButtonBase>("confirmButton")
        ->setTextId(
            isWholeHours ? "ADD_HOURS" : "ADD_MINUTES", Value::record({{"minutes", minutes}, {"hours", minutes / 60}}));
}

void EmeraldPotDialog::setupAdWatchButton(const Request& request)
{
    _confirmCallback = unowned([request, placement = placement()] {
        VideoAdManager::instance()->playAd(request.onWatched, request.onClosedEarly, placement);
    });
    VideoAdManager::instance()->listen(
        VideoAdManager::AD_AVAILABLE, method<&EmeraldPotDialog::updateAdWatchButton>(this));
    updateAdWatchButton();
    showTimeLeft();
}

void EmeraldPotDialog::updateAdWatchButton()
{
    const bool canWatch = VideoAdManager::instance()->isAdAvailable(placement()) && hasRoomForVideo();
    if (canWatch != _confirmButton->enabled())
        _confirmButton->setEnabled(canWatch);
}

void EmeraldPotDialog::onUpdateAfterChildren(double millis)
{
    Dialog::onUpdateAfterChildren(millis);
    updateAdWatchButton();
    showTimeLeft();
}

void EmeraldPotDialog::showTimeLeft()
{
    _timer->setSecondsRemaining(
        CoreEngine::playerInfo()->emeraldPotSecondsLeft(), TweakableData::getEmeraldPotAdTimeMax());
}

} // namespace zezuvuro
