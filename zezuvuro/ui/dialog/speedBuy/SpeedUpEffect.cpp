#include "zezuvuro/ui/dialog/speedBuy/SpeedUpEffect.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Filter.h"
#include "stage/Tween.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

namespace {

constexpr double pauseSeconds = 1.25;
constexpr double maxGlow = 25;

} // namespace

void SpeedUpEffect::setupFromLayout(const Value& itemDescriptor)
{
    _sparkleScale = LayoutUtil::getNumberValue(itemDescriptor, "sparkleScale", _sparkleScale);
    _clockScale = LayoutUtil::getNumberValue(itemDescriptor, "timerTextScaleFactor", _clockScale);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void SpeedUpEffect::play(const Ref<DisplayObject>& clock)
{
    _clock = clock;
    _holdsClock = true;
    if (!_sparkles) {
        _sparkles = make<PuppetView>("sharedEffects", "ButtonSparkles", PuppetView::Parts::asNeeded);
        _sparkles->setScale(_sparkleScale);
        _sparkles->setVisible(false);
        addChild(_sparkles);
    }
    if (_pause)
        removeAnimatable(_pause);
    _pause = own(delayCall(pauseSeconds, method<&SpeedUpEffect::sparkle>(this)));
}

void SpeedUpEffect::sparkle()
{
    if (!_sparkles->isReady()) {
        _holdsClock = false;
        return;
    }
    _isPlaying = true;
    const Rectangle clock = _clock->getBounds(this);
    _sparkles->setY(clock.y + clock.height / 2);
    _sparkles->setVisible(true);
    _sparkles->playOnce("ButtonSparkles", method<&SpeedUpEffect::onSparklesEnded>(this));
    pulse();
}

void SpeedUpEffect::pulse()
{
    const auto swellAndShrink = [this](const Ref<Object>& target, auto&& moveTo, double peak, double rest) {
        const auto swell = make<Tween>(target, 0.5, "easeInOut");
        const auto shrink = make<Tween>(target, 0.3, "easeInOut");
        moveTo(*swell, peak);
        moveTo(*shrink, rest);
        swell->setNextTween(shrink);
        addAnimatable(swell);
        return swell;
    };
    const auto glow = make<GlowFilter>(white, 0);
    _clock->setFilter(glow);
    swellAndShrink(_clock, [](Tween& tween, double scale) { tween.scaleTo(scale); }, _clockScale, 1);
    const Ref<Tween> brighten = swellAndShrink(
        glow, [](Tween& tween, double alpha) { tween.animate<&GlowFilter::alpha, &GlowFilter::setAlpha>(alpha); },
        maxGlow, 0);
    brighten->setOnComplete({this, [this] { _holdsClock = false; }});
    brighten->nextTween()->setOnComplete(method<&SpeedUpEffect::onPulseEnded>(this));
}

void SpeedUpEffect::onPulseEnded()
{
    _clock->setFilter(nullptr);
}

void SpeedUpEffect::onSparklesEnded()
{
    _isPlaying = false;
    _sparkles->setVisible(false);
}

} // namespace zezuvuro
