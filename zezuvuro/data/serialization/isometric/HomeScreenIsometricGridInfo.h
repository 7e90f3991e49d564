#pragma once

#include "base/Callback.h"
#include "corvex/data/isometric/IsometricGridInfo.h"
#include "zezuvuro/data/serialization/isometric/CharacterTileInfo.h"
#include "zezuvuro/data/serialization/isometric/GizmoTileInfo.h"
#include "zezuvuro/data/serialization/RestoreContext.h"
#include "zezuvuro/data/serialization/UnreadEntries.h"
#include "zezuvuro/data/static/LandSegmentData.h"
#include "zezuvuro/event/QueuedMapItemEventData.h"

namespace zezuvuro {

class ContraptionWorkerSource;
class GizmoInfo;
class WorkerInfo;

/// A farm's map: what stands on it, and the land that is unlocked. Prices, levels and the bus stop concern the own
/// player.
///
/// addMapItem() puts a new thing on a cell at once. The place… operations only create its record, and the home screen
/// lets the player choose the place: when its turn has come, and if it can still be placed.
class HomeScreenIsometricGridInfo : public IsometricGridInfo {
public:
    using Cell = QueuedMapItemEventData::Cell;
    using Placed = Callback<void(bool isPlaced)>;

    // Land
    std::vector<LandSegmentData::Area> unlockedBounds() const;
    std::vector<Ref<LandSegmentData>> lockedLandSegments() const;
    std::vector<Ref<LandSegmentData>> unlockedLandSegments() const;
    bool canUnlockLand(const LandSegmentData& segment, bool checkCurrency) const;
    /// False while the definitions lack something that stands on the land: the player would never get it.
    static bool isForSale(const LandSegmentData& segment);
    /// Takes the price. Does nothing if the land is unlocked already.
    void unlockLand(const Ref<LandSegmentData>& segment);
    /// Adds the buildings that the definitions have given to this land since it was unlocked.
    void addMissingBuildings();
    /// The thing's place in the land definitions, if one of them has it.
    std::optional<LandSegmentData::Item> getOrigMapItem(std::string_view staticDataKey) const;

    // New things for the player to place. The screen, if any, is shown again afterwards.
    void placeMapItem(
        std::string_view staticDataKey, std::string_view source, const Ref<Object>& returnScreen, Placed callback = {});
    void placeSlacker(const Ref<WorkerInfo>& worker, std::string_view source, const Ref<Object>& returnScreen,
        std::optional<Cell> position = {}, Placed callback = {});
    /// For a worker in a building. `onTurn` brings them into the player's list.
    void placeSlackerFromSlot(
        const Ref<ContraptionWorkerSource>& slot, const Ref<Object>& returnScreen, Callback<> onTurn, Placed callback);
    void placeGizmo(const Ref<GizmoInfo>& gizmo, std::string_view source, const Ref<Object>& returnScreen,
        std::optional<Cell> position = {}, Placed callback = {});

    // Records. Lookups return null or false if there is none.
    Ref<ZeIsometricTileInfo> addMapItem(std::string_view staticDataKey, int row, int column);
    Ref<IsometricTileInfo> getMapItem(std::string_view staticDataKey, int row, int column) const;
    void removeMapItem(std::string_view staticDataKey, int row, int column);
    void removeMapItemByInfo(const Ref<IsometricTileInfo>& tile);
    int getTileCountByKey(std::string_view staticDataKey, bool includeLocked = false) const;
    void removeGizmo(const Ref<GizmoInfo>& gizmo);
    bool isGizmoPlaced(const GizmoInfo& gizmo) const;
    bool jobChainWorkerMapItemExists(const WorkerInfo& worker) const;
    void removeJobChainWorkerMapItem(const WorkerInfo& worker);
    Ref<SlackerTileInfo> getSlackerTileInfo(const WorkerInfo& worker) const;
    void removeSlackerWorkerMapItem(const WorkerInfo& worker);
    void replaceSlackerWorkerMapItem(const WorkerInfo& oldWorker, const Ref<WorkerInfo>& newWorker);

    Value serialize() const override;
    void deserialize(const Value& saved, RestoreContext& context);

protected:
    Ref<IsometricTileInfo> makeTileInfo() const override { return make<ZeIsometricTileInfo>(); }

private:
    using IsometricGridInfo::deserialize;

    static Ref<QueuedMapItemEventData> makeItem(
        std::string_view source, const Ref<Object>& returnScreen, std::optional<Cell> position, Placed callback);
    void askForSlackerPlace(const Ref<WorkerInfo>& worker, const Ref<QueuedMapItemEventData>& item);
    void askForPlace(
        std::string_view staticDataKey, const Ref<ZeIsometricTileInfo>& tile, const Ref<QueuedMapItemEventData>& item);
    /// The first tile of the class for which `isWanted` returns true.
    template <class Tile, class Test> Ref<Tile> findTile(Test&& isWanted) const;
    void removeDuplicates();

    UnreadRecords _unread;
    std::vector<std::string> _unlockedLand; // In the order of unlocking.
};

} // namespace zezuvuro
