#include "corvex/core/ObjectConstructor.h"
#include "corvex/data/condition/Condition.h"
#include "corvex/data/FontData.h"
#include "tests/support/GameContent.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/SmallWorld.h"
#include "tests/zezuvuro/data/static/DefinitionsFixture.h"
#include "zezuvuro/data/serialization/quests/AchievementInfo.h"
#include "zezuvuro/data/serialization/rewards/ConsolidatedAwards.h"
#include "zezuvuro/data/static/AchievementData.h"
#include "zezuvuro/data/static/CharacterData.h"
#include "zezuvuro/data/static/ContraptionData.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/static/GameDefinitions.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/JobData.h"
#include "zezuvuro/data/static/LandSegmentData.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/MysterySeedData.h"
#include "zezuvuro/data/static/ObstacleData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/data/static/PotData.h"
#include "zezuvuro/data/static/PurchasableData.h"
#include "zezuvuro/data/static/QuestData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/data/static/VehicleData.h"
#include "zezuvuro/data/static/WorkerTaskData.h"
#include "zezuvuro/start/CustomObjectConstructorCore.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestItemData.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

using namespace zezuvuro;
namespace fs = std::filesystem;

namespace {

const fs::path content = projectFile("content");

std::string readFile(const fs::path& path)
{
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

/// What the project has under a kind of name: "picture butter", "layout mill", "puppet bossy_basil".
std::set<std::string> findFiles()
{
    std::set<std::string> found;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(
             packedContent() + "/assets", fs::directory_options::follow_directory_symlink)) {
        const fs::path& path = entry.path();
        if (path.extension() == ".png")
            found.insert("picture " + path.stem().string());
        if (path.extension() == ".pup")
            found.insert("puppet " + path.stem().string());
        if (path.extension() == ".layout")
            for (auto [name, layout] : parseJson(readFile(path)).entries())
                found.insert("layout " + std::string(name.text()));
        if (path.extension() == ".xml") {
            std::string atlas = readFile(path);
            for (std::size_t at = 0; (at = atlas.find("<SubTexture name=\"", at)) != std::string::npos; ++at)
                found.insert("picture " + atlas.substr(at + 18, atlas.find('"', at + 18) - at - 18));
        }
    }
    return found;
}

} // namespace

/// Everything that content names has to be there.
class ContentTest : public DefinitionsTest, FailureReporter {
protected:
    void SetUp() override
    {
        Runtime::current().provide<ObjectConstructor>(make<CustomObjectConstructorCore>());
        settings = parseJson(readFile(packedContent() + "/settings-en.json"));
        texts = settings["localization"]["localization"]["dictionary"];
        GameDefinitions::addSettings(settings);
    }

    /// Calls check(record) for each; what that finds missing is reported with file and key.
    template <class T> void each(const std::string& section, auto check)
    {
        EXPECT_FALSE(allDefinitions<T>().empty()) << section;
        for (const Ref<T>& record : allDefinitions<T>()) {
            place = concat({fileOf(section, record->key()), ": ", record->key()});
            check(*record);
        }
    }
    void eachOf(const std::string& section, auto check)
    {
        for (auto [key, record] : settings["staticData"][section].entries()) {
            place = concat({fileOf(section, std::string(key)), ": ", key.text()});
            check(std::string(key), record);
        }
    }
    static std::string fileOf(const std::string& section, const std::string& key)
    {
        fs::path folder = content / "definitions" / section;
        std::string quoted = concat({"\"", key, "\": "});
        for (const fs::directory_entry& file : fs::directory_iterator(folder))
            if (readFile(file.path()).find(quoted) != std::string::npos)
                return fs::relative(file.path(), content.parent_path()).string();
        return fs::relative(folder, content.parent_path()).string(); // Numbered lists have no keys.
    }

