#include "zezuvuro/ui/widget/timers/WaitingOverlay.h"

#include "corvex/core/ScreenManager.h"
#include "stage/Animatable.h"
#include "stage/Stage.h"

#include <cmath>
#include <numbers>

namespace zezuvuro {

void WaitingOverlay::init()
{
    SpriteBase::init();
    _bg = requireLayoutItem<DisplayObject>("bg");
    _waitingAnimation = requireLayoutItem<DisplayObject>("waiting");
    setTouchable(true);
    setVisible(false);
}

void WaitingOverlay::onDispose()
{
    _delay = nullptr;
    SpriteBase::onDispose();
}

void WaitingOverlay::setShown(bool isShown, double delaySeconds)
{
    if (_delay)
        removeAnimatable(std::exchange(_delay, nullptr));
    if (isShown == visible())
        return;
    if (delaySeconds > 0) {
        _delay = delayCall(delaySeconds, {this, [this, isShown] { setShown(isShown, 0); }});
        return;
    }
    _rotationTime = 0;
    setVisible(isShown);
    coverStage();
}

void WaitingOverlay::onUpdateBeforeChildren(double millis)
{
    SpriteBase::onUpdateBeforeChildren(millis);
    if (!visible())
        return;
    coverStage(); // The screen around it may be sliding or growing.
    _rotationTime += millis / 1000;
    if (_rotationTime < ROTATION_TIME_STEP)
        return;
    _waitingAnimation->setRotation(_waitingAnimation->rotation() + std::numbers::pi / 9);
    _rotationTime = std::fmod(_rotationTime, ROTATION_TIME_STEP);
}

void WaitingOverlay::coverStage()
{
    const auto fromStage = stage() ? getTransformationMatrix(stage()).inverse() : std::nullopt;
    if (!fromStage)
        return;
    const Rectangle area = fromStage->transform(ScreenManager::instance()->bounds());
    _bg->setX(area.x);
    _bg->setY(area.y);
    _bg->setWidth(area.width);
    _bg->setHeight(area.height);
    _waitingAnimation->setX(area.center().x);
    _waitingAnimation->setY(area.center().y);
}

Rectangle WaitingOverlay::getBounds(const Space& space) const
{
    return getTransformationMatrix(space).transform(Rectangle{});
}

} // namespace zezuvuro
