#include "corvex/ui/widget/EdgeGive.h"

#include <algorithm>
#include <cmath>

namespace corvex {

namespace {

constexpr double farthestPull = 120; // However far the finger goes.
constexpr double resistance = 2;     // At first the list moves by this part of the finger's way.
constexpr double stiffness = 18;     // Of a spring that does not overshoot, per second.
constexpr double fastestHit = 2400;  // It gives about 50 points then.

} // namespace

void EdgeGive::pull(double distance)
{
    _isPulled = distance != 0;
    if (_isPulled) {
        _offset = distance / (resistance + std::abs(distance) / farthestPull);
        _speed = 0;
    }
}

void EdgeGive::hit(double speed)
{
    _speed = std::clamp(speed, -fastestHit, fastestHit);
}

void EdgeGive::advance(double seconds)
{
    if (_isPulled || (_offset == 0 && _speed == 0))
        return;
    const double push = _speed + stiffness * _offset;
    const double fading = std::exp(-stiffness * seconds);
    _offset = (_offset + push * seconds) * fading;
    _speed = (_speed - stiffness * push * seconds) * fading;
    if (std::abs(_offset) < 0.5 && std::abs(_speed) < stiffness)
        _offset = _speed = 0;
}

} // namespace corvex
