#include "zezuvuro/ui/action/TapFilterOverlay.h"

#include "corvex/core/ScreenManager.h"
#include "stage/Stage.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"

namespace zezuvuro {

namespace {

/// A fatal error or a lost connection.
bool isSystemDialogShowing()
{
    return DialogUtil::instance()->isFatalDialogShowing()
        || ScreenManager::instance()->getCurrentScreen(ScreenManager::SCREEN_LAYER_SYSTEM)
        || ScreenManager::instance()->getCurrentScreen(ScreenManager::SCREEN_LAYER_BLOCKER);
}

} // namespace

TapFilterOverlay::TapFilterOverlay(const std::vector<Ref<DisplayObject>>& items, Mode mode)
    : Quad(1, 1), _items(items.begin(), items.end()), _mode(mode)
{
    if (std::ranges::count(items, nullptr) > 0)
        throw ArgumentError("A tap filter was given an item that does not exist.");
}

void TapFilterOverlay::onConstruct()
{
    setAlpha(0); // It takes touches all the same, and nothing is drawn.
    fitToStage();
    globalEvents()->listen("resize", method<&TapFilterOverlay::fitToStage>(this));
    if (_mode == Mode::taps)
        listen(TouchEvent::touched, method<&TapFilterOverlay::onTouch>(this));
}

void TapFilterOverlay::fitToStage()
{
    const Rectangle stage = ScreenManager::instance()->bounds();
    setUnscaledSize(stage.width, stage.height);
}

Ref<DisplayObject> TapFilterOverlay::hitTest(Point local)
{
    if (isSystemDialogShowing() || TutorialManager::instance()->areTutorialsPaused() || hasLostItems()
        || !Quad::hitTest(local))
        return nullptr;
    if (const Ref<Stage> top = stage(); top && _mode == Mode::drags)
        for (Ref<DisplayObject> hit = top->hitTestWithout(*this, localToGlobal(local)); hit; hit = hit->parent())
            if (isAccepted(hit))
                return hit;
    return this;
}

bool TapFilterOverlay::hasLostItems() const
{
    return !_items.empty()
        && std::ranges::none_of(_items, [](const WeakRef<DisplayObject>& item) { return item && item->stage(); });
}

bool TapFilterOverlay::isAccepted(Ref<DisplayObject> object) const
{
    return std::ranges::any_of(_items, [&](const WeakRef<DisplayObject>& item) { return item.lock() == object; });
}

Ref<DisplayObject> TapFilterOverlay::receiverAt(Point stagePosition) const
{
    for (const WeakRef<DisplayObject>& watched : _items)
        if (const Ref<DisplayObject> item = watched.lock(); item && item->stage())
            if (const Ref<DisplayObject> hit = item->hitTest(item->globalToLocal(stagePosition)))
                return doNotBubble ? item : hit;
    return nullptr;
}

void TapFilterOverlay::onTouch(Event& event)
{
    event.stopPropagation();
    const Ref<Stage> top = stage();
    for (const Ref<Touch>& touch : static_cast<TouchEvent&>(event).touches(*this)) {
        if (!top || touch->phase() == TouchPhase::hover)
            continue;
        if (touch->phase() == TouchPhase::began)
            _receivers[touch->id()] = receiverAt(touch->stagePosition());
        if (const Ref<DisplayObject> receiver = _receivers[touch->id()].lock())
            top->passTouch(*touch, *receiver, doNotBubble ? Event::Reach::target : Event::Reach::ancestors);
        if (touch->phase() == TouchPhase::ended)
            _receivers.erase(touch->id());
    }
}

} // namespace zezuvuro
