#pragma once

#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// What can stand on the farm's map. The key is a building's name, or that of an obstacle, decoration, gizmo or worker.
struct MapItemData : Definition {
    using Definition::Definition;

    /// "building", "obstacle", "decoration", "critter", "worker", "slacker", "cowSlacker" or "gizmo".
    const std::string type = textOrThrow("type");
    const std::string name = textOr("name", "");
    const bool destroyable = flagOr("destroyable", false);
    /// Player level from which it can be used.
    const int unlockLevel = intOr("unlockLevel", 0);

    // Cells that it covers.
    int rowWidth() const { return _rowWidth; }
    int columnWidth() const { return _columnWidth; }
    bool movable() const { return _movable; }
    bool testIntersection() const { return _testIntersection; }
    bool flippable() const { return _flippable; }
    /// The layout that builds the tile. Dispensary and storage change theirs with the level that the farm on screen
    /// has.
    std::string layout(int dispensaryLevel, int storageLevel) const;

    static Ref<MapItemData> getMapItemByKey(std::string_view key) { return findDefinition<MapItemData>(key); }

private:
    const int _rowWidth = intOr("rowWidth", 1);
    const int _columnWidth = intOr("columnWidth", 1);
    const bool _movable = flagOr("movable", false);
    const bool _testIntersection = flagOr("testIntersection", false);
    const bool _flippable = flagOr("flippable", false);
};

} // namespace zezuvuro