    void needs(bool isThere, std::initializer_list<TextPart> what)
    {
        if (!isThere)
            missing.push_back(concat({place, ": ", concat(what)}));
    }
    template <class T> void link(std::string_view key)
    {
        needs(!!findDefinition<T>(key), {typeName(typeid(T)), " ", key});
    }
    void link(std::string_view section, std::string_view key)
    {
        needs(settings["staticData"][section].has(key), {section, " ", key});
    }
    void text(std::string_view id)
    {
        needs(texts.has(id) && (texts[id].isList() || !toText(texts[id]).empty()), {"text ", id});
    }
    void name(std::string_view kind, std::string_view name)
    {
        std::string used = concat({kind, " ", name});
        needs(files.contains(used) || (kind == "class" && ObjectConstructor::instance()->find(name)), {used});
    }
    void item(std::string_view id)
    {
        if (typeOfItem(id).empty())
            link<ItemData>(id);
    }
    /// Orders ask for an item from its unlockLevel on.
    void makes(std::string_view id, int unlockLevel)
    {
        link<ItemData>(id);
        if (const Ref<ItemData> made = findDefinition<ItemData>(id); made && made->jobBoardWeight > 0)
            needs(unlockLevel <= made->unlockLevel, {"an item ", id, " that is not unlocked earlier"});
    }
    void costs(const std::vector<InputResourceData>& all)
    {
        for (const InputResourceData& cost : all)
            item(cost.item);
    }
    void award(const Ref<AwardData>& award)
    {
        if (award->isAnyOfType(
                {"stash", "storage", "currency", "experience", "guano", "mysterySeed", "mysteryBox", ""}))
            item(award->item);
        else if (award->isAnyOfType({"card", "gizmo"}))
            link<GizmoData>(award->item);
        else if (award->type() == "decoration")
            link<DecorationData>(award->item);
        else if (award->type() == "gachaChest")
            link<GachaChestData>(award->item);
        else if (award->isAnyOfType({"worker", "slacker", "raccoonContraption"}))
            link<WorkerData>(award->item);
        else if (award->type() == "vehicle")
            link<VehicleData>(award->item);
        else if (award->type() == "potUpgrade")
            link<PurchasableHardCurrencyData>(award->item);
        else
            needs(false, {"award type ", award->type().word()});
        if (!award->isAnyOfType(
                {"gizmo", "card", "decoration", "gachaChest", "slacker", "worker"})) // These have widgets.
            name("picture", award->icon());
    }
    void expectNothingMissing()
    {
        std::string lines;
        for (const std::string& line : missing)
            lines += line + "\n";
        EXPECT_TRUE(missing.empty()) << "What a record or the game names has to be there:\n" << lines;
        missing.clear();
    }

    void onFailure(const Error& error) override { missing.push_back(error.message()); }

    Value settings;
    Value texts;
    std::string place;
    std::vector<std::string> missing;
    std::set<std::string> files = findFiles();
};

