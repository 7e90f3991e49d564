#include "base/Convert.h"
#include "base/Json.h"
#include "device/Folder.h"
#include "tests/support/ContentUpdate.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

#include <cstdio>
#include <fstream>

namespace {

namespace fs = std::filesystem;
using namespace base;

/// What an author does to the last record of a file that has the key. Returns the answer.
using Slip = std::function<std::string(Value record, const std::string& key)>;

std::string leaveOut(Value record, const std::string& key)
{
    record.remove(key);
    return concat({"\"", key, "\" is missing."});
}

void rename(Value record, const std::string& key, const std::string& wrong)
{
    record.set(wrong, record[key]);
    record.remove(key);
}

std::string misspellKey(Value record, const std::string& key)
{
    rename(record, key, key + "x");
    return concat({"\"", key, "x\" has to be called \"", key, "\"."});
}

Slip callIt(const std::string& wrong)
{
    return [wrong](Value record, const std::string& key) {
        rename(record, key, wrong);
        return concat({"The game knows no \"", wrong, "\" here."});
    };
}

std::string misspellName(Value record, const std::string& key)
{
    const std::string right = toText(record[key]);
    record.set(key, right + "x");
    return concat({"not \"", right, "x\". Is it \"", right, "\"?"});
}

Slip setTo(std::string_view json, const std::string& answer)
{
    return [wrong = parseJson(json), answer](Value record, const std::string& key) {
        record.set(key, wrong);
        return answer;
    };
}

struct Case {
    std::string file, key;
    Slip make;
};

const Case cases[] = {
    // Names that nothing defines
    {"chests.json", "item", misspellName},
    {"contests.json", "type", misspellName},
    {"contests.json", "itemId", misspellName},
    {"contests.json", "classType", misspellName},
    {"promotions.json", "product", misspellName},
    {"news.json", "img", misspellName},
    {"zodav.json", "plantId", misspellName},

    // Missing keys
    {"questChains.json", "key", leaveOut},
    {"contests.json", "percent", leaveOut},
    {"contests.json", "saleLocation", leaveOut},
    {"chests.json", "maxQuantity", leaveOut},
    {"promotions.json", "everySeconds", leaveOut},

    // Misspelt ones
    {"questChains.json", "lengthSeconds", misspellKey},
    {"chests.json", "shoebox", misspellKey},
    {"settings.json", "allowedLanguages", misspellKey},
    {"definitions/tweakables/economy.json", "startingCoins", misspellKey},
    {"contests.json", "remark", callIt("prize")},
    {"newPlayer.json", "stashLevel", callIt("stashLevle")},
    {"zodav.json", "giftAlert", callIt("giftAlarm")},
    {"definitions/Item/goods.json", "sellPrice", callIt("sellprize")},
    {"definitions/Plant/plants.json", "unlockLevel", callIt("level")}, // Upgrades have one.
    {"definitions/Plant/plants.json", "growTime", callIt("seconds")},
    {"definitions/Upgrade/bakery.json", "requirements", setTo(R"({"bread": 5})", R"(The game knows no "bread" here.)")},
    {"definitions/Obstacle/obstacles.json", "requirements", setTo(R"({"egg": 1})", R"(The game knows no "egg" here.)")},

    // Values of another kind
    {"contests.json", "groupSize", setTo(R"("25")", R"(groupSize has to be a whole number from 1, not "25".)")},
    {"contests.json", "minKarma", setTo("-1", "tiers: bronze: minKarma has to be a whole number from 0, not -1.")},
    {"contests.json", "conditionId",
        setTo("99", "conditionId has to be the number of a text KARMA_ACTION_…_DESCRIPTION, not 99.")},
    {"questChains.json", "questIdList", setTo(R"("tea")", R"(questIdList has to be a list, not "tea".)")},
    {"questChains.json", "firstStart", setTo("0", "firstStart has to be a number above 0, not 0.")},
    {"settings.json", "products", setTo("[]", "products has to list something.")},
    {"newPlayer.json", "level", setTo("null", "level has to be a whole number from 1, not null.")},
    {"definitions/Item/materials.json", "sellPrice",
        setTo("[15]", "sellPrice has to be a number or nothing, not [15].")},
    {"definitions/tweakables/economy.json", "garageEnabled",
        setTo(R"("no")", R"(garageEnabled has to be true or false or nothing, not "no".)")},
};

Value lastWith(const std::string& wanted, const Value& data)
{
    Value last;
    zezuvuro::forEachMember(data, [&](const Value& record, std::string_view key) {
        if (key == wanted)
            last = record;
    });
    return last;
}

class ContentSlips : public testing::Test {
protected:
    ContentSlips()
    {
        fs::copy(projectFile("tools"), tree / "tools", fs::copy_options::recursive);
        for (const char* folder : {"backend", "corvex", "zezuvuro"})
            fs::create_directory_symlink(projectFile(folder), tree / folder);
        const fs::path source = projectFile("content");
        fs::create_directory(content);
        fs::copy(source / "definitions", content / "definitions", fs::copy_options::recursive);
        for (const fs::directory_entry& entry : fs::directory_iterator(source))
            if (entry.is_regular_file())
                fs::copy(entry, content / entry.path().filename());
            else if (entry.path().filename() != "definitions")
                fs::create_directory_symlink(entry, content / entry.path().filename());
    }
    ~ContentSlips() override { fs::remove_all(tree); }

