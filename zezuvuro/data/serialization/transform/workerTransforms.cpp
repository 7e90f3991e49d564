/*
 * Migrates workers and gizmos in a raw saved record: old worker names become numbers, buildings
 * get an initial worker, and gizmos that occur more than once are merged. numberWorkers() has to
 * run before addInitialWorkers(), because newWorkerId() would turn the numbers written by the
 * latter, which are not text, into 18. Both look only at the first building of each kind, through
 * firstContraptions(). Lists that lose entries in place are walked from the back.
 */
#include "base/saturated.h"
#include "zezuvuro/data/serialization/RecordSigning.h"
#include "zezuvuro/data/serialization/transform/RawRecord.h"
#include "zezuvuro/data/serialization/transform/transforms.h"

#include <algorithm>
#include <functional>
#include <map>

namespace zezuvuro {

namespace {

/// Workers used to be named after their buildings.
int newWorkerId(const Value& oldId)
{
    constexpr int someMiller = 18;
    static const std::map<std::string_view, int> newIds = {{"bakery_female_01", 1}, {"baker02", 1},
        {"bakery_female_04", 2}, {"baker03", 2}, {"bakery_female_06", 3}, {"baker05", 3}, {"bakery_female_08", 4},
        {"baker07", 4}, {"baker08", 4}, {"bakery_male_04", 5}, {"baker01", 5}, {"baker04", 5}, {"bakery_male_07", 6},
        {"baker06", 6}, {"dairy_female_02", 9}, {"dairyWorker03", 9}, {"dairy_female_05", 10}, {"dairyWorker05", 10},
        {"dairy_male_03", 11}, {"dairyWorker01", 11}, {"dairyWorker04", 11}, {"dairy_male_05", 12},
        {"dairyWorker02", 12}, {"dairyWorker09", 12}, {"dairy_male_08", 13}, {"dairyWorker06", 13},
        {"dairy_male_09", 14}, {"dairyWorker07", 14}, {"dairyWorker08", 14}, {"mill_female_03", 16}, {"miller02", 16},
        {"miller05", 16}, {"mill_female_07", 17}, {"miller06", 17}, {"mill_male_02", 19}, {"miller01", 19},
        {"miller03", 19}, {"mill_male_06", 20}, {"miller07", 20}, {"mill_male_10", 21}, {"miller08", 21},
        {"miller09", 21}, {"pasture_cow_01", 24}, {"cow01", 24}, {"cow06", 24}, {"cowLand01", 24}, {"cowLand04", 24},
        {"pasture_cow_02", 25}, {"cow02", 25}, {"cowLand02", 25}, {"cowLand05", 25}, {"pasture_cow_03", 26},
        {"cowLand03", 26}, {"cowLand06", 26}, {"pasture_cow_04", 27}, {"cow03", 27}, {"cow04", 27},
        {"pasture_cow_05", 28}, {"cow05", 28}, {"dezo", 30}, {"raccoon", 31}};
    // An unknown name gives 18, and so does an id that is not text. Numbers are therefore not
    // kept, and a second run would turn every worker into 18.
    const auto found = oldId.isText() ? newIds.find(oldId.text()) : newIds.end();
    return found == newIds.end() ? someMiller : found->second;
}

/// Leaves the signature out: restoring the worker signs it anew.
Value renumbered(const Value& worker)
{
    Value record = Value::record({{"dataId", newWorkerId(worker["dataId"])}});
    // Fields that are not named here are dropped, and a missing one is not made up.
    for (const char* key : {"id", "state", "isSlackerCollectReady", "slackerCollectionTime", "bonusValue"})
        copyIfThere(worker, key, record);
    return record;
}

/// The first building of each kind: there used to be no other.
std::vector<std::pair<Name, Value>> firstContraptions(const Value& record)
{
    std::vector<std::pair<Name, Value>> first;
    for (const auto& [key, contraptions] : recordAt(record, "contraptions").entries())
        if (contraptions.isList() && contraptions.size() > 0 && contraptions[0].isRecord())
            first.emplace_back(key, contraptions[0]);
    return first;
}

void removeTiles(const Value& record, const std::function<bool(const Value&)>& isMeant)
{
    Value tiles = listAt(recordAt(record, "plotList"), "tileList");
    // From back to front, so that a removal does not shift tiles still to be visited.
    // mergeGizmos() also relies on meeting the last tile first.
    for (std::size_t i = tiles.size(); i-- > 0;)
        if (tiles[i].isRecord() && isMeant(tiles[i]))
            tiles.removeAt(i);
}

} // namespace

void numberWorkers(Value record)
{
    if (const Value workers = listAt(record, "workers"); workers.isList()) {
        // Builds a new list instead of removing from the old one. If "workers" is not a list, it
        // stays as it is.
        Value kept = Value::list();
        for (const Value& worker : workers.items())
            if (worker.isRecord() && !isTextAt(worker, "state", "WS_IN_PROGRESS")) // They are in the buildings.
                kept.push(renumbered(worker));
        record.set("workers", kept);
    }
    for (const auto& [key, contraption] : firstContraptions(record))
        for (Value slot : listAt(contraption, "productSlots").items())
            if (const Value worker = recordAt(slot, "worker"); worker.isRecord())
                slot.set("worker", renumbered(worker));
    if (Value dezo = recordAt(record, "dezoInfo"); dezo.isRecord())
        dezo.set("dataId", newWorkerId(dezo["dataId"]));

    if (const Value chains = recordAt(recordAt(record, "questInfo"), "activeChains"); chains.isRecord()) {
        // Only these two chains survive. The raccoon's moves to the key "31", the number that
        // newWorkerId() gives to "raccoon"; other running chains are dropped.
        Value kept = Value::record();
        copyIfThere(chains, "zodav", kept);
        if (const Value raccoon = chains["raccoon"]; !raccoon.isAbsent())
            kept.set("31", raccoon);
        record["questInfo"].set("activeChains", kept);
    }
    if (Value busStop = recordAt(record, "busStop"); busStop.isRecord()) {
        busStop.set("countdown", 1);
        busStop.set("workerId", -1);
    }
    removeTiles(record, [](const Value& tile) {
        return isTextAt(tile, "classType",
            "com.zezuzudedodoruvazu.zezuvuro.data.serialization.isometric.JobChainCharacterTileInfo");
    });
    for (Value gift : listAt(record, "giftItems").items())
        if (isTextAt(gift, "type", "slacker")) {
            const int item = newWorkerId(gift["item"]);
            gift.set("item", item);
            // The item is one of the signed values, so the hash has to be made again from the new
            // number.
            gift.set("hash",
                sign({"slacker", item, toInt(gift["quantity"]), toText(gift["source"]), toNumber(gift["created"]),
                    toNumber(gift["expiry"])}));
        }
}

void addInitialWorkers(Value record)
{
    static const std::map<std::string_view, int> initialWorkers = {
        {"bakery", 158}, {"mill", 157}, {"pasture", 160}, {"dairy", 159}};
    for (const auto& [key, contraption] : firstContraptions(record)) {
        // Made for any building found, even if none gets a worker below.
        if (!record["oneTimeTriggers"].isList())
            record.set("oneTimeTriggers", Value::list());
        const auto initialWorker = initialWorkers.find(key.text());
        // Leaves out kinds without an initial worker, and buildings below level 1.
        if (initialWorker == initialWorkers.end() || toInt(contraption["level"]) < 1)
            continue;
        const Value slots = listAt(contraption, "productSlots");
        std::size_t place = 1; // The first slot makes nothing.
        // Looks for the first slot that is a record and has no worker. If slot 1 is taken and slot
        // 2 is free, the place is 2; if none is free, the building gets no worker.
        while (place < slots.size() && (!slots[place].isRecord() || isAnythingAt(slots[place], "worker")))
            ++place;
        if (place >= slots.size())
            continue;

        // Stops at the largest int instead of overflowing. The new id is stored at once, so that
        // the next building continues from it: after 4, two buildings get 5 and 6.
        const int workerId = saturatedSum(toInt(record["lastWorkerId"]), 1);
        record.set("lastWorkerId", workerId);
        // The worker is put only into the slot, not into "workers", just as numberWorkers() leaves
        // those in progress.
        slots[place].set("worker",
            Value::record({{"isSlackerCollectReady", false}, {"slackerCollectionTime", -1}, {"hash", nullptr},
                {"bonusValue", 21}, {"id", workerId}, {"useCount", 0}, {"dataId", initialWorker->second},
                {"state", "WS_IN_PROGRESS"}}));
        Value triggers = record["oneTimeTriggers"];
        if (place <= 2)
            triggers.push(concat({key.text(), "_FIRST_VISIT_POPUP"}));
        triggers.push("INITIAL_WORKERS_POPUP");
    }
}

void mergeGizmos(Value record)
{
    // Of each gizmo the last one counts, on the map and in the list.
    std::map<std::string, Value> tiles, gizmos;
    // Runs from the back, so emplace() succeeds for the last tile of a key and fails for the
    // earlier ones, which are removed. Other tiles never reach emplace(), because the class is
    // tested first.
    removeTiles(record, [&](const Value& tile) {
        return toText(tile["classType"]).find("GizmoTileInfo") != std::string::npos
            && !tiles.emplace(toText(tile["staticDataKey"]), tile).second;
    });
    Value list = listAt(recordAt(record, "gizmos"), "list");
    // Also from the back: the last gizmo of an id is met first and kept, and removing an earlier
    // one leaves the positions still to come unchanged. With the levels 2, 3 and 1 in the list,
    // the gizmo of level 1 stays and its "gizmoDataTransform" receives 3, then 2.
    for (std::size_t i = list.size(); i-- > 0;) {
        Value gizmo = list[i];
        if (!gizmo.isRecord())
            continue;
        // Set before merging, since the level of a removed gizmo is noted below.
        if (!gizmo.has("level"))
            gizmo.set("level", 1);
        const std::string dataId = toText(gizmo["dataId"]);
        const auto [kept, isFirst] = gizmos.emplace(dataId, gizmo);
        if (isFirst) {
            const auto tile = tiles.find(dataId);
            // The map decides when both name an instance: the gizmo in the list takes over the id
            // of its tile.
            if (tile != tiles.end() && tile->second.has("instanceId")
                && !looseEquals(tile->second["instanceId"], gizmo["instanceId"])) {
                gizmo.set("instanceId", tile->second["instanceId"]);
                gizmo.remove("hash"); // It is that of the old id.
            }
            continue;
        }

        Value into = kept->second;
        list.removeAt(i);
        if (!into["gizmoDataTransform"].isList())
            into.set("gizmoDataTransform", Value::list());
        into["gizmoDataTransform"].push(gizmo["level"]); // Paid back in cards.
        if (truthy(gizmo["isGizmoCollectionReady"]))
            into.set("isGizmoCollectionReady", true);
        // A collection that was under way in the removed gizmo, with a time above -1, counts as
        // ready in the kept one, so it is not lost.
        if (const Value end = gizmo["gizmoCollectionTime"]; end.isNumber() && end.number() > -1) {
            into.set("gizmoCollectionTime", 0);
            into.set("isGizmoCollectionReady", true);
        }
        // The lower count wins: 5 and 2 give 2.
        into.set("useCount", std::min(toInt(into["useCount"]), toInt(gizmo["useCount"])));
    }
}

} // namespace zezuvuro
