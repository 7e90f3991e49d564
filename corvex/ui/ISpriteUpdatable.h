#pragma once

namespace corvex {

/// Takes part in the ticks of the screen that it is on: what derives from this and is a display object somewhere below
/// a screen, or was given to a sprite with addUpdateable(). Times are in milliseconds.
class ISpriteUpdatable {
public:
    virtual void onUpdateBeforeChildren(double millis) = 0;
    virtual void onUpdateAfterChildren(double millis) = 0;

protected:
    ~ISpriteUpdatable() = default;
};

} // namespace corvex
