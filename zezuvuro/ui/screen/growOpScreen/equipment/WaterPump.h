#pragma once

#include "zezuvuro/ui/screen/growOpScreen/equipment/Equipment.h"

#include <optional>

namespace zezuvuro {

class PuppetView;

/// The pump beside a plot. Its tank fills while the plant waits for the next watering, and its sign shows how long
/// that is. Layouts "waterPumpLevel" and the level's art state.
///
/// Items: "timer" with "timerText", and the backings "whenWaiting" and "whenReady".
/// Keys: "timerTextMonoSpacing", "readyTextMonoSpacing".
class WaterPump : public PlotEquipment {
public:
    WaterPump() : PlotEquipment("waterPump") {}

    /// Percent that the tank shows: 10 right after a watering, 100 in the last tenth before the next.
    static int fillLevel(int secondsLeft, int intervalSeconds);

    void setupFromLayout(const Value& itemDescriptor) override;
    /// The plant was watered: the pump empties its tank.
    void run();
    void onUpdateAfterChildren(double millis) override;

protected:
    int getUpgradeLevel() const override;
    void showState() override;

private:
    /// None while there is nothing to water.
    std::optional<int> secondsToShow() const;
    void showTime(std::optional<int> seconds);

    int _timerMonoSpacing = 0;
    int _readyMonoSpacing = 0;
    std::optional<int> _shownSeconds;
    WeakRef<PuppetView> _runningPuppet;
};

} // namespace zezuvuro
