#include "zezuvuro/ui/screen/homeScreen/isometric/producer/ProducerDisplay.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/NumberUtils.h"
#include "stage/Stage.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/serialization/rewards/RewardRoute.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/flow/ignoreDoubleTap.h"
#include "zezuvuro/ui/flow/offerMoreRoom.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/figures/MysteryBoxSprite.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

namespace zezuvuro {

namespace {

constexpr double secondsBetweenPieces = 0.1;

using enum Producer::State;

} // namespace

void ProducerDisplay::setupFromLayout(const Value& itemDescriptor)
{
    _rewardIconSize = LayoutUtil::getNumberValue(itemDescriptor, "rewardIconSize");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void ProducerDisplay::onDispose()
{
    releasePrize();
    SpriteBase::onDispose();
}

// Showing

void ProducerDisplay::show(Producer producer)
{
    const Producer::State previous = std::exchange(_producer, std::move(producer)).state, state = _producer.state;
    const bool isAtHome = !CoreEngine::isVisiting();
    if (previous == producing && state == ready && isAtHome && stage())
        playEffect(ZeZuvuroSounds::goodsReady(), {.alreadyPlaying = AlreadyPlaying::ignore});
    showNeeds(isAtHome && !isOpeningCrate() && (state == waitsForInputs || state == needsResupply));

    getLayoutItem("readyBubble")->setVisible(state == ready);
    if (state == ready) {
        requireLayoutItem<AwardIcon>("readyBubble.body.rewardIcon")->show(*_producer.output);
        const auto amount = requireLayoutItem<TextField>("readyBubble.body.amount");
        amount->setText("*" + NumberUtils::formatNumber(_producer.output->quantity()));
        amount->setVisible(_producer.output->type() != "mysteryBox");
    }

    _stateTimer = nullptr;
    for (const auto& [id, timerState] : {std::pair{"productTimer", producing}, {"resupplyTimer", resupplying}}) {
        const auto timer = requireLayoutItem<ProgressTimer>(id);
        timer->setVisible(isAtHome && state == timerState);
        if (timer->visible())
            _stateTimer = timer;
    }
    if (state == producing)
        requireLayoutItem<AwardIcon>("productTimer.productIcon")->show(*_producer.output);
    showTimeLeft();
}

bool ProducerDisplay::dependsOn(const PlayerInfoUpdateEventData& change) const
{
    return (_producer.state == waitsForInputs || _producer.state == needsResupply)
        && (change.stashChanged || change.storageChanged || change.coinsChanged || change.zizazuviChanged);
}

void ProducerDisplay::showNeeds(bool isShown)
{
    const auto bubble = requireLayoutItem<SpriteBase>("needsActionSpeechBubble");
    bubble->setVisible(isShown);
    if (!isShown)
        return;
    const bool isHeld = CoreEngine::playerInfo()->hasInputResources(_producer.needs);
    const bool isResupply = _producer.state == needsResupply;
    bubble->getLayoutItem("body.checkMark")->setVisible(!isResupply && isHeld);
    bubble->getLayoutItem("body.exclamationMark")->setVisible(!isResupply && !isHeld);
    const auto wrench = bubble->requireLayoutItem<SpriteBase>("body.wrench");
    wrench->setVisible(isResupply);
    wrench->setDesaturated(!isHeld);
}

void ProducerDisplay::showTimeLeft()
{
    if (const int seconds = _stateTimer ? secondsLeft(_producer.countdown) : 0; seconds > 0)
        _stateTimer->setSecondsRemaining(seconds, _producer.totalSeconds);
}

std::optional<int> ProducerDisplay::secondsOnSign() const
{
    if (_stateTimer)
        return std::max(secondsLeft(_producer.countdown), 1);
    const bool hasBubble =
        getLayoutItem("readyBubble")->visible() || getLayoutItem("needsActionSpeechBubble")->visible();
    return hasBubble ? std::optional(0) : std::nullopt;
}

void ProducerDisplay::setTimerHidden(bool isHidden)
{
    for (const char* timer : {"productTimer", "resupplyTimer"})
        getLayoutItem(timer)->setAlpha(isHidden ? 0 : 1);
}

void ProducerDisplay::onUpdateAfterChildren(double millis)
{
    showTimeLeft();
    SpriteBase::onUpdateAfterChildren(millis);
}

// Collecting

void ProducerDisplay::collect()
{
    const Producer producer = _producer; // Granting makes the tile show a new one.
    if (producer.state != ready || isOpeningCrate())
        return;
    ignoreDoubleTap(*this); // It would open what has given its goods.
    if (!hasRoomFor(*producer.output))
        offerMoreRoom(producer.output->type());
    else if (producer.output->type() == "mysteryBox")
        openMysteryBox(producer);
    else
        collectOutput(producer);
}

Point ProducerDisplay::rewardOrigin() const
{
    return getLayoutItem("readyBubble.body.rewardIcon")->getBounds(stage()).center();
}

void ProducerDisplay::collectOutput(const Producer& producer)
{
    playSparkle(*requireLayoutItem<SpriteBase>("sparkleContainer"), {.animation = "SmallSparkle", .place = {}});
    RewardFlight flight = flightOf(*producer.output, rewardOrigin());
    const int pieces = producer.output->isAnyOfType({"stash", "storage"}) ? std::exchange(flight.amount, 1) : 1;
    for (int piece = 0; piece < pieces; ++piece) {
        flight.delaySeconds = piece * secondsBetweenPieces;
        flyReward(flight);
    }
    producer.collect();
}

void ProducerDisplay::openMysteryBox(const Producer& producer)
{
    const Ref<AwardData> prize = producer.drawPrize();
    if (!prize)
        return;

    const RewardRoute route = routeReward(*prize, RewardRoad::boxOpening);
    RewardFlight flight = flightOf(*prize, rewardOrigin());
    flight.sendToGiftBox = route.toGiftBox;
    if (route.overflows)
        DialogUtil::instance()->showGiftBoxOverflowDialog(prize->type());
    _prize = showReward(std::move(flight));
    if (const Ref<SpriteBase> picture = _prize->sprite())
        picture->setVisible(false);

    _crate = make<MysteryBoxSprite>(producer.output->item, MysteryBoxSprite::ANIM_ICON_SIMPLE);
    requireLayoutItem<SpriteBase>("crateContainer")->addChild(_crate);
    _crate->setupReward(makeAwardIcon(*prize, _rewardIconSize));

    producer.grantPrize(prize, route.toGiftBox);

    const auto onOpened = [this] {
        releasePrize();
        std::exchange(_crate, nullptr)->removeFromParent(Then::dispose);
        show(_producer);
    };
    _crate->view()->playOnce(
        prize->isJackpot ? MysteryBoxSprite::ANIM_SLACKER_JACKPOT : MysteryBoxSprite::ANIM_SLACKER, {this, onOpened});
}

void ProducerDisplay::releasePrize()
{
    if (const Ref<WaitingReward> prize = std::exchange(_prize, nullptr)) {
        if (const Ref<SpriteBase> picture = prize->sprite())
            picture->setVisible(true);
        prize->fly();
    }
}

} // namespace zezuvuro
