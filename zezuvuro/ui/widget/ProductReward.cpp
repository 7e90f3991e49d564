#include "zezuvuro/ui/widget/ProductReward.h"

#include "corvex/core/GameLoop.h"
#include "corvex/ui/widget/TextField.h"
#include "stage/DelayedCall.h"
#include "stage/Tween.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/IProductRewardCollector.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/flow/ignoreDoubleTap.h"
#include "zezuvuro/ui/flow/offerMoreRoom.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

namespace {

constexpr double secondsBeforeFlight = 0.75;
constexpr double secondsBetweenPieces = 0.1;
constexpr Point squashed{1.14, 0.82}, stretched{0.92, 1.12}, atRest{1, 1};
constexpr double rewardRise = 70;
constexpr double glowScale = 2.5;
constexpr double bobHeight = 8;
/// Where the shared effects have their middle.
constexpr Point sparkleCenter{80, 200};

} // namespace

void ProductReward::init()
{
    _icon = requireLayoutItem<AwardIcon>("icon");
    _quantityText = requireLayoutItem<TextField>("quantityText");
    _glow = requireLayoutItem<SpriteBase>("glow");
    ButtonBase::init();
    listen(triggered, method<&ProductReward::collect>(this));
}

void ProductReward::onDispose()
{
    // Tiles pay experience on the event, so it must not get lost.
    flyRest();
    while (!_unreportedCollectors.empty())
        onCollectComplete();
    ButtonBase::onDispose();
}

void ProductReward::setupCollect(const Ref<Object>& collector, EventListener onCollectComplete)
{
    if (!dynamic_cast<IProductRewardCollector*>(collector.get()))
        throw Error("A ProductReward needs an IProductRewardCollector.");
    _collector = collector;
    unlistenAll(COLLECT_COMPLETE);
    listen(COLLECT_COMPLETE, std::move(onCollectComplete));
}

void ProductReward::setVisible(bool isVisible)
{
    if (!isVisible)
        stopMotion();
    ButtonBase::setVisible(isVisible);
}

void ProductReward::setup(const Ref<AwardData>& award)
{
    const bool isNew = _motion.empty();
    flyRest();
    _award = award;
    if (award->quantity() > 0) {
        setVisible(true);
        setTouchable(true);
    }
    _icon->show(*award);
    showQuantity(award->quantity());
    startMotion();
    if (isNew) {
        setScale(0.3);
        _throwing.play(this, {{0.3, "easeOutBack", {.scale = 1}}});
    }
}

// The look

/// What the bubble still holds.
void ProductReward::showQuantity(int quantity)
{
    _icon->setVisible(quantity > 0);
    _quantityText->setVisible(quantity > 0);
    _quantityText->setText(concat({"*", quantity}));
}

void ProductReward::startMotion()
{
    stopMotion();
    setScale(1);
    _glow->setScale(glowScale);
    const auto pulse = make<Tween>(_glow, 1);
    pulse->scaleTo(0.75 * glowScale);
    const auto bob = make<Tween>(this, 0.6, "easeInOut");
    bob->animate<&DisplayObject::pivotY, &DisplayObject::setPivotY>(bobHeight);
    for (const Ref<Tween>& tween : {pulse, bob}) {
        tween->setRepeat(Tween::Repeat::backAndForth);
        addAnimatable(tween);
        _motion.push_back(own(tween));
    }
}

void ProductReward::stopMotion()
{
    for (const Ref<Animatable>& tween : std::exchange(_motion, {}))
        tween->dispose();
    _throwing.stop();
    _rising.stop();
    setPivotY(0);
}

/// Lasts until the first piece flies.
void ProductReward::windUp()
{
    _throwing.play(this,
        {{0.07, "easeOut", {.stretch = squashed}}, {0.12, "easeOut", {.stretch = stretched}},
            {0.16, "easeInOut", {.stretch = atRest}}, {0.28, "easeInOut", {.stretch = squashed}},
            {0.12, "easeOut", {.stretch = stretched}}});
}

/// A reward that is shown as a whole leaves the bubble at once, so that its amount can be read before it flies.
void ProductReward::letRise(const Ref<SpriteBase>& reward)
{
    showQuantity(0);
    _throwing.play(this,
        {{0.07, "easeOut", {.stretch = squashed}}, {0.12, "easeOut", {.stretch = stretched}},
            {0.16, "easeInOut", {.stretch = atRest}}, Motion::wait(0.2), {0.2, "easeInBack", {.scale = 0}}});
    if (reward)
        _rising.play(
            reward, {{secondsBeforeFlight, "easeOut", {.position = Point{reward->x(), reward->y() - rewardRise}}}});
}

void ProductReward::setDownState()
{
    ButtonBase::setDownState();
    _throwing.play(this, {{0.07, "easeOut", {.stretch = squashed}}});
}

