#include "base/Convert.h"
#include "base/Json.h"
#include "base/Text.h"
#include "device/Folder.h"
#include "tests/support/ProjectFiles.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <regex>
#include <set>

namespace zezuvuro {

using namespace base;

namespace {

namespace fs = std::filesystem;

/// All files of a language: {"common.json": {"YES": "Ja", …}, …}
Value textsIn(const std::string& language)
{
    Value files = Value::record();
    for (const auto& file : fs::directory_iterator(projectFile("content/texts/" + language)))
        files.set(file.path().filename().string(), parseJson(device::readFile(file.path())));
    return files;
}

/// English is the model for all others.
std::vector<std::string> otherLanguages()
{
    std::vector<std::string> languages;
    for (const auto& folder : fs::directory_iterator(projectFile("content/texts")))
        if (folder.is_directory() && folder.path().filename() != "en")
            languages.push_back(folder.path().filename());
    return languages;
}

std::vector<std::string> allLanguages()
{
    std::vector<std::string> languages = otherLanguages();
    languages.emplace_back("en");
    return languages;
}

/// The names in braces. A list, of which the game picks one, has those of all its texts.
std::set<std::string> insertsOf(const Value& text)
{
    const std::regex insert(R"(\{(\w+)\})");
    const std::string all = toJson(text);
    std::set<std::string> names;
    for (std::sregex_iterator found(all.begin(), all.end(), insert), end; found != end; ++found)
        names.insert(found->str(1));
    return names;
}

std::set<char32_t> lettersOf(const std::string& font)
{
    const std::string file = device::readFile(projectFile("content/assets/textures/mobile/ui/" + font + ".xml"));
    const std::regex letter("<char id=\"(\\d+)\"");
    std::set<char32_t> letters{U'\n'};
    for (std::sregex_iterator found(file.begin(), file.end(), letter), end; found != end; ++found)
        letters.insert(static_cast<char32_t>(std::stoi(found->str(1))));
    return letters;
}

} // namespace

TEST(Languages, haveTheSameIdsAndInsertsAsEnglish)
{
    const Value english = textsIn("en");
    for (const std::string& language : otherLanguages()) {
        const Value translated = textsIn(language);
        for (const auto& [file, texts] : english.entries())
            for (const auto& [id, text] : texts.entries()) {
                SCOPED_TRACE(concat({"texts/", language, "/", file.text(), ": ", id.text()}));
                if (!translated[file.text()].has(id.text()))
                    ADD_FAILURE() << "This text is missing.";
                else
                    EXPECT_EQ(insertsOf(translated[file.text()][id.text()]), insertsOf(text));
            }
        for (const auto& [file, texts] : translated.entries())
            for (const auto& [id, text] : texts.entries())
                EXPECT_TRUE(english[file.text()].has(id.text()))
                    << "texts/" << language << "/" << file.text() << " has " << id.text() << ", which English lacks.";
    }
}

TEST(Languages, callABoxWhatItWasCalledInTheStore)
{
    const Value products =
        parseJson(device::readFile(projectFile("content/definitions/PurchasableSoftCurrency/products.json")));
    for (const std::string& language : allLanguages()) {
        const Value texts = textsIn(language);
        for (const auto& [key, product] : products.entries())
            if (toText(product["category"]) == "mysteryBox")
                EXPECT_EQ(toText(texts["items.json"][toText(product["contents"][0]["item"])]),
                    toText(texts["store.json"][key.text()]))
                    << language;
    }
}

TEST(Languages, useOnlyLettersThatTheFontsHave)
{
    for (const char* font : {"font", "plain"}) {
        const std::set<char32_t> letters = lettersOf(font);
        const auto check = [&](const std::string& language, std::string_view id, const std::string& text) {
            for (std::string_view rest = text; !rest.empty();)
                if (const char32_t letter = takeCharacter(rest); !letters.contains(letter))
                    ADD_FAILURE() << "\"" << font << "\" has no U+" << std::hex << std::uint32_t(letter) << ", as in "
                                  << language << ", " << id << ": " << text;
        };
        for (const std::string& language : allLanguages())
            for (const auto& [file, texts] : textsIn(language).entries())
                for (const auto& [id, text] : texts.entries()) {
                    if (!text.isList())
                        check(language, id.text(), toText(text));
                    for (const Value& each : text.items())
                        check(language, id.text(), toText(each));
                }
    }
}

} // namespace zezuvuro
