#pragma once

#include "base/Convert.h"

#include <cmath>

namespace base {

// Readers for what comes from other machines and from old records, and so may have any form. What is missing, or of
// another kind, is an absent value: loops over it do nothing.

inline Value member(const Value& value, std::string_view key)
{
    return value.isRecord() ? value[key] : Value();
}

inline Value element(const Value& value, int index)
{
    return value.isList() && index >= 0 && static_cast<std::size_t>(index) < value.size() ? value[index] : Value();
}

/// 0 for all but a finite number. A stored not-a-number would stay for ever.
inline double finiteNumber(const Value& value)
{
    const double number = toNumber(value);
    return std::isfinite(number) ? number : 0;
}

} // namespace base
