#include "zezuvuro/ui/widget/tooltips/ZeTooltipManager.h"

#include "corvex/core/LayoutManager.h"
#include "stage/Stage.h"
#include "stage/Touch.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

void ZeTooltipManager::showTooltip(
    const Ref<SpriteBase>& target, const TooltipDataSource& dataSource, const TouchEvent& tap)
{
    const Ref<ScreenBase> screen = ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_EFFECTS);
    if (!screen)
        return;
    _lastShowMillis = tap.millis();
    if (!_bubble || _bubble->isDisposed()) {
        _bubble = as<TooltipBubble>(LayoutManager::instance()->createLayout("tooltipBubble"));
        target->stage()->listen(TouchEvent::touched, method<&ZeTooltipManager::onStageTouched>(this));
        globalEvents()->listen(Events::BACK_PRESSED, method<&ZeTooltipManager::hideBubble>(this));
    } else if (_bubble->visible() && _lastTarget.lock() == target) {
        return _bubble->extendDuration();
    }
    screen->addChild(_bubble);
    _lastTarget = target;
    _bubble->show(*target);
    _bubble->setDataSource(dataSource);
}

void ZeTooltipManager::onStageTouched(Event& event)
{
    const auto& touches = static_cast<TouchEvent&>(event);
    const auto hasEnded = [](const Ref<Touch>& touch) { return touch->phase() == TouchPhase::ended; };
    if (touches.millis() != _lastShowMillis && std::ranges::any_of(touches.touches(), hasEnded))
        hideBubble();
}

void ZeTooltipManager::hideBubble()
{
    _bubble->hide();
}

void ZeTooltipManager::onDispose()
{
    if (_bubble)
        std::exchange(_bubble, nullptr)->removeFromParent(Then::dispose);
    Object::onDispose();
}

} // namespace zezuvuro
