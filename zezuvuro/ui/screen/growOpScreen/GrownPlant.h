#pragma once

#include "base/Hold.h"
#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/HarvestSweep.h"
#include "zezuvuro/ui/widget/Motion.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

using namespace corvex;

class PlotInfo;

/// A ripe plant with its buds, from when they swell until the last one is picked and it fades.
///
/// The first time that a plant's file cannot be loaded, the game restarts. If it fails again, a stand-in shows, so that
/// the plot is not lost.
class GrownPlant : public SpriteBase {
public:
    static constexpr int MEDIUM_YIELD_MIN_AMOUNT = 11;
    static constexpr int LARGE_YIELD_MIN_AMOUNT = 21;

    /// "Small", "Medium" or "Large".
    static std::string_view sizeOf(int finalYield);

    /// `name` is what tutorials know it by.
    GrownPlant(const Ref<PlotInfo>& plot, const Ref<Hold>& name);

    const std::string& plantId() const { return _plantId; }
    bool isReady() const { return _view->isReady(); }
    bool hasAppeared() const { return _hasAppeared; }
    /// Only when it is ready. An untouched plant of the own farm lets its buds swell first.
    void appear(WeakCallback<> onRipe);

    void liftTool() { _sweep.liftTool(); }
    /// Returns true if a bud waits to be picked. `toolArea` is in this object's space.
    bool sweep(const Rectangle& toolArea);
    /// Lets that bud fly, and credits its unit.
    void pickBud();
    void fadeAway(WeakCallback<> onGone);

    void onUpdateAfterChildren(double millis) override;

protected:
    void onConstruct() override;

private:
    void onLoadFailed();
    void showBuds();
    void onRipe();
    void playPickSounds();

    Ref<PlotInfo> _plot;
    std::string _plantId;
    Ref<Hold> _name;
    std::string _size;
    Ref<PuppetView> _view;
    HarvestSweep _sweep;
    WeakCallback<> _onRipe;
    Motion _fade;
    bool _hasAppeared = false;
    bool _isStandIn = false;
    bool _hasReportedFailure = false;
    double _millisUntilChime = 0;
    double _shake = 0; // Radians to either side; it dies away.
    double _seconds = 0;
};

} // namespace zezuvuro
