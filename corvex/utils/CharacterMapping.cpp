#include "corvex/utils/CharacterMapping.h"

#include "base/Convert.h"
#include "base/Text.h"

namespace corvex {

CharacterMapping::CharacterMapping(const Value& mapping, bool capsOnly) : _capsOnly(capsOnly)
{
    for (const auto& [key, replacement] : mapping.entries()) {
        std::string_view rest = key;
        if (rest.empty())
            continue;
        const char32_t character = takeCharacter(rest);
        if (rest.empty()) // Longer keys match nothing.
            _mapping[character] = toText(replacement);
    }
}

std::string CharacterMapping::applyMapping(std::string_view text) const
{
    const std::string upperCase = _capsOnly ? toUpperCase(text) : std::string();
    std::string_view rest = _capsOnly ? upperCase : text;
    std::string mapped;
    while (!rest.empty()) {
        const char32_t character = takeCharacter(rest);
        if (auto replacement = _mapping.find(character); replacement != _mapping.end())
            mapped += replacement->second;
        else
            appendUtf8(mapped, character);
    }
    return mapped;
}

} // namespace corvex
