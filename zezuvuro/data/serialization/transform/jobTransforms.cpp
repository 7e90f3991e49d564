/*
 * Migrates jobs, upgrades, quests, the raccoon and plant masteries in a raw saved record, in
 * place. The functions reach their parts through the readers of RawRecord.h and leave alone what
 * has another form. Their order in the table matters: wrapJobList() turns "jobList" from a list
 * into a record, and both functions that rename the plants of jobs look for the jobs inside that
 * record.
 */
#include "base/Text.h"
#include "zezuvuro/data/serialization/transform/RawRecord.h"
#include "zezuvuro/data/serialization/transform/transforms.h"

#include <optional>

namespace zezuvuro {

namespace {

/// Jobs used to ask for plants only.
void renamePlants(const Value& job)
{
    for (Value wanted : listAt(job, "requirements").items()) {
        if (!wanted.isRecord())
            continue;
        const Value plant = wanted["plant"], plantId = wanted["plantId"];
        if (!plant.isAbsent())
            wanted.set("item", plant);
        // Without a "plantId" the plant serves as the id too, so "item" and "itemId" become equal.
        // The old keys stay.
        if (const Value id = plantId.isAbsent() ? plant : plantId; !id.isAbsent())
            wanted.set("itemId", id);
    }
}

/// Quests used to be identified by their positions in a list. There is no quest 11.
std::optional<std::string> questAt(int place)
{
    if (place < 0 || place > 16)
        return {};
    // Numbers start at 1 and leave out 11: place 9 gives "10", place 10 gives "12" and the last
    // place, 16, gives "18".
    return numberToText(place < 10 ? place + 1 : place + 2);
}

// "12abc" gives 12. Text that does not begin with a digit gives -1, which questAt() turns down.
int leadingNumber(const std::string& text)
{
    const std::string digits = text.substr(0, text.find_first_not_of("0123456789"));
    return digits.empty() ? -1 : toInt32(textToNumber(digits));
}

} // namespace

void wrapJobList(Value record)
{
    const Value jobs = record["jobList"];
    if (!jobs.isList())
        return;
    const Value jobList = Value::record({{"list", jobs}});
    // Copied, not moved: both values also stay at the top of the record.
    copyIfThere(record, "canDoNextJobTime", jobList);
    copyIfThere(record, "currentlyDoingJob", jobList);
    record.set("jobList", jobList);
}

void identifyRunningUpgrade(Value record)
{
    Value info = recordAt(record, "upgradeInfo");
    if (!info.isRecord() || isAnythingAt(info, "currentUpgrade"))
        return;
    const auto equipment = [&](const Value& kind) {
        return Value::record({{"type", "equipment"}, {"subType", kind}, {"floorIndex", toInt(info["floorIndex"])},
            {"plotIndex", toInt(info["plotIndex"])}});
    };
    // The stash counts as a building from here on, and a plot as equipment. With another type
    // nothing is set.
    if (isTextAt(info, "type", "building"))
        info.set("currentUpgrade", Value::record({{"type", "building"}, {"subType", info["buildingType"]}}));
    else if (isTextAt(info, "type", "stash"))
        info.set("currentUpgrade", Value::record({{"type", "building"}, {"subType", "stash"}}));
    else if (isTextAt(info, "type", "equipment"))
        info.set("currentUpgrade", equipment(info["equipmentType"]));
    else if (isTextAt(info, "type", "plot"))
        info.set("currentUpgrade", equipment("plot"));
}

void nameQuests(Value record)
{
    Value quests = recordAt(record, "questInfo");
    if (const Value places = listAt(quests, "completed"); places.isList()) {
        Value completed = Value::record();
        int place = 0;
        // The place also advances past entries that hold nothing, because it alone identifies the
        // quest: with the second of three entries empty, only "1" and "3" are set.
        for (const Value& value : places.items())
            if (const auto quest = questAt(place++); quest && !value.isNothing())
                completed.set(*quest, value);
        quests.set("completed", completed);
    }
    // Must run only once for a record: "10" becomes "12", and a second run would make that "14". A
    // key without a valid leading number stays.
    const auto rename = [](Value chain) {
        if (chain.isRecord())
            if (const auto quest = questAt(leadingNumber(toText(chain["dataKey"]))))
                chain.set("dataKey", *quest);
    };
    // The chains may be a record or a list, so at most one of these two loops has something to
    // rename.
    for (const auto& [name, chain] : recordAt(quests, "activeChains").entries())
        rename(chain);
    for (const Value& chain : listAt(quests, "activeChains").items())
        rename(chain);
}

void startRaccoonAtLevelOne(Value record)
{
    const Value raccoons = listAt(recordAt(record, "contraptions"), "raccoon");
    Value raccoon = raccoons.size() > 0 ? raccoons[0] : Value();
    if (!raccoon.isRecord() || raccoon["level"] != Value(0))
        return;
    raccoon.set("level", 1);
    // The new first slot moves the others up by one, so an "activeSlot" of 0 has to become 1 to
    // mean the same slot.
    if (Value slots = listAt(raccoon, "productSlots"); slots.isList())
        slots.insert(0, Value::record());
    if (raccoon["activeSlot"] == Value(0))
        raccoon.set("activeSlot", 1);
}

void renamePlantsOfJobs(Value record)
{
    for (const Value& job : listAt(recordAt(record, "jobList"), "list").items())
        renamePlants(job);

    for (const Value& tutorial : listAt(recordAt(record, "tutorialInfo"), "activeTutorials").items()) {
        if (!isTextAt(tutorial, "key", "startTutorial"))
            continue;
        const Value queue = recordAt(recordAt(tutorial, "value"), "sequenceQueue");
        // These jobs do not exist yet, they are data of actions still waiting in the tutorial.
        // They get only "item", no "itemId".
        for (const Value& action : listAt(queue, "actions").items())
            if (isTextAt(action, "cls", "com.zezuzudedodoruvazu.zezuvuro.core.action::CreateJobAction"))
                for (Value wanted : listAt(recordAt(action, "data"), "requirements").items())
                    if (wanted.isRecord() && truthy(wanted["plant"]))
                        wanted.set("item", wanted["plant"]);
    }
}

void shortenPlotKeys(Value record)
{
    for (Value upgrade : listAt(recordAt(record, "upgradeInfo"), "recentUpgrades").items()) {
        const std::string key = upgrade.isRecord() ? toText(upgrade["plotDataKey"]) : "";
        // Keeps only what follows the last underscore: "a_b_7" becomes "plot7". A key without an
        // underscore stays, so a second run changes nothing.
        if (const std::size_t mark = key.rfind('_'); mark != key.npos)
            upgrade.set("plotDataKey", "plot" + key.substr(mark + 1));
    }
}

void renamePlantsOfRunningJob(Value record)
{
    renamePlants(recordAt(recordAt(record, "jobList"), "currentlyDoingJob"));
}

void renameCoinPlant(Value record)
{
    for (Value mastery : listAt(record, "plantMasteries").items())
        if (isTextAt(mastery, "id", "acapulco_gold"))
            mastery.set("id", "coin_plant");
}

} // namespace zezuvuro
