#include "tests/support/Holdings.h"

#include "base/Convert.h"
#include "base/Text.h"
#include "tests/support/ContentUpdate.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SavedParts.h"
#include "zezuvuro/data/serialization/jobs/JobInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/data/static/AwardData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

std::string nameOfReward(std::string_view type, std::string_view item)
{
    if (type == "currency" || type == "guano" || type == "experience")
        return std::string(type == "currency" ? item : type);
    if (type == "mysterySeed")
        return "mystery seeds";
    if (type == "potUpgrade")
        return "pots";
    if (type == "raccoonContraption")
        return "person 31";
    if (type == "slacker")
        return concat({"person ", item});
    if (type == "gizmo") // The second one is a card.
        return concat({"card ", item});
    if (type.empty() || type == "stash" || type == "storage")
        return concat({"item ", item});
    return concat({type, " ", item});
}

constexpr double million = 1e6; // More than is ever counted before the next level or step.

/// How far a quest or an achievement is.
double progressOf(const Value& quest)
{
    double progress = million;
    for (const char* step : {"currentStepNum", "tierNumber", "rewardIndex"})
        progress += million * numberOr(quest, step, 0);
    forEachMember(quest, [&](const Value& record, std::string_view key) {
        if (key == "count")
            progress += toNumber(record[key]);
    });
    return progress;
}

} // namespace

Holdings Holdings::now()
{
    Value record = CoreEngine::playerInfo()->serialize();
    SavedParts::save(record);
    return Holdings(record);
}

std::string Holdings::nameOf(const AwardData& award)
{
    return nameOfReward(award.type().word(), award.item);
}

std::string Holdings::nameOfSale(const Value& slot)
{
    return concat({"sale of ", toInt(slot["quantity"]), " ", toText(slot["itemId"]), " for ", toInt(slot["price"])});
}

double Holdings::operator[](const std::string& name) const
{
    const auto found = _amounts.find(name);
    return found == _amounts.end() ? 0 : found->second;
}

std::string Holdings::lossesSince(const Holdings& before, const Amounts& spent, const Amounts& earned) const
{
    Amounts expected = before._amounts;
    for (const auto& [name, amount] : spent)
        expected[name] -= amount;
    for (const auto& [name, amount] : earned)
        expected[name] += amount;
    for (const auto& [name, due] : before._dues)
        if (const double lost = expected[name] - (*this)[name]; lost > 0) {
            expected[name] -= lost;
            for (const auto& [other, amount] : due)
                expected[other] += lost * amount;
        }
    std::string losses;
    for (const auto& [name, amount] : expected)
        if ((*this)[name] < amount)
            losses += concat({"  ", name, ": ", (*this)[name], " instead of ", amount, "\n"});
    return losses;
}

std::string Holdings::changesSince(const Holdings& before, double times) const
{
    Amounts changes = _amounts;
    for (const auto& [name, amount] : before._amounts)
        changes[name] -= amount;
    std::string lines;
    for (const auto& [name, change] : changes)
        if (change != 0)
            lines += concat({"  ", name, ": ", change / times, "\n"});
    return lines;
}

Holdings::Holdings(const Value& record)
{
    addStores(record);
    addPeople(record);
    addGrowRoom(record);
    addBuildings(record);
    addProgress(record);
}

void Holdings::addRewards(const Value& rewards)
{
    for (const Value& reward : rewards.items())
        _amounts[nameOfReward(toText(reward["type"]), toText(reward["item"]))] += toNumber(reward["quantity"]);
}

void Holdings::addStores(const Value& record)
{
    for (const char* currency : {"coins", "zizazuvi", "guano", "karma"})
        _amounts[currency] += toNumber(record[currency]);
    _amounts["mystery seeds"] += toNumber(record["mysterySeedCount"]);
    for (const auto& [store, kind] : {std::pair("stash", "item "), {"storage", "item "},
             {"decorationStorage", "decoration "}, {"upgradeCards", "card "}})
        for (const Value& item : record[store].items())
            _amounts[concat({kind, toText(item["id"])})] += toNumber(item["quantity"]);
    for (const Value& tile : record["plotList"]["tileList"].items())
        _amounts[concat({"decoration ", toText(tile["staticDataKey"])})] += 1;
    for (const Value& gizmo : record["gizmos"]["list"].items()) {
        _amounts[concat({"card ", toText(gizmo["dataId"])})] += 1;
        _amounts["levels"] += toNumber(gizmo["level"]);
    }
    addRewards(record["giftItems"]);
    for (const Value& chest : record["gachaChest"]["pendingChests"].items())
        _amounts[concat({"gachaChest ", toText(chest["chestId"])})] += 1;
    for (const Value& sale : record["dispensary"]["slots"].items())
        if (!sale["itemId"].isNothing()) {
            const std::string name = nameOfSale(sale);
            _amounts[name] += 1;
            _dues[name]["coins"] = toNumber(sale["price"]);
        }
    for (const Value& vehicle : record["vehicles"]["vehicleHistory"].items())
        _amounts[concat({"vehicle ", toText(vehicle["id"])})] += toNumber(vehicle["stock"]);
}

