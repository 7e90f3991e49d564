#include "zezuvuro/ui/screen/growOpScreen/tending/BouncingReward.h"

#include "stage/Tween.h"

namespace zezuvuro {

namespace {

constexpr double FALL_SECONDS = 0.5;
constexpr double BOUNCE_WIDTH = 60;
constexpr double BOUNCE_HEIGHT = 90;

} // namespace

void BouncingReward::launch(RewardFlight flight, Point landing, Direction direction)
{
    const Ref<WaitingReward> reward = showReward(std::move(flight));
    if (!reward->sprite())
        return reward->fly();
    const auto bouncing = make<BouncingReward>();
    reward->sprite()->parent()->addChild(bouncing);
    bouncing->bounce(reward, landing, direction);
}

Ref<Tween> BouncingReward::addTween(
    const Ref<SpriteBase>& sprite, double delay, double seconds, std::string_view easing)
{
    const auto tween = make<Tween>(sprite, seconds, easing);
    tween->setDelay(delay);
    addAnimatable(tween);
    return tween;
}

void BouncingReward::bounce(const Ref<WaitingReward>& reward, Point landing, Direction direction)
{
    const Ref<SpriteBase> sprite = own(reward)->sprite();
    const double scale = sprite->scaleX();
    const auto slide = [&](double delay, double seconds, double x) {
        addTween(sprite, delay, seconds, "linear")->animate<&DisplayObject::x, &DisplayObject::setX>(x);
    };
    const auto lift = [&](double delay, double seconds, std::string_view easing, double y) {
        addTween(sprite, delay, seconds, easing)->animate<&DisplayObject::y, &DisplayObject::setY>(y);
    };
    const auto squash = [&](double delay, double seconds, double wide, double tall) {
        const Ref<Tween> tween = addTween(sprite, delay, seconds, "linear");
        tween->animate<&DisplayObject::scaleX, &DisplayObject::setScaleX>(scale * wide);
        tween->animate<&DisplayObject::scaleY, &DisplayObject::setScaleY>(scale * tall);
        return tween;
    };
    slide(0, 0.4, landing.x + BOUNCE_WIDTH * static_cast<int>(direction));
    lift(0, FALL_SECONDS, "easeIn", landing.y);
    squash(FALL_SECONDS - 0.03, 0.03, 1.22, 0.85);

    slide(FALL_SECONDS, 0.33, landing.x);
    lift(FALL_SECONDS, 0.2, "easeOut", landing.y - BOUNCE_HEIGHT);
    squash(FALL_SECONDS, 0.2, 1, 1);
    lift(FALL_SECONDS + 0.2, 0.13, "easeIn", landing.y);
    squash(FALL_SECONDS + 0.33, 0.1, 1.05, 0.95);
    squash(FALL_SECONDS + 0.43, 0.1, 1, 1)->setOnComplete({this, [this] { removeFromParent(Then::dispose); }});
}

} // namespace zezuvuro