void ProductReward::setUpState()
{
    ButtonBase::setUpState();
    if (!isCollecting())
        _throwing.play(this, {{0.2, "easeOutBack", {.stretch = atRest}}});
}

void ProductReward::showSparkle()
{
    const auto sparkle = make<PuppetView>("sharedEffects", "SmallSparkle", PuppetView::Parts::asNeeded);
    const Point center = _icon->getBounds(this).center();
    sparkle->setPosition({center.x - sparkleCenter.x, center.y - sparkleCenter.y});
    addChild(sparkle);
    sparkle->playOnce("SmallSparkle", {sparkle, [view = sparkle.get()] { view->removeFromParent(Then::dispose); }});
}

// Collecting

void ProductReward::collect()
{
    if (!_award || !_collector || _award->quantity() <= 0 || isCollecting())
        return;
    if (!_award->type()->owned)
        return;
    const bool areGoods = _award->isAnyOfType({"stash", "storage"});
    if (!hasRoomFor(*_award))
        return offerMoreRoom(_award->type());

    ignoreDoubleTap(*this); // It would open what has given its goods.
    // The collector may have the tile set this bubble up anew, or dispose it: so the collection is booked first.
    const Ref<ProductReward> self = this;
    const Ref<AwardData> award = _award;
    const Ref<Object> collector = _collector;
    aim();
    Ref<WaitingReward> waiting;
    if (!areGoods) { // Shown before it is granted, so that its counter waits for the landing.
        RewardFlight flight = flightOf(*award, _start);
        flight.onLanded = method<&ProductReward::onCollectComplete>(this);
        waiting = showReward(std::move(flight));
    }
    _unreportedCollectors.push_back(collector);
    const Ref<AwardData> collected =
        dynamic_cast<IProductRewardCollector&>(*collector).collect(static_cast<std::uint32_t>(award->quantity()));
    award->setQuantity(award->quantity() - collected->quantity());

    _collected = collected;
    _waitingReward = waiting;
    _piecesLeft = areGoods ? collected->quantity() : 0;
    if (isDisposed() || _award != award)
        return flyRest();
    setTouchable(false);
    stopMotion();
    if (waiting)
        letRise(waiting->sprite());
    else
        windUp();
    showSparkle();
    scheduleStep(secondsBeforeFlight);
}

/// Rewards leave from the icon, wherever the bubble has it now.
void ProductReward::aim()
{
    if (stage())
        _start = _icon->localToGlobal({_icon->size() / 2, _icon->size() / 2});
}

void ProductReward::scheduleStep(double seconds)
{
    // On the game loop, so that the collection also ends while the map is not shown.
    _nextStep = make<DelayedCall>(method<&ProductReward::step>(this), seconds);
    GameLoop::instance()->addAnimatable(_nextStep);
}

void ProductReward::step()
{
    _nextStep = nullptr;
    aim();
    if (_piecesLeft > 1) {
        flyPiece();
        showQuantity(_award->quantity() + _piecesLeft);
        _throwing.play(this, {{0.05, "easeOut", {.stretch = squashed}}, {0.05, "easeOut", {.stretch = stretched}}});
        return scheduleStep(secondsBetweenPieces);
    }
    showQuantity(_award->quantity());
    if (_award->quantity() > 0) {
        setTouchable(true);
        startMotion();
    } else {
        stopMotion();
        _throwing.play(this, {{0.12, "easeIn", {.scale = 0}}}, {this, [this] { setVisible(false); }});
    }
    flyRest();
}

void ProductReward::flyPiece()
{
    RewardFlight flight = flightOf(*_collected, _start);
    flight.amount = 1;
    --_piecesLeft;
    flyReward(std::move(flight));
}

void ProductReward::flyRest()
{
    if (_nextStep)
        std::exchange(_nextStep, nullptr)->dispose();
    const Ref<AwardData> collected = std::exchange(_collected, nullptr);
    if (!collected)
        return;
    if (_waitingReward)
        return std::exchange(_waitingReward, nullptr)->fly();
    RewardFlight flight = flightOf(*collected, _start);
    flight.amount = std::exchange(_piecesLeft, 0);
    flight.onLanded = method<&ProductReward::onCollectComplete>(this);
    if (flight.amount > 0)
        flyReward(std::move(flight));
    else
        onCollectComplete();
}

void ProductReward::onCollectComplete()
{
    if (_unreportedCollectors.empty()) // Reported when the bubble was disposed.
        return;
    const Ref<Object> collector = _unreportedCollectors.front();
    _unreportedCollectors.pop_front();
    dispatch(COLLECT_COMPLETE, Value::record({{"collector", collector}}));
}

} // namespace zezuvuro
