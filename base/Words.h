#pragma once

#include <string>
#include <string_view>

namespace base {

/// Cuts after `maxUnits` 16-bit units, never within a character, and then appends `ending`.
std::string shorten(const std::string& text, std::size_t maxUnits, std::string_view ending = "...");
/// In lower case, with one blank between two words.
std::string normalizeWords(std::string_view text);
/// "farmer joe" becomes "Farmer Joe". Only for ASCII letters.
std::string capitalizeWords(std::string text);

} // namespace base
