#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// Covers the stage, swallows all touches and turns a spinner while the game waits for the backend or the store. It
/// starts hidden, and may be an item of any screen or dialog. Layout "waitingOverlay"; children "bg" and "waiting".
class WaitingOverlay : public SpriteBase {
public:
    static constexpr double ROTATION_TIME_STEP = 0.1;
    static constexpr double usualDelaySeconds = 0.3; ///< A quick reply should not make the screen flash.

    void init() override;

    /// Each call cancels a delayed one that is still waiting.
    void show(double delaySeconds = 0) { setShown(true, delaySeconds); }
    void hide(double delaySeconds = 0) { setShown(false, delaySeconds); }

    void onUpdateBeforeChildren(double millis) override;
    /// Empty: the screen that it lies in is measured and centred without it.
    Rectangle getBounds(const Space& space) const override;

protected:
    void onDispose() override;

private:
    void setShown(bool isShown, double delaySeconds);
    void coverStage();

    Ref<DisplayObject> _bg;
    Ref<DisplayObject> _waitingAnimation;
    double _rotationTime = 0;
    Ref<Animatable> _delay;
};

} // namespace zezuvuro
