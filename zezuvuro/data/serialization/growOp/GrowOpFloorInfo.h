#pragma once

#include "zezuvuro/data/serialization/growOp/PlotInfo.h"

#include <vector>

namespace zezuvuro {

struct UpgradeData;

/// One floor of the grow room: its plots, and the generator that decides how many it can power.
class GrowOpFloorInfo : public Object {
public:
    GrowOpFloorInfo(PlayerInfo& farm, FloorIndex index);

    FloorIndex floorIndex() const { return _floorIndex; }
    int generatorLevel() const { return _generatorLevel; }
    /// What the generator does, also if its level is one that this game does not know.
    Ref<UpgradeData> generator() const;
    /// A plot's index is its place here.
    const std::vector<Ref<PlotInfo>>& plotList() const { return _plotList; }

    /// One of PlotInfo's PLOT_ constants, also for places without a plot.
    std::string_view getUnlockState(int plotIndex) const;
    /// What buying the next plot takes. Null while the generator has no power for one, or if none is sold.
    Ref<UpgradeData> plotForSale() const;
    /// Adds a plot without dispatching an event or flagging a save.
    Ref<PlotInfo> appendPlot();
    /// Adds a plot that the player has bought. The last plot of a floor opens the next floor.
    Ref<PlotInfo> addPlot(FloorNumber floor);
    void upgradeGenerator();
    /// For tutorials. Dispatches PLAYER_INFO_UPDATED if there were more plots.
    void resetToOneEmptyPlot();
    /// Reports levels that the player's own level does not allow, as PlotInfo::verifyData() does.
    void verifyData() const;

    Value serialize() const;
    void deserialize(const Value& saved, RestoreContext& context);

private:
    WeakRef<PlayerInfo> _farm;
    FloorIndex _floorIndex;
    int _generatorLevel = 1;
    std::vector<Ref<PlotInfo>> _plotList;
};

} // namespace zezuvuro
