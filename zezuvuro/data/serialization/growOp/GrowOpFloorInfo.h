#pragma once

#include "zezuvuro/data/serialization/growOp/PlotInfo.h"

#include <vector>

namespace zezuvuro {

/// One floor of the grow room: its plots, and the generator that decides how many it can power.
/// Whether a place is free is asked of the farm on screen; levels are the own player's.
class GrowOpFloorInfo : public Object {
public:
    explicit GrowOpFloorInfo(FloorIndex index) : _floorIndex(index) {}

    FloorIndex floorIndex() const { return _floorIndex; }
    int generatorLevel() const { return _generatorLevel; }
    /// A plot's index is its place here.
    const std::vector<Ref<PlotInfo>>& plotList() const { return _plotList; }

    /// One of PlotInfo's PLOT_ constants, for any place that a floor could have.
    std::string_view getUnlockState(int plotIndex) const;
    /// A new plot, and nothing else.
    Ref<PlotInfo> appendPlot();
    /// The player has bought one. The last plot of a floor opens the next floor.
    Ref<PlotInfo> addPlot(FloorNumber floor);
    void upgradeGenerator();
    /// For tutorials. Dispatches PLAYER_INFO_UPDATED if there were more plots.
    void resetToOneEmptyPlot();
    /// Cuts levels that the player cannot have reached.
    void verifyData(bool clearPendingUpgradeOnError);

    Value serialize() const;
    void deserialize(const Value& saved, RestoreContext& context);

private:
    FloorIndex _floorIndex;
    int _generatorLevel = 1;
    std::vector<Ref<PlotInfo>> _plotList;
};

} // namespace zezuvuro