void Holdings::addPeople(const Value& record)
{
    for (const Value& worker : record["workers"].items())
        if (worker["id"] != record["busStop"]["workerId"] || worker["state"] != Value(WorkerInfo::WS_IN_PROGRESS))
            _amounts[concat({"person ", toText(worker["dataId"])})] += 1;
    for (const auto& [key, buildings] : record["contraptions"].entries())
        for (const Value& building : buildings.items())
            for (const Value& slot : building["productSlots"].items())
                if (const Value worker = slot["worker"]; worker.isRecord())
                    _amounts[concat({"person ", toText(worker["dataId"])})] += 1;
}

void Holdings::addGrowRoom(const Value& record)
{
    for (const Value& floor : record["growOpFloors"].items()) {
        _amounts["levels"] += toNumber(floor["generatorLevel"]) + static_cast<double>(floor["plotList"].size());
        for (const Value& plot : floor["plotList"].items()) {
            _amounts["levels"] += toNumber(plot["waterPumpLevel"]) + toNumber(plot["growLightLevel"]);
            _amounts["pots"] += toText(plot["potDataId"]) == "gold";
            addPlant(plot);
        }
    }
    for (const Value& plant : record["plantMasteries"].items()) {
        const Value mastery = plant["mastery"];
        _amounts[concat({"mastery of ", toText(plant["id"])})] =
            1000 * toNumber(mastery["masteryLevel"]) + toNumber(mastery["thresholdReached"]);
    }
}

void Holdings::addPlant(const Value& plot)
{
    if (!plot.isRecord() || plot["plantId"].isNothing())
        return;
    const std::string plant = toText(plot["plantId"]), name = concat({"plant ", plant});
    _amounts[name] += 1;
    _dues[name][plant == "mystery_seed" ? "mystery seeds" : concat({"item ", plant})] = 1;
    addPlant(plot["unknownPlant"]);
}

void Holdings::addBuildings(const Value& record)
{
    for (const char* level :
        {"stashLevel", "storageLevel", "decorationStorageLevel", "workerStorageLevel", "busStopLevel"})
        _amounts["levels"] += toNumber(record[level]);
    for (const char* level : {"upgradeLevel", "slotUnlockByZizazuviLevel", "slotUnlockByFriendsLevel"})
        _amounts["levels"] += toNumber(record["dispensary"][level]);
    _amounts["levels"] += toNumber(record["workshop"]["upgradeLevel"]) + toNumber(record["vehicles"]["vehicleLevel"]);
    for (const auto& [key, buildings] : record["contraptions"].entries())
        for (const Value& building : buildings.items()) {
            _amounts["levels"] += toNumber(building["level"]);
            const int active = toInt(building["activeSlot"]);
            if (active <= 0)
                continue;
            const Value slot = building["productSlots"][active];
            const std::string name = concat({"product of ", key.text()}); // Another one if it was withdrawn.
            _amounts[name] += 1;
            for (const Value& input : slot["inputs"].items()) {
                const std::string type(toText(input["type"]));
                _dues[name][nameOfReward(type.empty() ? "stash" : type, toText(input["id"]))] =
                    toNumber(input["quantity"]);
            }
        }
    const Value upgrades = record["upgradeInfo"];
    if (const Value running = upgrades["currentUpgrade"]; running.isRecord() && running["type"] != Value("obstacle")) {
        _amounts["levels"] += 1;
        for (const auto& [item, quantity] : upgrades["price"].entries())
            _dues["levels"][item == "coins" ? "coins" : concat({"item ", item.text()})] = toNumber(quantity);
    }
    _amounts["land"] += static_cast<double>(record["plotList"]["unlockedLand"].size());
}

void Holdings::addProgress(const Value& record)
{
    _amounts["experience"] += million * toNumber(record["level"]) + toNumber(record["experience"]);
    _amounts["population"] += toNumber(record["population"]);
    for (const Value& job : record["jobList"]["list"].items())
        if (toInt(job["jobStatus"]) == JobInfo::JOB_STATUS_COLLECT)
            _amounts["coins"] += toNumber(job["coinsReward"]);
    if (const Value job = record["jobList"]["currentlyDoingJob"]; job.isRecord())
        _amounts["coins"] += toNumber(job["coinsReward"]);

    for (const auto& [part, running] :
        {std::pair("questInfo", "activeChains"), {"achievementInfo", "activeAchievements"}}) {
        for (const auto& [key, times] : record[part]["completed"].entries())
            _amounts[concat({part, " ", key.text()})] += million * million * toNumber(times);
        for (const auto& [key, quest] : record[part][running].entries())
            _amounts[concat({part, " ", key.text()})] += progressOf(quest);
    }
    for (const auto& [key, chain] : record["limitedTimeQuestInfo"].entries())
        _amounts[concat({"chain ", key.text()})] += 1 + toNumber(chain["currentQuestDataListIndex"]);
    for (const auto& [tier, count] : record["karmaTrophies"].entries())
        _amounts[concat({"trophy ", tier.text()})] += toNumber(count);
    for (const Value& result : record["karmaInfo"]["contestResults"].items()) {
        _amounts[concat({"trophy ", toText(result["tier"])})] += 1;
        addRewards(result["rewards"]);
    }
}

} // namespace zezuvuro
