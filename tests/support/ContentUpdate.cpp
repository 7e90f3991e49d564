#include "tests/support/ContentUpdate.h"

#include "base/Text.h"
#include "zezuvuro/data/static/GameDefinitions.h"

#include <algorithm>
#include <cmath>
#include <random>
#include <set>

namespace zezuvuro {

void forEachMember(const Value& value, const std::function<void(Value record, std::string_view key)>& change)
{
    if (value.isRecord())
        for (const auto& [key, member] : value.entries()) {
            change(value, key.text());
            forEachMember(value[key.text()], change);
        }
    for (const Value& item : value.items())
        forEachMember(item, change);
}

namespace {

using Files = ServedContent::Files;

void lowerPrices(const Files& files)
{
    static const std::set<std::string_view> prices{
        "sellPrice", "potbuckPurchaseValue", "cost", "unlockCost1", "unlockCost2", "sellValue", "xp"};
    const auto lower = [](Value record, std::string_view key) {
        if (record[key].isNumber())
            record.set(key, std::max(1.0, std::floor(record[key].number() * 0.8)));
    };
    forEachMember(files.settings["staticData"], [&](Value record, std::string_view key) {
        if (prices.contains(key))
            lower(record, key);
        if (key == "requirements" || key == "maintRequirements")
            for (const auto& [item, amount] : record[key].entries())
                lower(record[key], item.text());
    });
}

void raiseLevels(const Files& files)
{
    static const std::set<std::string_view> levels{"unlockLevel", "playerLevel", "minLevel"};
    forEachMember(files.settings["staticData"], [&](Value record, std::string_view key) {
        if (levels.contains(key) && record[key].isNumber())
            record.set(key, record[key].number() + 3);
    });
}

void extendCalendars(const Files& files)
{
    const auto addToFront = [](Value calendar, const char* name, Value added) {
        Value list = Value::list();
        list.push(added);
        for (const Value& each : calendar[name].items())
            list.push(each);
        calendar.set(name, list);
    };
    Value chain = files.questChains["chains"][2].copy();
    chain.set("key", "newest");
    addToFront(files.questChains, "chains", chain);
    addToFront(files.contests, "contests", files.contests["contests"][2].copy());
}

/// Replaces one record of each kind by a text.
void breakRecords(const Files& files, std::size_t place)
{
    for (const auto& [kind, records] : files.settings["staticData"].entries()) {
        std::vector<Name> keys;
        for (const auto& [key, record] : records.entries())
            keys.push_back(key);
        if (!keys.empty())
            Value(records).set(keys[place % keys.size()], "?");
    }
}

enum class Part { odd, even };

bool isNamedByTheGame(std::string_view kind, std::string_view key)
{
    static const std::set<std::string> names{"LandSegment 0", "MapItem growOp", "Vehicle 1", "Worker 30", "Worker 31"};
    return names.contains(concat({kind, " ", key}));
}

void withdraw(const Files& files, std::string_view kind, Part part)
{
    Value left = Value::record();
    bool isOdd = false;
    for (const auto& [key, record] : files.settings["staticData"][kind].entries()) {
        isOdd = !isOdd;
        if (isOdd == (part == Part::even) || isNamedByTheGame(kind, key.text()))
            left.set(key, record);
    }
    files.settings["staticData"].set(kind, left);
}

} // namespace

std::vector<ContentUpdate> ContentUpdate::frequent()
{
    return {{"lower prices", lowerPrices}, {"higher levels", raiseLevels}, {"longer calendars", extendCalendars},
        {"broken records", [](const Files& files) { breakRecords(files, 5); }}};
}

std::vector<ContentUpdate> ContentUpdate::withdrawals()
{
    std::vector<ContentUpdate> updates;
    for (const auto& [kind, type] : GameDefinitions::sections())
        for (const auto& [name, part] : {std::pair("Odd", Part::odd), {"Even", Part::even}})
            if (kind != "fonts") // There is no text without a font.
                updates.push_back({concat({"without", name, kind}),
                    [=](const Files& files) { withdraw(files, kind, part); }, kind == "Item"});
    // Every second worker has the same trades. Without one of each trade, somebody else can take the free places.
    updates.push_back({"withoutOneWorkerOfEachTrade", [](const Files& files) {
                           for (const char* worker : {"1", "2", "3", "4", "157", "158", "159", "160"})
                               Value(files.settings["staticData"]["Worker"]).remove(worker);
                       }});
    return updates;
}

std::vector<ContentUpdate> ContentUpdate::calendars()
{
    const auto slips = [](const Files& files) {
        Value(files.chests["shoebox"][0][0]).set("quantity", "many");
        Value(files.chests["shoebox"][1][0]).set("item", "nial");
        Value(files.chests).set("grandmas_trunk", "?");
        for (const Value& contest : files.contests["contests"].items()) {
            Value(contest["actions"]).replace(0, "?");
            Value(contest["tiers"]["gold"]).remove("percent");
            Value(contest["tiers"]).set("silver", "?");
        }
        for (const Value& chain : files.questChains["chains"].items())
            Value(chain["questIdList"]).replace(1, "misspelt");
    };
    return {{"withoutChests",
                [](const Files& files) {
                    for (const auto& [key, chest] : files.chests.copy().entries())
                        Value(files.chests).remove(key.text());
                }},
        {"withoutContests", [](const Files& files) { Value(files.contests).set("contests", Value::list()); }},
        {"withoutContestCalendar", [](const Files& files) { Value(files.contests).remove("firstStart"); }},
        {"withoutQuestChains", [](const Files& files) { Value(files.questChains).set("chains", Value::list()); }},
        {"slipsInCalendars", slips}};
}

namespace {

/// What a slip of the finger makes of it.
Value wrongValue(const Value& right, std::size_t way)
{
    if (way % 4 == 0)
        return nullptr;
    if (right.isNumber())
        return way % 4 == 1 ? 0 : right.number() * (way % 4 == 2 ? 100 : 0.1);
    if (right.isText())
        return concat({right.text(), "x"});
    return right.isFlag() ? Value(!right.flag()) : right.isList() ? Value::list() : Value::record();
}

} // namespace

ContentUpdate ContentUpdate::slips(unsigned seed)
{
    const auto apply = [seed](const Files& files) {
        std::mt19937 random(seed);
        for (const auto& [kind, records] : files.settings["staticData"].entries())
            for (const auto& [key, record] : records.entries()) {
                if (kind == "fonts" || records.size() < 2 || !record.isRecord() || record.size() == 0
                    || isNamedByTheGame(kind.text(), key.text()) || random() % 5 > 0)
                    continue;
                std::vector<Name> members;
                for (const auto& [memberKey, value] : record.entries())
                    members.push_back(memberKey);
                const Name member = members[random() % members.size()];
                Value(record).set(member, wrongValue(record[member], random()));
            }
    };
    return {concat({"slips", seed}), apply, true};
}

} // namespace zezuvuro
