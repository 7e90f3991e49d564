#include "base/Words.h"

#include "base/Text.h"

#include <sstream>

namespace base {

std::string shorten(const std::string& text, std::size_t maxUnits, std::string_view ending)
{
    std::u16string units = toUtf16(text);
    if (units.size() <= maxUnits)
        return text;
    const bool splitsPair = units[maxUnits] >= 0xDC00 && units[maxUnits] <= 0xDFFF;
    units.resize(splitsPair ? maxUnits - 1 : maxUnits);
    return fromUtf16(units).append(ending);
}

std::string normalizeWords(std::string_view text)
{
    std::istringstream words(toLowerCase(text));
    std::string normal;
    for (std::string word; words >> word;)
        normal += normal.empty() ? word : " " + word;
    return normal;
}

std::string capitalizeWords(std::string text)
{
    char before = ' ';
    for (char& letter : text) {
        if (before == ' ' && letter >= 'a' && letter <= 'z')
            letter = static_cast<char>(letter - 'a' + 'A');
        before = letter;
    }
    return text;
}

} // namespace base
