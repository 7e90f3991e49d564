#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {
class NineSliceBorder;
class TextField;
} // namespace corvex

namespace zezuvuro {

using namespace corvex;

/// A comic bubble. Its position is the point of its tail, about which it grows and shrinks. A new text never replaces
/// the old one in place: the bubble shrinks first. Layouts "speechBubbleTile" and "speechBubbleTileUpsideDown".
///
///     _bubble->show({}, Value::record({{"x", 400}, {"y", 600}, {"width", 360}, {"locId", "NOT_YET"}}));
///
/// Children: "background", "tail", "invertedTail" (shown when the body lies to the left), "content" with its "label".
/// Layout keys: "width", "height", "minWidth" (10), "invertTail", "tailXPosition", "shadowThickness".
class SpeechBubble : public SpriteBase {
public:
    static constexpr double TIME_TO_SCALE = 0.25;

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// Applies the record and grows, after shrinking if it is not hidden. Replaces a show that is still waiting.
    void show(Callback<> onComplete = {}, const Value& bubbleData = {});
    /// Shrinks to scale 0, and drops a show that is waiting. A bubble that is hidden or shrinking already does not call
    /// back; one that was never shown calls back at once.
    void hide(Callback<> onComplete = {});
    /// True from show() until it has shrunk.
    bool isShowing() const { return _phase != Phase::neverShown && _phase != Phase::hidden; }

    /// Takes "parentObj", "x", "y", "invertTail", "tailXPosition", "width", "height", "tailOnTop",
    /// "tailOffsetOverride"; for the text "locId", "inserts", "textX", "textY", "textWidth", "textHeight", "fontSize",
    /// "autoScale". Flips the bubble if it would pass the screen's right edge,
    /// and moves its body aside as far as that takes to be read.
    void setupSpeechBubble(const Value& data);
    /// Puts the body on the other side of the tail's point.
    void flip();

    /// Null if the layout has no text.
    const Ref<TextField>& textBox() const { return _textBox; }
    double minWidth() const { return _minWidth; }
    void setMinWidth(double minWidth) { _minWidth = minWidth; }
    double bgHeight() const;
    bool invertTail() const { return _invertTail; }
    void setInvertTail(bool isInverted);
    const Ref<DisplayObject>& currentTail() const { return _invertTail ? _invertedTail : _tail; }
    void setTailXPosition(double x);
    /// Of the background. The tails keep their share of the width, and the text its margins.
    void setWidth(double width) override;
    void setHeight(double height) override;

    int shadowThickness = 0; ///< For owners that inset what they put into it.

protected:
    void onDispose() override;

private:
    enum class Phase { neverShown, growing, shown, shrinking, hidden };

    void setupText(const Value& data);
    void updatePivot();
    void keepOnScreen();
    void moveTail(double distance);
    void scaleUp();
    void scaleDown();
    void animate(Phase phase, double scale, std::string_view easing);
    void onAnimationEnd();

    Ref<NineSliceBorder> _background;
    Ref<DisplayObject> _tail;
    Ref<DisplayObject> _invertedTail;
    Ref<TextField> _textBox;
    double _minWidth = 10;
    bool _invertTail = false;
    bool _tailOnTop = false;
    double _tailOffsetOverride = 0;
    double _tailShift = 0; // From its usual place in the bubble.

    Phase _phase = Phase::neverShown;
    Ref<Animatable> _tween;
    Callback<> _onEnd;
    bool _isGrowQueued = false;
    Callback<> _onQueuedGrowEnd;
    Value _waitingData;
};

} // namespace zezuvuro
