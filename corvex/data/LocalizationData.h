#pragma once

#include "base/Pattern.h"
#include "corvex/data/StaticData.h"

#include <vector>

namespace corvex {

/// The texts of one language, as the game's settings bring them, and the words that players may not write:
///
///     {"dictionary": {"BUTTON_OK": "OK", "NAMES": ["Ann", "Bob"]}, "bannedWords": ["part", "whole,w"]}
class LocalizationData : public StaticData {
public:
    static constexpr std::string_view PROFANITY_FILTER_WHOLE_WORD_TAG = "w";
    static constexpr std::string_view PROFANITY_FILTER_REPLACEMENT_CHARACTERS_TEXT_ID =
        "PROFANITY_FILTER_REPLACEMENT_CHARACTERS";

    /// The word is a regular expression; if it is malformed, it is matched literally.
    struct BannedWord {
        std::string word; ///< In lower case.
        Pattern pattern;
    };

    LocalizationData(std::string key, const Value& data);

    const Value& dictionary() const { return _dictionary; }
    const std::vector<BannedWord>& bannedWordsWhole() const { return _bannedWordsWhole; }
    const std::vector<BannedWord>& bannedWordsPartial() const { return _bannedWordsPartial; }
    /// What masks are made of: at least one piece.
    const std::vector<std::string>& profanityFilterReplacementCharacters() const { return _replacementCharacters; }

private:
    void addBannedWord(std::string_view entry);

    Value _dictionary;
    std::vector<BannedWord> _bannedWordsWhole;
    std::vector<BannedWord> _bannedWordsPartial;
    std::vector<std::string> _replacementCharacters;
};

/// The texts that the app carries, for what is shown before anything is downloaded: {"OK": {"en": "OK", "de": …}, …}
class EmbededLocalizationData : public StaticData {
public:
    using StaticData::StaticData;

    const Value& dictionary() const { return data(); }
};

} // namespace corvex