TEST_F(ContentTest, everyNameResolves)
{
    each<ItemData>("Item", [&](const ItemData& data) {
        name("picture", data.icon);
        text(data.key());
        text(data.key() + "_PLURAL");
        if (!data.character.empty())
            link<CharacterData>(data.character);
        if (data.jobBoardWeight > 0)
            link<JobItemSettingsData>(data.key());
    });
    each<JobItemSettingsData>("JobItemSettings", [&](const JobItemSettingsData& data) { link<ItemData>(data.key()); });
    each<CharacterData>("Character", [&](const CharacterData& data) {
        text(data.nameId());
        name("picture", CharacterData::getUrlByName(data.key()));
    });
    each<PlantData>("Plant", [&](const PlantData& data) {
        text(data.key());
        name("picture", data.icon);
        name("puppet", data.key());
        if (data.yieldType == "buds" && data.key() != "mystery_seed")
            makes(data.key(), data.unlockLevel);
    });
    each<MysterySeedData>("MysterySeed", [&](const MysterySeedData& data) { link<PlantData>(data.plant); });
    each<UpgradeData>("Upgrade", [&](const UpgradeData& data) {
        name("picture", data.icon);
        text(data.untranslatedName());
        costs(data.requirements);
        if (!data.layout.empty())
            name("layout", data.layout);
        for (int plot = 1; data.generator && plot <= data.generator->plotEnd; ++plot)
            needs(plot < data.generator->plotStart || data.generator->plot(plot), {"plot ", plot});
        if (data.product) {
            for (const ContraptionItemData& input : data.product->inputs)
                for (const std::string& id : input.itemIds)
                    item(id);
            for (const std::string& id : data.product->output.itemIds)
                makes(id, data.unlockLevel);
            costs(data.product->maintenanceInputResources);
            text(concat({data.type, "_", data.level - 1, "_product"}));
        }
    });
    each<ContraptionData>("Contraption", [&](const ContraptionData& data) {
        text(data.key());
        if (!data.initialWorkerId.empty())
            link<WorkerData>(data.initialWorkerId);
        needs(!!data.getUpgradeDataForLevel(1), {"level 1"});
    });
    for (const Ref<ContraptionData>& building : ContraptionData::getBuildings()) {
        place = concat({fileOf("Contraption", building->key()), ": ", building->key()});
        link<MapItemData>(building->key());
        name("layout", building->key() + "ContraptionDialog");
        text(concat({"CONTRAPTION_", building->key(), "_FIRST_VISIT_POPUP"}));
        text("TOOLTIP_CONTRAPTION_" + building->key());
        for (int level = 1; level < building->getTotalSlotCount(); ++level)
            text(concat({"UPGRADE_DESCRIPTION_", toUpperCase(building->key()), "_LVL", level}));
    }
    each<WorkerData>("Worker", [&](const WorkerData& data) {
        text(data.nameId());
        text(data.personalityTextId());
        text(data.descriptionTextId());
        if (!data.contraption.empty())
            link<ContraptionData>(data.contraption);
        if (data.slackerData.itemAmount > 0)
            award(make<AwardData>(data.slackerData.itemType, data.slackerData.itemId, 1));
        costs(data.slackerData.maintenanceInputResources);
    });
    each<MapItemData>("MapItem", [&](const MapItemData& data) {
        if (Value layout = data.data()["layout"]; layout.isText())
            name("layout", layout.text());
    });
    each<ObstacleData>("Obstacle", [&](const ObstacleData& data) {
        name("picture", data.icon);
        text(concat({"OBSTACLE_", data.obstacleId, "_NAME"}));
        text(concat({"OBSTACLE_", data.obstacleId, "_DESCRIPTION"}));
        link<MapItemData>(data.key());
        costs(data.requirements);
        needs(!typeOfItem(data.removalReward).empty(), {"something to take in place of ", data.removalReward});
    });
    each<DecorationData>("Decoration", [&](const DecorationData& data) {
        text(concat({"DECORATION_", data.key(), "_NAME"}));
        link<MapItemData>(data.key());
    });
    each<LandSegmentData>("LandSegment", [&](const LandSegmentData& data) {
        text(concat({"LAND_", toUpperCase(data.name), "_NAME"}));
        for (const std::string& needed : data.unlockLandSegments)
            link<LandSegmentData>(needed);
        for (const std::string& currency : {data.unlockCurrency1, data.unlockCurrency2, data.unlockCurrency3})
            if (!currency.empty())
                item(currency);
    });
    each<GizmoData>("Gizmo", [&](const GizmoData& data) {
        text(data.nameId());
        text(data.descriptionTextId());
        link<MapItemData>(data.key());
        needs(data.getMaxLevel() == static_cast<int>(data.data()["levels"].size()), {"card steps for all levels"});
        for (int level = 1; level <= data.getMaxLevel(); ++level) {
            award(data.getLevelData(level)->output());
            costs(data.getLevelData(level)->inputs);
            costs(data.getLevelData(level)->maintenanceInputResources);
        }
    });
    each<VehicleData>("Vehicle", [&](const VehicleData& data) {
        text(concat({"VEHICLE_", data.key(), "_NAME"}));
        text(concat({"VEHICLE_", data.key(), "_DESCRIPTION"}));
        name("picture", data.assetName + "Icon");
    });
    each<PlayerLevelData>("PlayerLevel", [&](const PlayerLevelData& data) {
        for (const Ref<AwardData>& reward : data.rewards())
            award(reward);
    });
    each<QuestData>("Quest", [&](const QuestData& data) {
        text(data.nameTextId());
        if (data.isJobQuest())
            link<WorkerData>(data.character);
        else
            link<CharacterData>(data.character);
        for (int number = 0; number < data.numSteps(); ++number) {
            text(concat({"QUEST", data.id, "_STEP", number, "_DESCRIPTION"}));
            for (const Value& record : data.getStep(number)["completeConditions"].items()) {
                if (!data.isJobQuest()) {
                    const Value hint = record["args"][0]["hintTextId"];
                    needs(hint.isText(), {"hintTextId in step ", number});
                    if (hint.isText())
                        text(hint.text());
                }
            }
            for (const Value& record : data.getStep(number)["awards"].items())
                award(make<AwardData>(record));
        }
    });
    each<AchievementData>("Achievement", [&](const AchievementData& data) {
        for (int tier = 0; tier < data.numOfTiers; ++tier)
            award(data.getTierAwardData(tier));
    });
    each<GachaChestData>("GachaChest", [&](const GachaChestData& data) {
        text(concat({"GACHA_CHEST_", data.key(), "_NAME"}));
        text(concat({"GACHA_CHEST_", data.key(), "_DESC"}));
        for (auto [type, title] : data.teaserTitleLocId.entries()) {
            text("TEASER_HEADER_" + toText(title));
            text(concat({"GACHA_CHEST_", data.key(), "_", type.text(), "_TEASER"}));
            link<GachaChestTeaserCategoryData>(type.text());
        }
    });
    each<GachaChestTeaserCategoryData>("GachaChestTeaserCategory", [&](const GachaChestTeaserCategoryData& data) {
        name("layout", data.layout);
        name("picture", data.icon);
    });
    auto product = [&](const PurchasableData& data) {
        text(data.key());
        text(data.key() + "_DESCRIPTION");
        for (const Ref<AwardData>& sold : data.contents()) {
            award(sold);
            needs(!ItemData::hasMaterialData(sold->item)
                    || ItemData::getItemData(sold->item)->unlockLevel <= data.unlockLevel,
                {"an unlockLevel not below that of ", sold->item});
        }
        if (data.category == "gachaChest")
            link<GachaChestData>(data.itemId);
        if (const Value& looks = data.additionalData; looks.isRecord() && looks.has("icon"))
            name("picture", toText(looks["icon"]));
    };
    each<PurchasableHardCurrencyData>("PurchasableHardCurrency", product);
    each<PurchasableSoftCurrencyData>("PurchasableSoftCurrency", product);

    each<FontData>("fonts", [&](const FontData& data) {
        for (const std::string& path : data.getAllFontAssetPaths()) {
            std::string file = path;
            file.replace(file.find("<platform>"), 10, "mobile");
            needs(fs::exists(content / file), {file});
        }
    });

    auto poolEntries = [&](const Value& pool, std::string_view entriesAre) {
        for (const Value& entry : pool["entries"].items()) {
            link(entriesAre, toText(entry["id"]));
            if (Value icon = entry["icon"]; icon.isText())
                name("picture", icon.text());
            for (const Value& condition : entry["conditions"].items())
                if (const Value needed = condition["args"][0]["item"]; needed.isText())
                    item(needed.text());
        }
        if (const Value jackpot = pool["jackpot"]; jackpot.isText())
            link(entriesAre, jackpot.text());
    };
    eachOf("MysteryBoxPool", [&](const std::string&, const Value& pool) {
        text(toText(pool["title"]));
        poolEntries(pool, "MysteryBoxRewardPool");
    });
    eachOf(
        "MysteryBoxRewardPool", [&](const std::string&, const Value& pool) { poolEntries(pool, "MysteryBoxReward"); });
    eachOf(
        "SpiderMiteRewardPool", [&](const std::string&, const Value& pool) { poolEntries(pool, "SpiderMiteReward"); });
    for (const char* section : {"MysteryBoxReward", "SpiderMiteReward"})
        eachOf(section, [&](const std::string&, const Value& prize) {
            award(make<AwardData>(toText(prize["type"]), toText(prize["item"]), 1));
        });

    const Value chests = parseJson(readFile(content / "chests.json"));
    place = "content/chests.json";
    for (const Ref<GachaChestData>& chest : allDefinitions<GachaChestData>())
        needs(chests[chest->key()].size() > 0, {"chest ", chest->key()});
    for (auto [key, slots] : chests.entries()) {
        place = concat({"content/chests.json: ", key.text()});
        link<GachaChestData>(key);
        const Ref<GachaChestData> chest = GachaChestData::getGachaChestData(key.text());
        if (!chest)
            continue;
        for (const auto& [type, item] :
            GachaChestItemData::fromSummary(*chest, Value::record({{"slots", Value::list({slots})}})))
            needs(chest->showMoreItems || type == "card" || !item.headerLocId.empty(),
                {"showMoreItems, as its dialog does not list ", type});
        for (const Value& prizes : slots.items())
            for (const Value& prize : prizes.items()) {
                award(make<AwardData>(toText(prize["type"]), toText(prize["item"]), intOrThrow(prize, "maxQuantity")));
                needs(make<ConsolidatedAwards>(Value::list({prize}))->getAwards().size() == 1,
                    {"GachaChestTeaserCategory for ", toText(prize["item"])});
            }
    }

    for (const Value& contest : parseJson(readFile(content / "contests.json"))["contests"].items())
        for (auto [tier, terms] : contest["tiers"].entries()) {
            place = concat({"content/contests.json: ", toText(contest["remark"]), ", ", tier.text()});
            for (const Value& prize : terms["rewards"].items())
                award(make<AwardData>(prize));
        }

    place = "content/settings.json";
    for (const Value& tab : settings["cornerStore"]["tabs"].items()) {
        text(toText(tab["id"]));
        for (const Value& element : tab["elements"].items()) {
            text(toText(element["id"]));
            for (const Value& sold : element["products"].items())
                needs(findDefinition<PurchasableHardCurrencyData>(toText(sold))
                        || findDefinition<PurchasableSoftCurrencyData>(toText(sold)),
                    {"product ", toText(sold)});
        }
    }

    expectNothingMissing();
}

