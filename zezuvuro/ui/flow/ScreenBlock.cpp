#include "zezuvuro/ui/flow/ScreenBlock.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/ui/screen/ScreenLayer.h"

namespace zezuvuro {

using namespace corvex;

namespace {

/// Lies under the screens of the blocker layer while a block is held. It is no screen itself, so the layer's stack and
/// the backdrops of dialogs stay as they are.
class Shield : public Container {
public:
    static constexpr Life life = Life::untilAnyRestart;

    Ref<Hold> raise()
    {
        if (!isRaised())
            ScreenManager::instance()->getLayer(ScreenManager::SCREEN_LAYER_BLOCKER)->addChildAt(this, 0);
        return _holds.take({this, [this] { removeFromParent(); }});
    }
    bool isRaised() const { return _holds.isHeld(); }

    Ref<DisplayObject> hitTest(Point) override { return this; }

protected:
    void onDispose() override
    {
        removeFromParent();
        Container::onDispose();
    }

private:
    HoldCounter _holds;
};

} // namespace

Ref<Hold> blockScreen()
{
    return Runtime::current().service<Shield>()->raise();
}

bool isScreenBlocked()
{
    const Ref<Shield> shield = Runtime::current().serviceIfMade<Shield>();
    return shield && shield->isRaised();
}

} // namespace zezuvuro
