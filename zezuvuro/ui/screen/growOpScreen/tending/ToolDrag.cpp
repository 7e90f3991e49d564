#include "zezuvuro/ui/screen/growOpScreen/tending/ToolDrag.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Localization.h"
#include "stage/DragDrop.h"
#include "stage/Stage.h"
#include "stage/Touch.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/DraggableTendingToolIcon.h"

namespace zezuvuro {

namespace {

constexpr Color TOO_LITTLE_GUANO = 0xC40000;

} // namespace

ToolDrag::ToolDrag(const Ref<SpriteBase>& source, const Ref<PlotInfo>& plot, ToolId tool, Point home)
    : _source(source)
    , _plot(plot)
    , _home(home)
    , _icon(buildLayout<DraggableTendingToolIcon>("draggableTendingToolIcon"))
{
    _icon->setPosition(home);
    _icon->setup(tool);
}

void ToolDrag::start(const Ref<Touch>& touch)
{
    const Ref<SpriteBase> source = _source.lock();
    own(Hud::lockButtons());
    if (_icon->tool() == TOOL_HARVEST && !TutorialManager::instance()->hasActiveTutorials())
        own(SaveManager::instance()->blockSaving());
    source->addChild(_icon);
    update(_icon->tool(), 0);
    _touch = touch;
    _touchStart = touch->stagePosition();
    _dragDrop = source->stage()->dragDrop();
    _dragDrop->start(source, touch, Value::record({{"plotInfo", _plot}}), _icon);
}

bool ToolDrag::isTap() const
{
    constexpr double TAP_RADIUS = 20;
    return _touch->phase() == TouchPhase::ended && !_touch->isCancelled()
        && _touchStart.distanceTo(_touch->stagePosition()) < TAP_RADIUS;
}

void ToolDrag::cancel()
{
    if (const Ref<DragDrop> dragDrop = std::exchange(_dragDrop, nullptr).lock())
        dragDrop->cancel();
}

void ToolDrag::update(ToolId tool, double seconds)
{
    if (tool != _icon->tool())
        _icon->setup(tool);
    if (tool == TOOL_GUANO) {
        const int amount = _plot->getGuanoRequiredToFinish();
        _icon->showSpeechBubble(Localization::parse("TENDING_TOOL_GUANO_AMOUNT", {{"amount", amount}}),
            amount > CoreEngine::playerInfo()->guano() ? TOO_LITTLE_GUANO : LayoutUtil::readColor("ink"));
    }
    _icon->advance(seconds);
}

void ToolDrag::flyBack(bool isDropped)
{
    _dragDrop = nullptr; // It may run another drag by now.
    const Ref<DraggableTendingToolIcon> icon = std::exchange(_icon, nullptr);
    icon->setup(icon->tool());
    icon->flyHome(_home, isDropped);
    dispose();
}

void ToolDrag::onDispose()
{
    cancel();
    if (const Ref<DraggableTendingToolIcon> icon = std::exchange(_icon, nullptr))
        icon->removeFromParent(Then::dispose);
    Object::onDispose();
}

} // namespace zezuvuro
