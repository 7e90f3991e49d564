#pragma once

#include "base/Doubtful.h"
#include "base/JsonLimits.h"
#include "base/Text.h"

#include <vector>

// Readers for what games have sent or saved, which may have any form.
namespace backend {

using base::element;
using base::finiteNumber;
using base::member;
using base::Value;

/// A record has some 350 keys, which take 15 KB as names, and stay in the game of everybody who visits that farm.
/// Replies wrap it a few times more.
constexpr base::JsonLimits jsonLimits{.depth = base::maxJsonDepth - 10, .newNames = 64 << 10};

/// The whole numbers of a list, or at most as many as any list of the game has.
inline std::vector<int> idsIn(const Value& list)
{
    std::vector<int> ids;
    base::readValue(list, ids);
    ids.resize(std::min(ids.size(), std::size_t(5000)));
    return ids;
}

inline std::string cutText(std::string_view text, std::size_t maxCharacters)
{
    return base::fromUtf32(base::toUtf32(text).substr(0, maxCharacters));
}

/// The same as one line: each run of blanks, line breaks and other control characters becomes one blank.
inline std::string cutLine(std::string_view text, std::size_t maxCharacters)
{
    std::u32string line;
    bool isInside = false;
    for (const char32_t letter : base::toUtf32(text)) {
        const bool isBlank = letter <= U' ' || letter == U'\x7F';
        if (isBlank && isInside)
            line += U' ';
        else if (!isBlank)
            line += letter;
        isInside = !isBlank;
    }
    line.resize(std::min(line.size(), maxCharacters));
    return base::fromUtf32(line.substr(0, line.find_last_not_of(U' ') + 1));
}

} // namespace backend
