#pragma once

#include "corvex/ui/widget/TextButtonBase.h"

namespace corvex {

/// A button that is on or off: a tap flips it and then announces "triggered". On, it looks pressed.
///
/// Unlike other buttons it does not ask how far the finger went, but how far the toggle itself was carried: in a list
/// that does not scroll, a finger may come back.
class ToggleButton : public TextButtonBase {
public:
    bool isOn() const { return _value; }
    /// Changes value and look without an event.
    virtual void toggle(bool value);

    /// A tap turns it on, but never off: one of several.
    virtual void setRadioButtonBehaviour(bool isRadio) { _radioButtonBehaviour = isRadio; }
    /// Without it a toggle that looks pressed takes no touches.
    virtual void setTriggerOnDownState(bool triggers) { _triggerOnDownState = triggers; }
    void letGo() override;

protected:
    void onTouch(Event& event) override;
    bool canTrigger(const Touch& touch) const override;

    bool _value = false;
    bool _radioButtonBehaviour = false;
    bool _triggerOnDownState = true;

private:
    void showValue();
    Point carriedPoint() const { return localToGlobal({pivotX(), pivotY()}); }

    Point _carriedFrom; // Where the toggle was on the stage when the finger came down.
};

} // namespace corvex
