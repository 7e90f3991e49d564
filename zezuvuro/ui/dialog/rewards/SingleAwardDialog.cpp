#include "zezuvuro/ui/dialog/rewards/SingleAwardDialog.h"

#include "corvex/core/GameLoop.h"
#include "corvex/ui/widget/TextField.h"
#include "stage/DelayedCall.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/PendingReward.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/flow/LevelUpQueue.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

namespace {

constexpr double secondsAfterLanding = 1;
constexpr double secondsToSeeCounter = 1.5; // It counts up and leaves.

/// `reward` is null if the caller grants the award.
void handOver(SingleAwardDialog::Request request, const Ref<PendingReward>& reward, Callback<> onLanded)
{
    if (reward)
        return reward->give({}, std::move(onLanded));
    // Shown before the grant, so that its counter waits for the landing.
    RewardFlight flight = flightOf(*request.award, stageCenter());
    flight.sendToGiftBox = goesToGiftBox(*request.award);
    flight.onLanded = std::move(onLanded);
    const Ref<WaitingReward> shown = showReward(std::move(flight));
    guard([&] { request.onAwardGiven.callOnce(); });
    shown->fly();
}

void announceClosing()
{
    globalEvents()->dispatch(Events::EVENT_SINLGE_AWARD_DIALOG_CLOSED);
}

void announceClosingLater()
{
    const auto onTime = [] {
        if (!CoreEngine::isPlaying())
            return;
        if (LevelUpQueue::instance()->isWaiting()) // The player should see it before anything goes on.
            announceClosingLater();
        else
            announceClosing();
    };
    GameLoop::instance()->addAnimatable(make<DelayedCall>(unowned(onTime), secondsAfterLanding));
}

} // namespace

ScreenHandle SingleAwardDialog::open(Request request)
{
    Ref<PendingReward> reward;
    if (!request.onAwardGiven) {
        reward = make<PendingReward>(
            request.award, RewardRoad::singleAward, request.award->source, request.award->subSource);
        request.award = reward->award();
    }
    const auto fill = [request, reward](SingleAwardDialog& dialog) {
        dialog._reward = reward;
        dialog.setupAward(request);
    };
    const auto onFailed = [request, reward] {
        if (CoreEngine::isPlaying())
            handOver(request, reward, unowned(announceClosing));
    };
    return openScreen<SingleAwardDialog>("singleAwardDialog", TARGET_LAYER, fill, {.onFailed = unowned(onFailed)});
}

void SingleAwardDialog::init()
{
    FullScreen::init();
    onTap("skipButton", method<&SingleAwardDialog::onCloseClick>(this));
}

void SingleAwardDialog::setupAward(const Request& request)
{
    _request = request;
    _isHudHiddenBelow = Hud::state() == HudState::hidden;
    const AwardData& award = *request.award;
    requireLayoutItem<TextField>("show.title")->setTextId(request.title);
    requireLayoutItem<TextField>("show.prizeName")->setTextString(award.simpleName());
    requireLayoutItem<TextField>("show.amount")->setTextString(award.quantity() > 1 ? timesText(award.quantity()) : "");
    showAsPrize(*requireLayoutItem<AwardIcon>("show.prizeHolder.awardDisplay"), award);
}

void SingleAwardDialog::onInComplete()
{
    if (_request.award) {
        _pulse.play(requireLayoutItem<SpriteBase>("show.prizeHolder"),
            {{0.4, "easeOut", {.scale = 1.3}}, {0.2, "easeOutBack", {.scale = 1}}});
        playEffect(ZeZuvuroSounds::collect);
    }
    FullScreen::onInComplete();
    hideHud(); // The counter of an earlier prize may still be on its way out.
}

void SingleAwardDialog::onCloseClick()
{
    if (!_request.award)
        return;
    const Request request = std::exchange(_request, {});
    const Ref<PendingReward> reward = std::exchange(_reward, nullptr);
    const Ref<Hold> counters = _isHudHiddenBelow ? Hud::holdState(HudState::rewards) : nullptr;
    dismiss();
    handOver(request, reward, unowned([counters] {
        announceClosingLater();
        GameLoop::instance()->addAnimatable(make<DelayedCall>(unowned([counters] {}), secondsToSeeCounter));
    }));
}

void SingleAwardDialog::onDispose()
{
    _request = {};
    _reward = nullptr;
    FullScreen::onDispose();
}

} // namespace zezuvuro
