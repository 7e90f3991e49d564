#pragma once

#include "base/Convert.h"
#include "base/Random.h"
#include "base/Text.h"

namespace corvex {

using namespace base;

/// A number that cannot be found by searching the memory for it: currencies, experience, quantities, prices. It is kept
/// as two parts, which change at every write. Saved and read like a plain number.
class SecureNumber {
public:
    explicit SecureNumber(double initialValue = 0) { setValue(initialValue); }

    double value() const { return _random + _rest; }
    void setValue(double value)
    {
        _random = toInt32(PlainRandom::next() * value);
        _rest = value - _random;
    }
    void add(double amount) { setValue(value() + amount); }
    void subtract(double amount) { setValue(value() - amount); }

private:
    double _random;
    double _rest;
};

inline void readValue(const Value& from, SecureNumber& into)
{
    into.setValue(toNumber(from));
}
inline Value toValue(const SecureNumber& from)
{
    return from.value();
}

} // namespace corvex
