#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"

#include "corvex/core/GameLoop.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

namespace {

constexpr double secondsPerPuff = 3.6;
constexpr double secondsPerCloudCrossing = 300;

} // namespace

double leanInWind(Point place)
{
    constexpr double gustLength = 700, swayLength = 130; // In points; a wave is about six times as long.
    const double seconds = GameLoop::instance()->currentTime().millis / 1000;
    const double way = place.x + 0.6 * place.y;
    const double gust = 0.5 + 0.5 * std::sin(0.4 * seconds - way / gustLength);
    return -0.025 * gust * gust + (0.008 + 0.02 * gust) * std::sin(1.9 * seconds - way / swayLength);
}

void WindblownPlant::init()
{
    SpriteBase::init();
    for (int i = 0; i < numChildren(); ++i)
        if (const auto picture = as<SpriteBase>(getChildAt(i)))
            picture->setSnapToPixels(false);
}

void WindblownPlant::onUpdateBeforeChildren(double millis)
{
    SpriteBase::onUpdateBeforeChildren(millis);
    if (parent() && parent()->hasVisibleArea())
        setSkewX(leanInWind(Point{parent()->x(), parent()->y()} + position()));
}

void GrazingHead::setupFromLayout(const Value& itemDescriptor)
{
    _reach = LayoutUtil::getPointValue(itemDescriptor, "reach");
    _turn = LayoutUtil::getNumberValue(itemDescriptor, "turn");
    SpriteBase::setupFromLayout(itemDescriptor);
    _place = position();
    _seconds = 3 * _place.x; // No two cows in step.
}

void GrazingHead::onUpdateBeforeChildren(double millis)
{
    constexpr double secondsPerMeal = 11;
    SpriteBase::onUpdateBeforeChildren(millis);
    _seconds += millis / 1000;
    // Most of the time the wave is cut off: the head is up, or down in the grass.
    const double wave = 0.5 - 1.6 * std::cos(2 * std::numbers::pi * _seconds / secondsPerMeal);
    const double part = std::clamp(wave, 0.0, 1.0);
    const double way = part * part * (3 - 2 * part);
    const double chewing = 0.04 * way * std::sin(7 * _seconds);
    setPosition(_place + _reach * (way + chewing));
    setRotation(_turn * (way + chewing) * std::numbers::pi / 180);
}

void AmbientSprite::init()
{
    SpriteBase::init();
    setTouchable(false);
    for (int i = 0; i < numChildren(); ++i) {
        if (const auto picture = as<SpriteBase>(getChildAt(i)))
            picture->setSnapToPixels(false);
        getChildAt(i)->alignPivot();
        pose(*getChildAt(i), i, 0);
    }
}

void AmbientSprite::onUpdateBeforeChildren(double millis)
{
    SpriteBase::onUpdateBeforeChildren(millis);
    _seconds += millis / 1000;
    for (int i = 0; i < numChildren(); ++i)
        pose(*getChildAt(i), i, _seconds);
}

void ChimneySmoke::setPaused(bool isPaused)
{
    AmbientSprite::setPaused(isPaused);
    setVisible(!isPaused);
}

void ChimneySmoke::pose(DisplayObject& puff, int index, double seconds)
{
    const double age = std::fmod(seconds / secondsPerPuff + double(index) / numChildren(), 1);
    puff.setX(30 * age * age + 4 * std::sin(7 * age));
    puff.setY(-135 * age);
    puff.setScale(0.38 + 0.36 * age);
    puff.setAlpha(std::min({0.9, 8 * age, 1.8 * (1 - age)}));
}

void Butterflies::pose(DisplayObject& butterfly, int index, double seconds)
{
    const double time = seconds + 17 * index + (parent() ? parent()->x() : 0); // No two flower beds in step.
    butterfly.setX(45 * std::sin(0.37 * time) + 14 * std::sin(1.3 * time));
    butterfly.setY(22 * std::sin(0.29 * time) + 7 * std::sin(2.9 * time));
    butterfly.setScaleX(0.12 + 0.33 * std::abs(std::sin(11 * time)));
    butterfly.setScaleY(0.45);
}

void Windwheel::pose(DisplayObject& wheel, int /*index*/, double seconds)
{
    wheel.setRotation(seconds * 0.5);
}

void CloudShadows::setupFromLayout(const Value& itemDescriptor)
{
    _area = LayoutUtil::getRectValue(itemDescriptor, "area").value_or(Rectangle());
    AmbientSprite::setupFromLayout(itemDescriptor);
}

void CloudShadows::pose(DisplayObject& cloud, int index, double seconds)
{
    constexpr double goldenStep = 0.618; // Spreads any number of clouds evenly.
    cloud.setX(_area.x + _area.width * std::fmod(seconds / secondsPerCloudCrossing + goldenStep * index, 1));
    cloud.setY(_area.y + _area.height * (index + 0.5) / numChildren());
    cloud.setScale(2.2 + 0.4 * (index % 3));
}

void playSparkle(Container& parent, const Sparkle& sparkle)
{
    const auto view = make<PuppetView>(sparkle.file, sparkle.animation, PuppetView::Parts::asNeeded);
    view->setPosition(sparkle.place);
    view->setScale(sparkle.scale);
    view->setTouchable(false);
    parent.addChildAt(view, sparkle.isBehind ? 0 : parent.numChildren());
    view->playOnce(sparkle.animation, {view, [effect = view.get()] { effect->removeFromParent(Then::dispose); }});
}

} // namespace zezuvuro