    void write(const std::string& file, const Value& data) const { std::ofstream(content / file) << toJson(data); }

    std::vector<std::string> pack(const fs::path& target) const
    {
        std::vector<std::string> lines;
        FILE* tool = popen(concat({(tree / "tools/pack").string(), " ", target.string(), " 2>&1"}).c_str(), "r");
        for (char line[1000]; std::fgets(line, sizeof line, tool);)
            lines.emplace_back(line, std::string_view(line).find('\n'));
        EXPECT_EQ(pclose(tool) == 0, lines.empty());
        return lines;
    }

    std::vector<std::string> check() const { return pack("--check"); }

    const fs::path tree = device::TestDevice::newFolder(), content = tree / "content";
};

} // namespace

TEST_F(ContentSlips, areFoundWithTheirPlaceAndWhatIsRight)
{
    std::vector<testing::Matcher<std::string>> answers;
    for (const auto& [file, key, make] : cases) {
        const Value data = parseJson(device::readFile(content / file));
        const Value record = lastWith(key, data);
        if (record.isAbsent()) // Promotions and news come and go.
            continue;
        const std::string place = concat({"content/", file.substr(0, file.find('/')), ": "});
        answers.push_back(testing::AllOf(testing::StartsWith(place), testing::EndsWith(make(record, key))));
        write(file, data);
    }
    EXPECT_THAT(check(), testing::UnorderedElementsAreArray(answers));
}

TEST_F(ContentSlips, ofFormAreFoundInAnyFileWithTheirLine)
{
    std::ofstream(content / "barn.layout") << "{\"barn\": {}\n\"mill\": {}}";
    EXPECT_THAT(check(), testing::ElementsAre(testing::EndsWith("barn.layout:2: Expecting ',' delimiter")));
}

TEST_F(ContentSlips, areFoundInTutorials)
{
    std::ofstream(content / "barn.sequence") << R"({"fillBarn": {"actons": ["waitForCalm"]}})";
    EXPECT_THAT(check(), testing::ElementsAre(R"(content/barn.sequence: fillBarn: The game knows no "actons" here.)"));
}

TEST_F(ContentSlips, areNoneInAContestForHappyPlants)
{
    const Value contests = parseJson(device::readFile(content / "contests.json"));
    Value condition = lastWith("classType", contests);
    condition.set("classType", "HappinessCondition");
    condition.set("args", parseJson(R"([{"plantId": "any", "count": 1}])"));
    write("contests.json", contests);
    EXPECT_THAT(check(), testing::IsEmpty());
}

TEST_F(ContentSlips, areNoneInAFarmThatWasPlayed)
{
    const Value farm = parseJson(device::readFile(projectFile("tests/support/farms/level20.json")))["record"];
    write("newPlayer.json", farm);
    write("zodav.json", farm);
    EXPECT_THAT(check(), testing::IsEmpty());
}

TEST_F(ContentSlips, areToldAtEachPackAlthoughItSkipsWhatHasNotChanged)
{
    const fs::path packed = tree / "packed", settings = packed / "settings-en.json";
    EXPECT_THAT(pack(packed), testing::IsEmpty());
    const fs::file_time_type time = fs::last_write_time(settings);
    EXPECT_THAT(pack(packed), testing::IsEmpty());
    EXPECT_EQ(fs::last_write_time(settings), time);

    // As after the user's cache was cleared.
    const fs::path picture = packed / "assets/textures/mobile/icons.png";
    fs::remove(picture);
    fs::create_symlink("removed.png", picture);
    EXPECT_THAT(pack(packed), testing::IsEmpty());
    EXPECT_TRUE(fs::exists(picture));

    // Whoever plays in a language that was withdrawn would keep the numbers of that day. English stands in for it.
    device::writeFile(packed / "settings-nl.json", "{}");
    Value sources = parseJson(device::readFile(content / "settings.json"));
    sources.set("allowedLanguages", Value::list({"de"}));
    write("settings.json", sources);
    EXPECT_THAT(pack(packed), testing::IsEmpty());
    EXPECT_FALSE(fs::exists(packed / "settings-nl.json"));
    EXPECT_TRUE(fs::exists(settings));

    write("news.json", Value::record());
    for (int start = 0; start < 2; ++start)
        EXPECT_THAT(pack(packed), testing::ElementsAre(R"(content/news.json: "messageId" is missing.)"));
}
