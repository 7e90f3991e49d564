#pragma once

#include "zezuvuro/ui/screen/FullScreen.h"
#include "zezuvuro/ui/screen/workers/population/population.h"

namespace zezuvuro {

class PopulationOverlay;

/// Celebrates a new worker: the population board drops in over the placement screen and counts up, and the experience
/// flies to the HUD. All of it is granted already, so leaving early loses nothing.
///
/// Layout "populationGrowthScreen". Items: "populationOverlay", and "closeButton", which appears at the end.
class PopulationGrowthScreen : public FullScreen {
public:
    /// `levelUpBlock` is kept until the screen has gone.
    static void open(PopulationGrowth growth, Ref<Hold> levelUpBlock);

    void onInComplete() override;
    /// Hides the placement screen, which is open already.
    Ref<DisplayObject> generateModal() override;

private:
    void flyExperience();
    void onFloatingRewardComplete();

    PopulationGrowth _growth;
    Ref<PopulationOverlay> _overlay;
    bool _hasPlayed = false;
};

} // namespace zezuvuro
