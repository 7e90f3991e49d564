#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/action/hintPlaces.h"
#include "zezuvuro/ui/widget/Motion.h"
#include "zezuvuro/ui/widget/Spotlight.h"

#include <optional>

namespace zezuvuro {

using namespace corvex;

enum class CountedParts { shown, touchable };

/// The bounds on the stage. Unlike getBounds() it leaves out hidden parts and the shadow of a figure, and with
/// `touchable` also parts that take no touches.
Rectangle shownBounds(const Ref<DisplayObject>& object, CountedParts parts);

/// Shows the player what to do: a line of text, and an arrow or a hand. HintAction sets in every tick where to
/// point. It takes no touches. Layout "tutorialHint".
///
/// Items: the Spotlight "shade", "ring", "arrow" and "hand" (their pivots are their tips), "cargo", which the hand
/// takes along, "bubble" with "dialogLabel" and "speaker", the box of the speaker's picture. Keys: "bubbleTop" and
/// "bubbleBottom", how near the middle of the bubble may come to these edges of the stage.
class TutorialHint : public SpriteBase {
public:
    enum class Gesture { none, tap, drag, sweep };
    /// Areas are on the stage.
    struct Picture {
        std::string text = {};
        std::string speaker = {}; ///< The name of a picture. Empty for none.
        Gesture gesture = Gesture::none;
        Rectangle area = {};               ///< What is to be touched.
        Rectangle goal = {};               ///< Where a drag ends, or what a sweep covers.
        std::vector<Rectangle> signs = {}; ///< Beside the area, such as a number: the arrow leaves them in sight.
        Ref<Texture> cargo = {};           ///< What is dragged. Null if it has no picture.
        bool isShaded = false;             ///< All but the area of a tap is dark.
    };

    /// Whether any lesson shows one now, or is about to. One that leaves does not count.
    static bool isAnyOnScreen();

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// Both are called in every tick. One text fades out before the next one fades in.
    void show(const Picture& picture, double seconds);
    void hide(double seconds);
    /// Fades out by itself, and is disposed.
    void leave();
    /// What the last show() has shown. Empty while it leaves.
    const Picture& picture() const { return _picture; }

private:
    void showPointer(double seconds);
    void showTap();
    void showDrag();
    void setText(const Picture& picture);
    void setCargo(const Ref<Texture>& texture);
    bool hasMoved() const;
    void arrange();

    Picture _picture;
    Picture _pointer;                    // The last one with a gesture, which is still seen while it fades.
    double _presence = 0, _pointing = 0; // From 0 to 1: how far all of it and the pointer have faded in.
    bool _isLeaving = false;
    Motion _fade;
    double _seconds = 0; // Since it has appeared.
    double _bubbleTop = 0;
    double _bubbleBottom = 0;
    std::optional<Rectangle> _arrangedFor; // The area that arrow and bubble have been placed for.
    std::optional<double> _lastBubbleY;    // When it was last seen.
    ArrowPlace::Side _arrowSide = ArrowPlace::above;
    Rectangle _speakerBox, _labelBox;
    Point _bubbleSize; // With the largest speaker, so that it has one place for all of them.
    Ref<Spotlight> _shade;
    double _shadeAlpha = 1;
    Ref<SpriteBase> _ring, _arrow, _hand, _cargo, _bubble;
};

} // namespace zezuvuro