TEST_F(ContentTest, hasWhatTheGameNames)
{
    place = "the game";
    for (const char* name :
        {"mailListEnabled", "mailListCooldown", "mailListUrl", "mailListReward", "ratingsPromptEnabled",
            "ratingsPromptLowRatingUrl", "helpUrl", "spidermitesActive", "questSystemEnabled", "tutorialActive",
            "disabledTutorialIds", "maxGrowOpFloors", "limitedTimeQuestAlarmTime", "maxActiveQuests", "startingCoins"})
        link<TweakableData>(name);
    link<PlantData>("mystery_seed");
    link<FontData>("fontData");
    for (const char* key : {"clay", "gold"})
        link<PotData>(key);
    for (const char* key : {"zodav", "voriz"})
        link<CharacterData>(key);
    needs(!CharacterData::getRegularCharacterKeys().empty(), {"customers"});
    for (const char* id : {"22", "30", "31", "raccoon", "157", "158", "159", "160", "1", "2", "3", "4", "5", "6", "9",
             "10", "11", "12", "13", "14", "16", "17", "18", "19", "20", "21", "24", "25", "26", "27", "28"})
        link<WorkerData>(id);
    for (const char* key : {"mill", "bakery", "dairy", "pasture"})
        needs(ContraptionData::getContraptionDataById(key)->getTotalSlotCount() > 3, {"three levels of ", key});
    link<ContraptionData>("raccoon");
    link<GizmoData>("brochizmo");
    for (const char* rarity : {"0", "1", "2", "3", "4"})
        link<GizmoRarityData>(rarity);
    link<VehicleData>("1");
    link<QuestData>("31");
    link<AchievementData>("44");
    for (const char* box : {"letterReward", "dailyReward_1-6", "dailyReward_7"})
        needs(MysteryBoxPoolData::hasPoolDataById(box)
                && MysteryBoxPoolData::getPoolDataById(box)->getNumAvailableEntries() > 0,
            {"a prize in ", box});
    for (const char* type : {"home", "visitor"}) {
        link("SpiderMiteRewardPool", type);
        link("SpiderMiteRule", type);
    }
    for (const char* key :
        {"dispensary", "storage", "jobBoard", "workshop", "karmaTrailer", "busStop", "garage", "growOp", "sleepingBag",
            "offerTile", "bakery", "dairy", "mill", "pasture", "unlockLandSign", "unlockLandSignRight", "slacker"})
        link<MapItemData>(key);
    for (const char* type : {"stash", "storage", "workerStorage", "decorationStorage", "vehicle", "generator", "plot",
             "growLight", "waterPump", "mill", "dairy", "bakery", "pasture", "raccoon"})
        needs(!!UpgradeData::getData(type, 1), {type, " level 1"});
    for (const char* type : {"dispensary", "busStop"})
        needs(!!UpgradeData::getData(type, 0), {type, " level 0"});
    for (int level = 1; level <= PlayerLevelData::getMaxLevel(); ++level) {
        needs(!!PlayerLevelData::getLevelDataForLevel(level), {"player level ", level});
        needs(std::ranges::any_of(JobData::getJobDataForType(0),
                  [&](const Ref<JobData>& job) { return job->minLevel <= level && level <= job->maxLevel; }),
            {"jobs for level ", level});
    }
    for (int floor = 1; floor <= TweakableData::getMaxGrowOpFloors(); ++floor) {
        needs(!!UpgradeData::getData("generator", 1, floor), {"generator of floor ", floor});
        for (const char* type : {"growLight", "waterPump"})
            needs(!!UpgradeData::getData(type, 1, floor - 1), {type, " of floor ", floor});
    }
    WorkerTaskData::getData();
    expectNothingMissing();
}

