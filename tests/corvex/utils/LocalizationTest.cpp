#include "corvex/utils/Localization.h"

#include "base/Json.h"
#include "corvex/core/Runtime.h"
#include "tests/support/LogRecorder.h"

using namespace corvex;

namespace {

struct LocalizationTest : testing::Test {
    static void embed(std::string_view json)
    {
        Localization::setEmbededDictionary(make<EmbededLocalizationData>("embededLocalization", parseJson(json)));
    }
    static void download(std::string_view json)
    {
        Localization::setDictionary(make<LocalizationData>("localization", parseJson(json)));
    }

    Runtime runtime;
};

} // namespace

TEST_F(LocalizationTest, showsEmbeddedTextsUntilOthersAreDownloaded)
{
    embed(R"({"OK": {"en": "OK", "de": "Gut"}, "WOAH": {"en": "Woah!", "de": ""}})");
    EXPECT_EQ(Localization::translate("OK"), "OK"); // The id: no locale was chosen.
    EXPECT_EQ(Localization::getDeviceLocale(), "en");
    Localization::setDeviceLocale("de");
    EXPECT_EQ(Localization::translate("OK"), "Gut");
    EXPECT_EQ(Localization::translate("WOAH"), "WOAH");
    EXPECT_EQ(Localization::translateEmbedded("WOAH", "fr", "en"), "Woah!");
    EXPECT_EQ(Localization::translateEmbedded("OK", "en", "de"), "OK");
    Localization::setDeviceLocale("de_AT");
    EXPECT_EQ(Localization::getDeviceLocale(), "en");

    download(R"({"dictionary": {"BUY": "Kaufen", "EMPTY": ""}})");
    EXPECT_EQ(Localization::translate("BUY"), "Kaufen");
    EXPECT_EQ(Localization::translate("WOAH"), "WOAH");
    EXPECT_TRUE(Localization::doesKeyExist("EMPTY"));
    EXPECT_EQ(Localization::translate("EMPTY"), "EMPTY");

    Localization::dispose();
    EXPECT_EQ(Localization::translate("BUY"), "BUY");
    EXPECT_EQ(Localization::getDeviceLocale(), "en");
}

TEST_F(LocalizationTest, fillsInInserts)
{
    download(R"({"dictionary": {"GIFT": "{name} sends {count}, yes {count} {fruit}!", "SIGNS": ["a", "b"]}})");
    EXPECT_EQ(Localization::parse("GIFT", {{"name", "{name}"}, {"count", 2.5}}), "{name} sends 2.5, yes 2.5 {fruit}!");
    EXPECT_EQ(Localization::parse("MISSING {name}", {{"name", "Ann"}}), "MISSING {name}");
    EXPECT_EQ(Localization::parse("", {}), "");
    EXPECT_EQ(Localization::getWordGroup("SIGNS"), (std::vector<std::string>{"a", "b"}));
    EXPECT_TRUE(Localization::getWordGroup("GIFTS").empty());
}

TEST_F(LocalizationTest, masksBannedWords)
{
    download(R"({"dictionary": {"PROFANITY_FILTER_REPLACEMENT_CHARACTERS": "$&,#"},
                 "bannedWords": ["weed,w", "hemp", "", ",w", "Ümlaut", "pot,W", "c[ao]t", "(", "hemp"]})");
    struct Case {
        const char* text;
        const char* masked;
        std::vector<std::string> words;
    };
    for (const auto& [text, masked, words] : std::vector<Case>{
             {"Nothing to see.", "Nothing to see.", {}},
             {"WEED, seaweed", "###$&, seaweed", {"weed"}}, // Only "d" has an even code.
             {"Hempen teapots", "", {"hemp", "pot"}},
             {"a COT", "", {"c[ao]t"}},
             {"ümlaut", "", {"ümlaut"}},
             {"smile :(", "smile :$&", {"("}},
         }) {
        EXPECT_EQ(Localization::getFilteredWordsFromString(text), words);
        EXPECT_EQ(Localization::filterCheck(text), !words.empty()) << text;
        if (*masked) {
            EXPECT_EQ(Localization::filter(text), masked);
        }
    }
    EXPECT_EQ(Localization::filter("seaweed weed", {"*"}), "seaweed ****");
}

TEST_F(LocalizationTest, aPatternThatTakesTooLongBansNothing)
{
    LogRecorder log;
    EXPECT_FALSE(Localization::filterCheck("weed")); // Nothing is downloaded yet.
    download(R"({"bannedWords": ["^(a+)+$", "weed"]})");
    const std::string text = std::string(3000, 'a') + " weed";
    EXPECT_EQ(Localization::filter(text), std::string(3000, 'a') + " ****");
    EXPECT_TRUE(log.has("[WARNING][Localization] Searching with the pattern"));
}

TEST_F(LocalizationTest, padsNumbersFromAPattern)
{
    EXPECT_EQ(Localization::handlingLeadingZeros("000", 7), "007");
    EXPECT_EQ(Localization::handlingLeadingZeros("000", -5), "0-5");
    EXPECT_EQ(Localization::handlingLeadingZeros("00", 123), "123");
}
