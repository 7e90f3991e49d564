#include "zezuvuro/ui/widget/tooltips/TooltipBubble.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "stage/Stage.h"
#include "stage/Tween.h"

namespace zezuvuro {

void TooltipBubble::setupFromLayout(const Value& itemDescriptor)
{
    _topThreshold = LayoutUtil::getIntValue(itemDescriptor, "topThreshold");
    _sideThreshold = LayoutUtil::getIntValue(itemDescriptor, "sideThreshold");
    _sideOffset = LayoutUtil::getIntValue(itemDescriptor, "sideOffset");
    _tailTip.x = LayoutUtil::getIntValue(itemDescriptor, "tailPivotX");
    _tailTip.y = LayoutUtil::getIntValue(itemDescriptor, "tailPivotY");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void TooltipBubble::init()
{
    SpriteBase::init();
    _tailTop = requireLayoutItem<SpriteBase>("tailTop");
    _tailBottom = requireLayoutItem<SpriteBase>("tailBottom");
    setTouchable(false);
}

void TooltipBubble::onDispose()
{
    stopTweens();
    _onHide = nullptr;
    SpriteBase::onDispose();
}

void TooltipBubble::setDataSource(const TooltipDataSource& source)
{
    requireLayoutItem<TextField>("background.tooltipTitle")->setText(source.translatedTitle());
    requireLayoutItem<TextField>("background.tooltipBody")->setText(source.translatedBody());
}

void TooltipBubble::show(const DisplayObject& target, Callback<> onHide)
{
    stopTweens();
    _onHide = std::move(onHide);
    pointAt(target.getBounds(target.stage()));
    setScale(0);
    setVisible(true);

    const auto growing = make<Tween>(this, SCALE_SECONDS, "easeOutBack");
    growing->scaleTo(1);
    addAnimatable(_tweens.emplace_back(growing));
    planShrinking();
}

void TooltipBubble::pointAt(const Rectangle& target)
{
    const bool hangsBelow = target.y < _topThreshold;
    const Point anchor{target.center().x, hangsBelow ? target.bottom() : target.y};
    const double rightThreshold = ScreenManager::instance()->bounds().width - _sideThreshold;
    const int shift = anchor.x < _sideThreshold ? _sideOffset : anchor.x > rightThreshold ? -_sideOffset : 0;

    const Ref<SpriteBase>& tail = hangsBelow ? _tailTop : _tailBottom;
    _tailTop->setVisible(hangsBelow);
    _tailBottom->setVisible(!hangsBelow);
    tail->setPivotX(shift);
    setPosition(anchor);
    setPivotX(tail->x() - shift + _tailTip.x);
    setPivotY(hangsBelow ? 0 : tail->y() + _tailTip.y);
}

void TooltipBubble::extendDuration()
{
    stopTweens();
    setScale(1);
    planShrinking();
}

void TooltipBubble::planShrinking()
{
    const auto shrinking = make<Tween>(this, SCALE_SECONDS, "easeInBack");
    shrinking->setDelay(SHOWN_SECONDS);
    shrinking->scaleTo(0);
    shrinking->setOnComplete(method<&TooltipBubble::hide>(this));
    addAnimatable(_tweens.emplace_back(shrinking));
}

void TooltipBubble::hide()
{
    stopTweens();
    setVisible(false);
    _onHide.callOnce();
}

void TooltipBubble::stopTweens()
{
    for (const Ref<Animatable>& tween : std::exchange(_tweens, {}))
        removeAnimatable(tween);
}

} // namespace zezuvuro