/// Builds all conditions in the data. One with a misspelt parameter, which would wait for ever, is logged.
void buildConditions(const Value& data)
{
    if (data.isRecord() && toText(data["classType"]).ends_with("Condition")) {
        EXPECT_TRUE(ObjectConstructor::instance()->create<Condition>(data.copy())) << toText(data["classType"]);
        return;
    }
    for (const auto& [key, part] : data.entries())
        buildConditions(part);
    for (const Value& part : data.items())
        buildConditions(part);
}

TEST(ContentConditions, knowTheirParameters)
{
    SmallWorld world(GameContent::read().settings);
    world.load(GameContent::read().newPlayer.copy());
    LogRecorder log;
    const auto check = [&](const std::string& place, auto build) {
        SCOPED_TRACE(place);
        guard(build);
        EXPECT_EQ(log.text(), "");
        log.clear();
    };
    for (const auto& [section, definitions] : GameContent::read().settings["staticData"].entries()) {
        if (section == "Achievement") // The tiers complete the parameters.
            continue;
        for (const auto& [key, definition] : definitions.entries())
            check(concat({section.text(), " ", key.text()}), [&] { buildConditions(definition); });
    }
    for (const Ref<AchievementData>& achievement : allDefinitions<AchievementData>())
        check("Achievement " + achievement->key(), [&] {
            for (int tier = 0; tier < achievement->numOfTiers; ++tier)
                AchievementInfo::createCondition(*achievement, tier);
        });
    check("contests.json", [] { buildConditions(parseJson(readFile(content / "contests.json"))); });
}

