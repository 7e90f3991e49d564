#pragma once

#include "base/Convert.h"
#include "base/Text.h"

#include <algorithm>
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

/// For a terminal, which obeys control characters: they could hide a text, or put another one on the clipboard.
inline std::string withoutControls(std::string_view text)
{
    std::u32string letters = toUtf32(text);
    std::ranges::replace_if(
        letters, [](char32_t c) { return (c < U' ' && c != U'\n') || (c >= 0x7F && c < 0xA0); }, U'?');
    return fromUtf32(letters);
}

} // namespace base
