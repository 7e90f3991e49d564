#pragma once

#include "base/Value.h"

#include <string>
#include <unordered_map>

namespace corvex {

using namespace base;

/// What a font family shows in place of some characters: for fonts that lack them or keep small pictures there.
class CharacterMapping : public Object {
public:
    /// `mapping` has a text for each character. `capsOnly` is for families without small letters.
    CharacterMapping(const Value& mapping, bool capsOnly);

    std::string applyMapping(std::string_view text) const;

private:
    std::unordered_map<char32_t, std::string> _mapping;
    bool _capsOnly;
};

} // namespace corvex