TEST_F(ContentTest, whatContestsAndChainsWantDeliveredComesMoreOftenInJobs)
{
    const auto checkFactor = [&](const Value& condition, const char* factor) {
        const Value wanted = condition["args"][0];
        const std::string id = toText(wanted["itemId"]);
        if (wanted["saleLocation"] == "jobBoard" && id != "any")
            needs(numberOr(settings["staticData"]["Item"][id], factor, 0) > 1, {factor, " of ", id});
    };
    for (const Value& contest : parseJson(readFile(content / "contests.json"))["contests"].items()) {
        place = concat({"content/contests.json: ", toText(contest["remark"])});
        if (truthy(contest["applyWeightingMultiplier"]))
            for (const Value& action : contest["actions"].items())
                checkFactor(action["condition"], "weightMultiplierContest");
    }
    for (const Value& chain : parseJson(readFile(content / "questChains.json"))["chains"].items()) {
        place = concat({"content/questChains.json: ", toText(chain["key"])});
        if (!truthy(chain["applyWeightingMultiplier"]))
            continue;
        for (const Value& quest : chain["questIdList"].items())
            for (const Value& step : settings["staticData"]["Quest"][toText(quest)]["steps"].items())
                for (const Value& condition : step["completeConditions"].items())
                    checkFactor(condition, "weightMultiplierLTQ");
    }
    expectNothingMissing();
}

