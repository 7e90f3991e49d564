#pragma once

#include "base/Random.h"
#include "corvex/core/Runtime.h"

namespace corvex {

/// The game's own rolls: rewards, job contents, pools. Its state is saved with the player, so the sequence goes on
/// where it was, and each call moves it on by one. For everything else there is NumberUtils::randomRange().
class Rndm : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<Rndm> instance() { return Runtime::current().service<Rndm>(); }

    explicit Rndm(std::uint32_t seed = 1) : _source(seed), _seed(seed) {}

    /// Where the sequence started.
    std::uint32_t seed() const { return _seed; }
    /// Starts a new sequence. 1 to 2147483646; others may give the same number for ever.
    void setSeed(std::uint32_t seed);
    /// To be saved: set as the seed, it continues the sequence.
    std::uint32_t currentSeed() const { return _source.state(); }
    /// Makes the current state the seed. The sequence goes on.
    void reset() { _seed = currentSeed(); }

    /// More than 0, less than 1.
    double random() { return _source.next(); }
    /// The first number of another sequence, which then goes on. The seed stays.
    double randomWithSeed(std::uint32_t seed);

    /// From `min` to less than `max`; with one argument from 0.
    double real(double min, double max) { return random() * (max - min) + min; }
    double real(double max) { return real(0, max); }
    std::int32_t integer(double min, double max);
    std::int32_t integer(double max) { return integer(0, max); }

    bool boolean(double chance = 0.5) { return random() < chance; }
    int sign(double chance = 0.5) { return boolean(chance) ? 1 : -1; }
    int bit(double chance = 0.5) { return boolean(chance) ? 1 : 0; }

    /// A whole number from `min` to `max`, both included.
    double randomRange(double min, double max);
    /// Rounded to `precision` decimal places.
    double randomRangeNumber(double min, double max, int precision = 10);

private:
    SeededRandom _source;
    std::uint32_t _seed;
};

} // namespace corvex
