#pragma once

namespace corvex {

/// Something that the game loop updates in every tick.
class IUpdateable {
public:
    /// Receives the time since the last tick.
    virtual void update(double milliseconds) = 0;

protected:
    ~IUpdateable() = default;
};

} // namespace corvex
