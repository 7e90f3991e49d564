#pragma once

#include "corvex/data/LocalizationData.h"

#include <initializer_list>

namespace corvex {

/// Every text that the player reads, by its id: Localization::translate("CHECKING_CONNECTION").
///
/// Before the download these are the texts that the app carries, in the device's language; from then on the downloaded
/// ones alone. An id without a text is shown as it is, so a text that is ready passes through unchanged.
class Localization {
public:
    static void setDictionary(const Ref<LocalizationData>& localizationData);
    static void setEmbededDictionary(const Ref<EmbededLocalizationData>& embededLocalizationData);
    /// Chooses this locale if the first embedded text has it, else the first one that that text has.
    static void setDeviceLocale(std::string_view deviceLocale);
    /// "en" when none was chosen.
    static std::string getDeviceLocale();
    /// Forgets all texts. The device's locale stays.
    static void dispose();

    /// Also true for an empty text.
    static bool doesKeyExist(std::string_view key);
    static bool doesKeyExistForEmbeded(std::string_view key);

    static std::string translate(std::string_view key);
    /// An embedded text in this locale, else in the device's, else in the last one.
    static std::string translateEmbedded(
        std::string_view key, std::string_view locale, std::string_view fallbackLocale);
    /// The downloaded text; where there is none, the embedded one. For what has to be readable at any time.
    static std::string translateOrEmbedded(std::string_view key, std::string_view locale);
    /// The texts that are stored under one id.
    static std::vector<std::string> getWordGroup(std::string_view key);

    /// With inserts: parse("TIME_DAYS", {{"days", 3}}) puts 3 in place of each "{days}". A missing text gives the id.
    static std::string parse(std::string_view key, std::initializer_list<Value::Entry> inserts);
    /// A template, so that braces never mean this one.
    static std::string parse(std::string_view key, const std::convertible_to<Value> auto& inserts)
    {
        return parseWith(key, inserts);
    }
    static std::string parseString(std::string text, const Value& inserts);
    /// The text without its number: "h" for "{hours}h". Looked up once, since every timer asks each second.
    static std::string parseUnit(std::string_view key, std::string_view insert);

    // What players write. Until banned words are downloaded, everything passes.

    /// With each banned word masked.
    static std::string filter(std::string text, const std::vector<std::string>& replaceCharacters = {});
    static bool filterCheck(const std::string& text);
    /// The banned words that it has, each once.
    static std::vector<std::string> getFilteredWordsFromString(const std::string& text);

    /// "000" and 7 give "007".
    static std::string handlingLeadingZeros(std::string_view zeroString, std::int32_t number);

private:
    static std::string parseWith(std::string_view key, const Value& inserts);
};

} // namespace corvex
