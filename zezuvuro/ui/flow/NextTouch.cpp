#include "zezuvuro/ui/flow/NextTouch.h"

#include "corvex/core/GameLoop.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "stage/Stage.h"
#include "stage/Touch.h"

namespace zezuvuro {

using namespace corvex;

namespace {

class StageListener : public Object {
public:
    StageListener(WeakCallback<> onTouch, NextTouch::Options options) : _onTouch(std::move(onTouch)), _options(options)
    {
    }

    void start()
    {
        const Ref<Stage> stage = ScreenManager::instance()->getLayer(ScreenManager::SCREEN_LAYER_GAME)->stage();
        stage->listen(TouchEvent::touched, method<&StageListener::onTouch>(this));
    }

private:
    void onTouch(Event& event)
    {
        if (!std::ranges::any_of(static_cast<TouchEvent&>(event).touches(), [this](auto& t) { return counts(*t); }))
            return;
        if (_options.isExclusive && !_onTouch.isGone())
            event.stopImmediatePropagation();
        dispose();
        _onTouch();
    }

    bool counts(const Touch& touch)
    {
        if (touch.phase() == TouchPhase::began) {
            _touchId = touch.id();
            return _options.moment == NextTouch::Options::began;
        }
        return touch.phase() == TouchPhase::ended && !touch.isCancelled() && _touchId == touch.id();
    }

    WeakCallback<> _onTouch;
    NextTouch::Options _options;
    std::optional<int> _touchId; // Of the last touch that began during the wait.
};

} // namespace

void NextTouch::wait(WeakCallback<> onTouch, Options options)
{
    cancel();
    const auto listener = make<StageListener>(std::move(onTouch), options);
    _listener = listener;
    // The current touch may still be on its way up to the stage.
    GameLoop::instance()->queueForNextRunLoop(method<&StageListener::start>(listener));
}

void NextTouch::cancel()
{
    if (const Ref<Object> listener = std::exchange(_listener, nullptr))
        listener->dispose();
}

} // namespace zezuvuro
