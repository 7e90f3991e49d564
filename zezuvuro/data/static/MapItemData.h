#pragma once

#include "corvex/data/isometric/IsometricTileData.h"
#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// What can stand on the farm's map. The key is a building's name, or that of an obstacle, decoration, gizmo or worker.
struct MapItemData : IsometricTileData, private DataReader {
    MapItemData(std::string key, const Value& data) : IsometricTileData(std::move(key), data), DataReader(data) {}

    /// "building", "obstacle", "decoration", "worker", "slacker", "cowSlacker" or "gizmo".
    const std::string type = textOrThrow("type");
    const std::string name = textOr("name", "");
    const bool destroyable = flagOr("destroyable", false);
    /// Player level from which it can be used.
    const int unlockLevel = intOr("unlockLevel", 0);

    int rowWidth() const override { return _rowWidth; }
    int columnWidth() const override { return _columnWidth; }
    bool movable() const override { return _movable; }
    bool testIntersection() const override { return _testIntersection; }
    bool flippable() const override { return _flippable; }
    /// Dispensary and storage change their layouts with the level that the farm on screen has.
    std::string layout(int dispensaryLevel, int storageLevel) const;
    /// At their first levels.
    std::string layout() const override { return layout(1, 1); }

    static Ref<MapItemData> getMapItemByKey(std::string_view key) { return findDefinition<MapItemData>(key); }

private:
    const std::string _layout = textOr("layout", "");
    const int _rowWidth = intOr("rowWidth", 1);
    const int _columnWidth = intOr("columnWidth", 1);
    const bool _movable = flagOr("movable", false);
    const bool _testIntersection = flagOr("testIntersection", false);
    const bool _flippable = flagOr("flippable", false);
};

} // namespace zezuvuro
