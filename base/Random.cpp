#include "base/Random.h"

#include <random>

namespace base {

double SeededRandom::next()
{
    constexpr std::uint32_t multiplier = 16807, modulus = 2147483647;
    _state = static_cast<std::uint32_t>(std::uint64_t(_state) * multiplier % modulus);
    if (auto* fixed = FixedRandom<SeededRandom>::current)
        return fixed->next();
    return static_cast<double>(_state) / modulus + 2.33e-10; // Never 0.
}

double PlainRandom::next()
{
    if (auto* fixed = FixedRandom<PlainRandom>::current)
        return fixed->next();
    static std::mt19937_64 source{std::random_device()()};
    return static_cast<double>(source() >> 11) * 0x1p-53;
}

} // namespace base
