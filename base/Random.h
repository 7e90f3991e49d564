#pragma once

#include <cstdint>
#include <initializer_list>
#include <vector>

namespace base {

/// While it exists, all random sources of one type return the listed numbers, over and over.
/// For tests: FixedRandom<PlainRandom> luck{0.9, 0.1};
template <class Source> class FixedRandom {
public:
    FixedRandom(std::initializer_list<double> numbers) : _numbers(numbers), _previous(current) { current = this; }
    ~FixedRandom() { current = _previous; }
    FixedRandom(const FixedRandom&) = delete;

private:
    friend Source;

    double next() { return _numbers.at(_used++ % _numbers.size()); }

    std::vector<double> _numbers;
    std::size_t _used = 0;
    FixedRandom* _previous;
    static inline FixedRandom* current = nullptr;
};

/// Rolls that a saved game repeats: the same seed gives the same numbers, on every device.
/// The seeds 0 and 2147483647 give the same number for ever; choose one between them.
class SeededRandom {
public:
    explicit SeededRandom(std::uint32_t seed = 1) : _state(seed) {}

    /// More than 0, less than 1.
    double next();
    /// What a new source continues from.
    std::uint32_t state() const { return _state; }

private:
    std::uint32_t _state;
};

/// Chance that is never repeated: for effects, idle animations, names of files.
/// There is one source, so this has no objects, and nothing that needs a SeededRandom takes it by mistake.
class PlainRandom {
public:
    PlainRandom() = delete;

    /// From 0 to less than 1.
    static double next();
};

} // namespace base
