#include "zezuvuro/ui/widget/timers/PieTimer.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Tween.h"

#include <cmath>
#include <numbers>

namespace zezuvuro {

void PieTimer::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    requiredProps.insert(requiredProps.end(), {"slice6DegreeAsset", "slice90DegreeAsset"});
}

void PieTimer::setupFromLayout(const Value& itemDescriptor)
{
    _slice6DegreeAsset = LayoutUtil::getStringValue(itemDescriptor, "slice6DegreeAsset");
    _slice90DegreeAsset = LayoutUtil::getStringValue(itemDescriptor, "slice90DegreeAsset");
    _sliceColor = LayoutUtil::getColorValue(itemDescriptor, "sliceColor", white);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void PieTimer::init()
{
    SpriteBase::init();
    _timerFill = requireLayoutItem<SpriteBase>("timerFill");
    _scaleTarget = scaleX();
}

void PieTimer::onDispose()
{
    stopTween();
    SpriteBase::onDispose();
}

void PieTimer::setProgress(double progress)
{
    const int degrees = std::isnan(progress) ? 0 : toInt32(360 * std::clamp(progress, 0.0, 1.0));
    if (std::exchange(_shownDegrees, degrees) == degrees)
        return;
    _timerFill->removeChildren(0, -1, Then::dispose);
    int drawn = 0;
    for (; degrees - drawn > 90; drawn += 90) {
        const Ref<SpriteBase> quarter = addSlice(_slice90DegreeAsset, drawn);
        quarter->setPivotY(quarter->pivotY() - 1); // It reaches under the next slice, so that no seam shows.
    }
    for (; degrees - drawn >= 6; drawn += 6)
        addSlice(_slice6DegreeAsset, drawn);
}

Ref<SpriteBase> PieTimer::addSlice(const std::string& asset, int degrees)
{
    const auto slice = make<SpriteBase>(asset);
    slice->setPivotYPercent(1);
    slice->setRotation(degrees * std::numbers::pi / 180);
    slice->setColor(_sliceColor);
    _timerFill->addChild(slice);
    return slice;
}

void PieTimer::show(bool animate)
{
    stopTween();
    setAlpha(1);
    if (animate)
        scaleTo(_scaleTarget, 0.5, "easeOutBack");
    else
        setScale(_scaleTarget);
}

void PieTimer::hide(bool animate)
{
    stopTween();
    if (animate)
        return scaleTo(0, 0.25, "easeIn", {this, [this] { setAlpha(0); }});
    setScale(0);
    setAlpha(0);
}

void PieTimer::scaleTo(double scale, double seconds, std::string_view easing, Callback<> onEnd)
{
    const auto tween = make<Tween>(this, seconds, easing);
    tween->scaleTo(scale);
    tween->setOnComplete(std::move(onEnd));
    addAnimatable(tween);
    _tween = tween;
}

void PieTimer::stopTween()
{
    if (_tween)
        removeAnimatable(std::exchange(_tween, nullptr));
}

} // namespace zezuvuro
