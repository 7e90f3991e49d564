#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {

class ButtonBase;

/// Shows how far something is scrolled, and scrolls it: by dragging the button or by a tap on the track. The layout
/// brings both as children "track" and "button"; "orientation" is "vertical" or "horizontal".
class ScrollBar : public SpriteBase {
public:
    /// Announced while the player moves the button, with the position from 0 to 1. Bubbles.
    static constexpr std::string_view scrolled = "scroll";

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// A disabled bar still shows the position.
    bool enabled() const { return _enabled; }
    void setEnabled(bool isEnabled);

    /// Where the button is, from 0 to 1.
    double scrollPercentage() const;
    /// Moves the button there; with `doUpdate` as if the player had done it.
    void scrollTo(double value, bool doUpdate = false);

    void onUpdateAfterChildren(double millis) override;

protected:
    void onDispose() override;
    virtual void onTouch(Event& event);
    /// Puts the button to where the finger is, as far as the track goes.
    virtual void positionButton(bool dispatch = true);

    Ref<SpriteBase> _track;
    Ref<ButtonBase> _button;
    Point _scrollPos; ///< Where the button's start should be.
    bool _enabled = true;
    std::string _orientation = "vertical";

private:
    bool isVertical() const;
    /// How far the button can go.
    double way() const;
};

} // namespace corvex
