#include "zezuvuro/ui/screen/growOpScreen/planting/SeedInfoWindow.h"

#include "base/Convert.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

void SeedInfoWindow::show(const PlantData& plant, const PlotInfo& plot)
{
    const MasteryGoal mastery = MasteryGoal::of(plant);
    const int growSeconds = toInt32(plant.getGrowSeconds(mastery.level) * plot.getGrowTimeMultiplier(false));
    const auto showFact = [this](std::string_view id, std::string_view textId, const Value::Entry& insert) {
        requireLayoutItem<MarkedText>(id)->setTextId(textId, Value::record({insert}));
    };
    requireLayoutItem<TextField>("title")->setTextId(plant.nameLocId());
    showFact(
        "numberOfWatersText", "SEED_INFO_DIALOG_NUMBER_OF_WATERS", {"amount", plant.getTendingTarget(mastery.level)});
    showFact("growTimeText", "SEED_INFO_DIALOG_GROW_TIME", {"time", TimeUtils::durationText(growSeconds)});
    showFact("stashAmountText", "SEED_INFO_DIALOG_STASH_AMOUNT", {"amount", ItemObject::getOwnedQuantity(plant.key())});
    requireLayoutItem<TextField>("masteryLevelText")
        ->setTextId("SEED_INFO_DIALOG_MASTERY_LEVEL", Value::record({{"level", mastery.level}}));
    requireLayoutItem<ThreeSliceProgressBar>("masteryProgressBar")->setProgress(mastery.progress(mastery.reached));

    setVisible(true);
    setScale(0);
    _pop.play(this, {{0.25, "easeOutBack", {.scale = 1}}});
}

void SeedInfoWindow::hide()
{
    _pop.play(this, {{0.25, "easeIn", {.scale = 0}}}, {this, [this] { setVisible(false); }});
}

} // namespace zezuvuro
