#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

using namespace corvex;

struct PlantData;
class PlotInfo;

/// Shows how a seed would grow in a plot, while its card is pressed. Layout "seedInfoWindow".
///
/// Items: "title", "numberOfWatersText", "growTimeText" and "stashAmountText" (MarkedTexts), "masteryLevelText",
/// "masteryProgressBar".
class SeedInfoWindow : public SpriteBase {
public:
    void show(const PlantData& plant, const PlotInfo& plot);
    void hide();

private:
    Motion _pop;
};

} // namespace zezuvuro
