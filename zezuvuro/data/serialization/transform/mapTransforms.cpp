/*
 * Migrates the map of a raw saved record: moves, removes and adds tiles, and changes the vehicle,
 * quest, worker and achievement data that belong to them. Tiles are found by "staticDataKey" in
 * the list that tilesOf() returns, and changes to that list show in the record. Later rows build
 * on earlier ones, so a tile's final position depends on the order of the table.
 */
#include "zezuvuro/data/serialization/transform/RawRecord.h"
#include "zezuvuro/data/serialization/transform/transforms.h"

#include <functional>
#include <iterator>

namespace zezuvuro {

namespace {

Value tilesOf(const Value& record)
{
    return listAt(recordAt(record, "plotList"), "tileList");
}

/// Absent when there is none.
Value firstTile(const Value& record, std::string_view staticDataKey)
{
    for (const Value& tile : tilesOf(record).items())
        if (isTextAt(tile, "staticDataKey", staticDataKey))
            return tile;
    return {};
}

// Returns right after the removal, so the loop never goes on with shifted positions. Further
// matches stay.
void removeFirst(Value list, const std::function<bool(const Value&)>& isMeant)
{
    for (std::size_t i = 0; i < list.size(); ++i)
        if (isMeant(list[i]))
            return list.removeAt(i);
}

void addTileOnce(const Value& record, std::string_view staticDataKey, int row, int column)
{
    // A tile with this key counts wherever it stands, so one in another position is neither moved
    // nor doubled.
    if (Value tiles = tilesOf(record); tiles.isList() && firstTile(record, staticDataKey).isAbsent())
        tiles.push(Value::record({{"staticDataKey", staticDataKey}, {"row", row}, {"column", column}}));
}

} // namespace

void removeQuestCharacterTile(Value record)
{
    removeFirst(tilesOf(record), [](const Value& tile) { return isTextAt(tile, "staticDataKey", "questCharacter"); });
}

// After this, the moves and removals further down the table find no tiles in the same pass, while
// addTileOnce() can still fill the emptied list.
void emptyMap(Value record)
{
    Value map = recordAt(record, "plotList");
    for (const char* key : {"tileList", "unlockedLand"})
        if (map.isRecord() && map.has(key))
            map.set(key, Value::list());
}

void moveGrowRoom(Value record)
{
    if (Value growRoom = firstTile(record, "growOp"); growRoom.isRecord())
        growRoom.set("row", -12);
}

void moveBusStop(Value record)
{
    if (Value busStop = firstTile(record, "busStop"); busStop.isRecord())
        busStop.set("column", 59);
}

void removeBushAtMill(Value record)
{
    removeFirst(tilesOf(record), [](const Value& tile) {
        // The position is compared too, so that a "bush1" elsewhere stays.
        return isTextAt(tile, "staticDataKey", "bush1") && tile["row"] == Value(-3) && tile["column"] == Value(63);
    });
}

void addGarage(Value record)
{
    // Also moves the level that restartProgress() may have set earlier in the same pass. The level
    // is read before its key is removed.
    if (record.has("vehicleLevel")) {
        const int level = toInt(record["vehicleLevel"]);
        record.remove("vehicleLevel");
        record.set("vehicles", Value::record({{"vehicleLevel", level}}));
    }
    addTileOnce(record, "garage", -28, 62);
}

void addKarmaTrailer(Value record)
{
    // Replaces the column 59 that moveBusStop() has set.
    for (Value tile : tilesOf(record).items())
        if (isTextAt(tile, "staticDataKey", "busStop"))
            tile.set("column", 62);
    addTileOnce(record, "karmaTrailer", -41, 71);
}

void addDezosPlace(Value record)
{
    if (Value chains = recordAt(recordAt(record, "questInfo"), "activeChains"); chains.isRecord())
        chains.remove("dezo");
    // Has to run before numberWorkers(), which replaces the text "dezo" with a number that this
    // comparison would miss.
    removeFirst(listAt(record, "workers"), [](const Value& worker) { return isTextAt(worker, "dataId", "dezo"); });
    addTileOnce(record, "sleepingBag", -39, 56);
}

void countRemovedObstacles(Value record)
{
    constexpr std::string_view obstacleClass =
        "com.zezuzudedodoruvazu.zezuvuro.data.serialization.isometric.ObstacleTileInfo";
    // The index is the id of the land. Lands 0 and 2 give 7 + 6 = 13 obstacles; if 4 of them still
    // stand on the map, 13 - 4 = 9 were removed.
    constexpr int obstaclesOfLand[] = {7, 5, 6, 9, 6, 6};
    int removed = 0;
    for (const Value& land : listAt(recordAt(record, "plotList"), "unlockedLand").items())
        for (std::size_t id = 0; id < std::size(obstaclesOfLand); ++id)
            if (toNumber(land) == static_cast<double>(id))
                removed += obstaclesOfLand[id];
    for (const Value& tile : tilesOf(record).items())
        if (isTextAt(tile, "classType", obstacleClass) && truthy(tile["state"])
            && !isTextAt(tile, "state", "destroyed"))
            --removed;
    // More obstacles standing than the unlocked lands account for: no count can be derived, so the
    // achievements stay untouched.
    if (removed < 0)
        return;

    const auto recordMadeAt = [](Value parent, const char* key) {
        if (!parent[key].isRecord())
            parent.set(key, Value::record());
        // Read back from the parent, so that what the caller sets in it lands in the record.
        return parent[key];
    };
    Value achievements = recordMadeAt(recordMadeAt(record, "achievementInfo"), "activeAchievements");
    // An achievement that is already there keeps its other fields. Its count is overwritten, not
    // added to.
    if (achievements["44"].isNothing())
        achievements.set("44",
            Value::record({{"achievementComplete", false}, {"rewardIndex", 0},
                {"condition", Value::record({{"count", 0}})}, {"key", 44}, {"tierNumber", 0}}));
    if (Value condition = recordAt(achievements["44"], "condition"); condition.isRecord())
        condition.set("count", removed);
}

void addOfferBoard(Value record)
{
    addTileOnce(record, "offerTile", -26, 18);
}

} // namespace zezuvuro
