#include "base/Text.h"
#include "device/Folder.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

#include <cstdio>
#include <fstream>

namespace {

namespace fs = std::filesystem;
using namespace base;

/// In place of `right` an author writes `wrong`, and reads `answer`.
struct Slip {
    std::string file, right, wrong, answer;
};

const Slip slips[] = {
    // Missing keys
    {"questChains.json", R"("key": "tea", )", "", R"(chains: entry 1: "key" is missing.)"},
    {"contests.json", R"("percent": 5, "minKarma": 2000)", R"("minKarma": 2000)",
        R"(contests: Green thumbs: tiers: emerald: "percent" is missing.)"},
    {"contests.json", R"("itemId": "butter", "saleLocation": "jobBoard")", R"("itemId": "butter")",
        R"(contests: Bread and butter: actions: deliverButter: condition: args: entry 1: "saleLocation" is missing.)"},
    {"chests.json", R"("minQuantity": 2, "maxQuantity": 5, "weight": 20)", R"("minQuantity": 2)",
        R"(grandmas_trunk: entry 3: entry 1: "maxQuantity" is missing.)"},
    {"promotions.json", R"(, "everySeconds": 604800)", "", R"(builder: "everySeconds" is missing.)"},

    // Misspelt ones
    {"questChains.json", "lengthSeconds", "lenghtSeconds", R"("lenghtSeconds" has to be called "lengthSeconds".)"},
    {"chests.json", "shoebox", "shobox", R"("shobox" has to be called "shoebox".)"},
    {"contests.json", R"("remark": "Market days")", R"("remark": "Market days", "prize": 5)",
        R"(contests: Market days: The game knows no "prize" here.)"},
    {"settings.json", "allowedLanguages", "alowedLanguages",
        R"("alowedLanguages" has to be called "allowedLanguages".)"},
    {"newPlayer.json", "stashLevel", "stashLevle", R"(The game knows no "stashLevle" here.)"},
    {"zodav.json", "giftAlert", "giftAlarm", R"(The game knows no "giftAlarm" here.)"},
    {"definitions/Item/goods.json", R"("flour": {)", R"("flour": {"sellprize": 3, )",
        R"(content/definitions: Item: flour: The game knows no "sellprize" here.)"},

    // Values of another kind
    {"contests.json", R"("groupSize": 25)", R"("groupSize": "25")",
        R"(groupSize has to be a whole number from 1, not "25".)"},
    {"contests.json", R"("percent": 20, "minKarma": 700)", R"("percent": 0, "minKarma": 700)",
        "contests: Market days: tiers: gold: percent has to be a number above 0, not 0."},
    {"questChains.json", R"(["moo_clover", "moo_butter", "moo_cheese"])", R"("moo_clover")",
        R"(chains: moo: questIdList has to be a list, not "moo_clover".)"},
    {"questChains.json", R"(["spa_oil", "spa_honey", "spa_towels"])", "[]",
        "chains: spa: questIdList has to list something."},
    {"newPlayer.json", R"("level": 1)", R"("level": null)", "level has to be a whole number from 1, not null."},
    {"definitions/Item/materials.json", R"("sellPrice": 15)", R"("sellPrice": [15])",
        "content/definitions: Item: plank: sellPrice has to be a number or nothing, not [15]."},
    {"definitions/tweakables/economy.json", "startingCoins", "startCoins",
        R"(content/definitions: tweakables: "startCoins" has to be called "startingCoins".)"},

    // Names that nothing defines
    {"chests.json", R"("item": "brick_hen")", R"("item": "brick_hon")",
        R"(item has to be a key of definitions/Gizmo, not "brick_hon". Is it "brick_hen"?)"},
    {"chests.json", R"("type": "slacker", "item": "13")", R"("type": "slaker", "item": "13")",
        R"(type has to be a kind of reward, not "slaker". Is it "slacker"?)"},
    {"contests.json", R"("itemId": "bread")", R"("itemId": "braed")",
        R"(itemId has to be "any", "any_bud", "any_material" or a key of definitions/Item, not "braed". Is it "bread"?)"},
    {"contests.json", R"("conditionId": 10)", R"("conditionId": 99)",
        "conditionId has to be the number of a text KARMA_ACTION_…_DESCRIPTION, not 99."},
    {"promotions.json", R"("product": "promo_builder")", R"("product": "promo_bilder")",
        R"(product has to be a key of definitions/PurchasableHardCurrency or definitions/PurchasableSoftCurrency, not "promo_bilder". Is it "promo_builder"?)"},
    {"news.json", "news_moving.png", "moving.png",
        R"(img has to be a file of textures/mobile/news, not "moving.png". Is it "news_moving.png"?)"},
    {"zodav.json", R"("plantId":"humble_orchid")", R"("plantId":"humble_daisy")",
        R"(plantId has to be a key of definitions/Plant or nothing, not "humble_daisy". Is it "humble_orchid"?)"},
};

void writeSlip(const fs::path& content, const Slip& slip)
{
    std::string text = device::readFile(content / slip.file);
    const std::size_t place = text.find(slip.right);
    ASSERT_NE(place, text.npos) << slip.file << " has no " << slip.right;
    std::ofstream(content / slip.file) << text.replace(place, slip.right.size(), slip.wrong);
}

std::vector<std::string> check(const fs::path& content)
{
    std::vector<std::string> lines;
    FILE* tool = popen(concat({projectFile("tools/pack"), " --check ", content.string(), " 2>&1"}).c_str(), "r");
    for (char line[1000]; std::fgets(line, sizeof line, tool);)
        lines.emplace_back(line, std::string_view(line).find('\n'));
    EXPECT_EQ(pclose(tool) == 0, lines.empty());
    return lines;
}

} // namespace

TEST(ContentSlips, areFoundWithTheirPlaceAndWhatIsRight)
{
    const fs::path source = projectFile("content"), content = device::TestDevice::newFolder();
    fs::copy(source / "definitions", content / "definitions", fs::copy_options::recursive);
    for (const fs::directory_entry& entry : fs::directory_iterator(source))
        if (entry.is_regular_file())
            fs::copy(entry, content / entry.path().filename());
        else if (entry.path().filename() != "definitions")
            fs::create_directory_symlink(entry, content / entry.path().filename());
    EXPECT_THAT(check(content), testing::IsEmpty());

    std::vector<testing::Matcher<std::string>> answers;
    for (const Slip& slip : slips) {
        writeSlip(content, slip);
        const std::string folder = slip.file.substr(0, slip.file.find('/'));
        answers.push_back(
            testing::AllOf(testing::StartsWith("content/" + folder + ": "), testing::EndsWith(slip.answer)));
    }
    EXPECT_THAT(check(content), testing::UnorderedElementsAreArray(answers));
    fs::remove_all(content);
}
