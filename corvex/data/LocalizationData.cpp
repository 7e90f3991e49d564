#include "corvex/data/LocalizationData.h"

#include "base/Convert.h"
#include "base/Error.h"
#include "corvex/utils/Debugger.h"

namespace corvex {

namespace {

std::vector<std::string> splitAtCommas(std::string_view text)
{
    std::vector<std::string> parts;
    for (std::size_t comma = text.find(','); comma != text.npos; comma = text.find(',')) {
        parts.emplace_back(text.substr(0, comma));
        text.remove_prefix(comma + 1);
    }
    parts.emplace_back(text);
    return parts;
}

Pattern makePattern(const std::string& word, std::string_view boundary)
{
    auto make = [boundary](const std::string& expression) {
        return Pattern(concat({boundary, "(?:", expression, ")", boundary}), Pattern::LetterCase::ignored);
    };
    try {
        return make(word);
    } catch (const Error& error) {
        Debugger::logWarning("LocalizationData", "Banned word taken as it is. ", error.message());
        return make(Pattern::escape(word));
    }
}

} // namespace

LocalizationData::LocalizationData(std::string key, const Value& data)
    : StaticData(std::move(key), data), _dictionary(data["dictionary"])
{
    if (!_dictionary.isRecord())
        _dictionary = Value::record();
    for (const Value& entry : data["bannedWords"].items())
        addBannedWord(toText(entry));

    _replacementCharacters = splitAtCommas(toText(_dictionary[PROFANITY_FILTER_REPLACEMENT_CHARACTERS_TEXT_ID]));
    std::erase(_replacementCharacters, "");
    if (_replacementCharacters.empty())
        _replacementCharacters = {"*"};
}

void LocalizationData::addBannedWord(std::string_view entry)
{
    const std::vector<std::string> parts = splitAtCommas(entry);
    const std::string word = toLowerCase(parts[0]);
    if (word.empty())
        return;
    if (parts.size() == 2 && parts[1] == PROFANITY_FILTER_WHOLE_WORD_TAG)
        _bannedWordsWhole.push_back({word, makePattern(word, "\\b")});
    else
        _bannedWordsPartial.push_back({word, makePattern(word, "")});
}

} // namespace corvex