TEST(ContentPictures, haveNamesOfTheirOwn)
{
    std::map<std::string, std::string> atlases; // By picture.
    for (const fs::directory_entry& file :
        fs::recursive_directory_iterator(packedContent() + "/assets/textures/mobile")) {
        if (file.path().extension() != ".xml")
            continue;
        std::istringstream lines(readFile(file.path()));
        for (std::string line; std::getline(lines, line);) {
            const std::size_t start = line.find("<SubTexture name=\"");
            if (start == line.npos)
                continue;
            const std::string name = line.substr(start + 18, line.find('"', start + 18) - start - 18);
            const auto [first, isNew] = atlases.emplace(name, file.path().filename());
            EXPECT_TRUE(isNew) << name << " is in " << first->second << " and in " << file.path().filename();
        }
    }
    EXPECT_FALSE(atlases.empty());
}

TEST_F(ContentTest, landLeavesRoomForEverythingOnIt)
{
    std::map<std::pair<int, int>, std::string> cells;
    std::vector<int> obstacles;
    each<LandSegmentData>("LandSegment", [&](const LandSegmentData& land) {
        int obstaclesHere = 0;
        for (const LandSegmentData::Item& placed : land.mapItems) {
            Ref<MapItemData> data = MapItemData::getMapItemByKey(placed.staticDataKey);
            if (!data) {
                link<MapItemData>(placed.staticDataKey);
                continue;
            }
            obstaclesHere += data->type == "obstacle";
            for (int row = placed.row; row < placed.row + data->rowWidth(); ++row)
                for (int column = placed.column; column < placed.column + data->columnWidth(); ++column) {
                    std::string& cell = cells[{row, column}];
                    needs(cell.empty(), {placed.staticDataKey, " stands on ", cell});
                    cell = placed.staticDataKey;
                    needs(std::ranges::any_of(land.coordinates,
                              [&](const LandSegmentData::Area& area) {
                                  return area.row <= row && row < area.row + area.rows && area.column <= column
                                      && column < area.column + area.columns;
                              }),
                        {placed.staticDataKey, " stands outside of the land"});
                }
        }
        obstacles.push_back(obstaclesHere);
    });
    const Value farm = parseJson(readFile(content / "assets/map/farm.json"));
    const Value layouts = parseJson(readFile(content / "assets/layouts/homeScreen/scenery.layout"));
    place = "content/assets/map/farm.json";
    for (const Value& placed : farm["scenery"].items()) {
        if (!layouts.has(toText(placed[0]))) {
            needs(false, {"layout ", toText(placed[0])});
            continue;
        }
        const Value tile = layouts[toText(placed[0])]["layout"];
        for (int row = 0; row < intOr(tile, "rowWidth", 1); ++row)
            for (int column = 0; column < intOr(tile, "columnWidth", 1); ++column) {
                std::string& cell = cells[{toInt(placed[1]) + row, toInt(placed[2]) + column}];
                needs(cell.empty(), {toText(placed[0]), " stands on ", cell});
                cell = toText(placed[0]);
            }
    }
    expectNothingMissing();
    EXPECT_THAT(obstacles, testing::ElementsAre(7, 5, 6, 9, 6, 6)) << "Stored farms were counted with these.";
}
