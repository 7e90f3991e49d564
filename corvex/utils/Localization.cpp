#include "corvex/utils/Localization.h"

#include "base/Convert.h"
#include "base/Error.h"
#include "base/OrderedMap.h"
#include "corvex/core/Runtime.h"
#include "corvex/utils/Debugger.h"

#include <algorithm>

namespace corvex {

namespace {

struct Texts : Object {
    static constexpr Life life = Life::untilFullRestart;

    Ref<LocalizationData> downloaded;
    Ref<EmbededLocalizationData> embeded;
    OrderedMap<std::string> units;
};

struct DeviceLocale : Object {
    static constexpr Life life = Life::process;

    std::string code;
};

Ref<Texts> texts()
{
    return Runtime::current().service<Texts>();
}

Ref<DeviceLocale> deviceLocale()
{
    return Runtime::current().service<DeviceLocale>();
}

std::string embededText(std::string_view key, std::string_view locale)
{
    const Ref<EmbededLocalizationData> embeded = texts()->embeded;
    const Value inAllLocales = embeded ? embeded->dictionary()[key] : Value();
    return inAllLocales.isRecord() ? toText(inAllLocales[locale]) : "";
}

/// Empty when there is none.
std::string find(std::string_view key)
{
    if (const Ref<LocalizationData> downloaded = texts()->downloaded)
        return toText(downloaded->dictionary()[key]);
    return embededText(key, deviceLocale()->code);
}

std::string maskOf(const std::string& word, const std::vector<std::string>& pieces)
{
    std::string mask;
    for (char16_t unit : toUtf16(word))
        mask += pieces[unit % pieces.size()];
    return mask;
}

/// Whole words first, until `visit` gives false. A search that takes too long has found nothing.
template <class Visit> void eachBannedWord(Visit visit)
{
    const Ref<LocalizationData> downloaded = texts()->downloaded;
    if (!downloaded)
        return;
    for (const auto* words : {&downloaded->bannedWordsWhole(), &downloaded->bannedWordsPartial()})
        for (const LocalizationData::BannedWord& banned : *words) {
            try {
                if (!visit(banned))
                    return;
            } catch (const Error& error) {
                Debugger::logWarning("Localization", error.message());
            }
        }
}

} // namespace

void Localization::setDictionary(const Ref<LocalizationData>& localizationData)
{
    texts()->downloaded = localizationData;
}

void Localization::setEmbededDictionary(const Ref<EmbededLocalizationData>& embededLocalizationData)
{
    texts()->embeded = embededLocalizationData;
}

void Localization::setDeviceLocale(std::string_view wanted)
{
    const Ref<EmbededLocalizationData> embeded = texts()->embeded;
    if (!embeded)
        throw Error("The embedded texts are needed to choose the device's locale \"", wanted, "\".");
    for (const auto& [key, inAllLocales] : embeded->dictionary().entries()) {
        if (inAllLocales.has(wanted))
            deviceLocale()->code = wanted;
        else
            for (const auto& [first, text] : inAllLocales.entries()) {
                deviceLocale()->code = first.text();
                break;
            }
        return;
    }
}

std::string Localization::getDeviceLocale()
{
    const std::string& code = deviceLocale()->code;
    return code.empty() ? "en" : code;
}

void Localization::dispose()
{
    texts()->dispose();
}

bool Localization::doesKeyExist(std::string_view key)
{
    const Ref<LocalizationData> downloaded = texts()->downloaded;
    return downloaded && downloaded->dictionary().has(key);
}

bool Localization::doesKeyExistForEmbeded(std::string_view key)
{
    const Ref<EmbededLocalizationData> embeded = texts()->embeded;
    return embeded && embeded->dictionary().has(key);
}

std::string Localization::translate(std::string_view key)
{
    std::string text = find(key);
    return text.empty() ? std::string(key) : text;
}

std::string Localization::translateEmbedded(
    std::string_view key, std::string_view locale, std::string_view fallbackLocale)
{
    for (std::string_view each : {locale, std::string_view(deviceLocale()->code), fallbackLocale})
        if (std::string text = embededText(key, each); !text.empty())
            return text;
    return std::string(key);
}

std::string Localization::translateOrEmbedded(std::string_view key, std::string_view locale)
{
    return doesKeyExist(key) ? translate(key) : translateEmbedded(key, locale, "en");
}

std::vector<std::string> Localization::getWordGroup(std::string_view key)
{
    std::vector<std::string> words;
    if (key.empty())
        return words;
    if (const Ref<LocalizationData> downloaded = texts()->downloaded)
        readValue(downloaded->dictionary()[key], words);
    else
        Debugger::logWarning("Localization", "Localization data has not been set. key: ", key, " not available.");
    return words;
}

std::string Localization::parseWith(std::string_view key, const Value& inserts)
{
    std::string text = parseString(find(key), inserts);
    return text.empty() ? std::string(key) : text;
}

std::string Localization::parse(std::string_view key, std::initializer_list<Value::Entry> inserts)
{
    return parseWith(key, Value::record(inserts));
}

std::string Localization::parseString(std::string text, const Value& inserts)
{
    for (const auto& [name, value] : inserts.entries()) {
        const std::string placeholder = concat({"{", name.text(), "}"}), insert = toText(value);
        for (std::size_t at = text.find(placeholder); at != text.npos; at = text.find(placeholder, at + insert.size()))
            text.replace(at, placeholder.size(), insert);
    }
    return text;
}

std::string Localization::parseUnit(std::string_view key, std::string_view insert)
{
    const Ref<Texts> all = texts();
    if (const std::string* known = all->units.find(key))
        return *known;
    std::string text = find(key);
    if (text.empty())
        return std::string(key); // It may come later.
    text = parseString(text, Value::record({{insert, ""}}));
    all->units.set(key, text);
    return text;
}

std::string Localization::filter(std::string text, const std::vector<std::string>& replaceCharacters)
{
    const Ref<LocalizationData> downloaded = texts()->downloaded;
    if (!downloaded)
        return text;
    const auto& pieces =
        replaceCharacters.empty() ? downloaded->profanityFilterReplacementCharacters() : replaceCharacters;
    eachBannedWord([&](const LocalizationData::BannedWord& banned) {
        if (banned.pattern.isIn(text))
            text = banned.pattern.replaceAll(text, maskOf(banned.word, pieces));
        return true;
    });
    return text;
}

bool Localization::filterCheck(const std::string& text)
{
    bool isBanned = false;
    eachBannedWord([&](const LocalizationData::BannedWord& banned) { return !(isBanned = banned.pattern.isIn(text)); });
    return isBanned;
}

std::vector<std::string> Localization::getFilteredWordsFromString(const std::string& text)
{
    std::vector<std::string> found;
    eachBannedWord([&](const LocalizationData::BannedWord& banned) {
        if (std::ranges::find(found, banned.word) == found.end() && banned.pattern.isIn(text))
            found.push_back(banned.word);
        return true;
    });
    return found;
}

std::string Localization::handlingLeadingZeros(std::string_view zeroString, std::int32_t number)
{
    const std::string text = numberToText(number);
    const std::size_t missing = zeroString.size() - std::min(zeroString.size(), text.size());
    return std::string(zeroString.substr(0, missing)) + text;
}

} // namespace corvex
