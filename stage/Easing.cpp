#include "stage/Easing.h"

#include "base/Error.h"

#include <cmath>
#include <numbers>

namespace stage {

namespace {

constexpr double overshoot = 1.70158; // Goes 10 % too far.

double linear(double t)
{
    return t;
}

double easeIn(double t)
{
    return t * t * t;
}

double easeInBack(double t)
{
    return t * t * ((overshoot + 1) * t - overshoot);
}

/// Slow at the end instead of at the start.
template <Easing in> double mirrored(double t)
{
    return 1 - in(1 - t);
}

template <Easing in> double bothWays(double t)
{
    return t < 0.5 ? in(2 * t) / 2 : 0.5 + mirrored<in>(2 * t - 1) / 2;
}

double easeOutElastic(double t)
{
    constexpr double period = 0.3;
    if (t <= 0 || t >= 1)
        return t;
    return std::exp2(-10 * t) * std::sin((t - period / 4) * 2 * std::numbers::pi / period) + 1;
}

double easeOutBounce(double t)
{
    constexpr double steepness = 7.5625;
    auto hop = [t](double lowest, double height) {
        double away = t - lowest / 2.75;
        return steepness * away * away + height;
    };
    if (t < 1 / 2.75)
        return hop(0, 0);
    if (t < 2 / 2.75)
        return hop(1.5, 0.75);
    if (t < 2.5 / 2.75)
        return hop(2.25, 0.9375);
    return hop(2.625, 0.984375);
}

struct NamedEasing {
    std::string_view name;
    Easing easing;
};

constexpr NamedEasing easings[] = {
    {"linear", linear},
    {"easeIn", easeIn},
    {"easeOut", mirrored<easeIn>},
    {"easeInOut", bothWays<easeIn>},
    {"easeInBack", easeInBack},
    {"easeOutBack", mirrored<easeInBack>},
    {"easeInOutBack", bothWays<easeInBack>},
    {"easeOutElastic", easeOutElastic},
    {"easeOutBounce", easeOutBounce},
};

} // namespace

Easing easingNamed(std::string_view name)
{
    for (const NamedEasing& candidate : easings)
        if (candidate.name == name)
            return candidate.easing;
    throw base::ArgumentError("There is no easing \"", name, "\".");
}

} // namespace stage
