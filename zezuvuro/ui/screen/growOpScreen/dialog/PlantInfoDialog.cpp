#include "zezuvuro/ui/screen/growOpScreen/dialog/PlantInfoDialog.h"

#include "base/Text.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/YieldIncreaseItem.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

ScreenHandle PlantInfoDialog::open(const Ref<PlotInfo>& plot)
{
    const bool isSecret = isUnrevealedMysterySeed(*plot);
    return openScreen<PlantInfoDialog>(isSecret ? "mysterySeedInfoDialog" : "plantInfoDialog",
        ScreenManager::SCREEN_LAYER_DIALOG,
        [=](PlantInfoDialog& dialog) {
            if (!isSecret)
                dialog.showPlant(*plot);
            dialog.showTending(*plot);
            dialog.showHelp(plot);
        },
        {.owner = plot});
}

void PlantInfoDialog::setupFromLayout(const Value& itemDescriptor)
{
    _smileys.read(itemDescriptor);
    Dialog::setupFromLayout(itemDescriptor);
}

void PlantInfoDialog::showPlant(const PlotInfo& plot)
{
    const PlantData& plant = *plot.plantData();
    const int level = plot.currentPlantMasteryLevel();
    const int goalYield = plant.getMasteryTargetYieldForLevelup(level);
    const int needed = plant.getMasteryTargetThresholdForLevelup(level);
    // The summary has shown this plant's star, although it is booked only with the last bud.
    const int reached =
        CoreEngine::playerInfo()->getMasteryThresholdReachedForPlant(plant.key()) + (plot.masteryRevealed() ? 1 : 0);
    const bool canRise = goalYield > 0 && needed > 0;

    requireLayoutItem<TextField>("title")->setTextId(plant.nameLocId());
    requireLayoutItem<AwardIcon>("icon")->showImage(plant.icon);
    requireLayoutItem<TextField>("currentMasteryLevel")
        ->setTextString(concat({canRise && reached == needed ? level + 1 : level}));
    requireLayoutItem<ThreeSliceProgressBar>("masteryProgressBar")->setProgress(canRise ? double(reached) / needed : 1);
    if (canRise)
        requireLayoutItem<TextField>("masteryGoal")
            ->setTextId("PLANT_INFO_DIALOG_MASTERY_GOAL",
                Value::record({{"targetThreshold", needed}, {"targetYield", goalYield}}));
    else
        requireLayoutItem<TextField>("masteryGoalHeader")->setTextId("PLANT_INFO_DIALOG_MAX_MASTERY");
    requireLayoutItem<TextField>("baseYield")
        ->setTextId("PLANT_INFO_DIALOG_BASE_YIELD",
            Value::record({{"minYield", plant.getMinBaseYield(level)}, {"maxYield", plant.getMaxBaseYield(level)}}));
}

void PlantInfoDialog::showTending(const PlotInfo& plot)
{
    YieldIncreaseItem::setupAll(
        *this, {"happinessLevelItem", "growLightLevelItem", "waterPumpLevelItem"}, plot, _smileys);
    requireLayoutItem<MarkedText>("waterCount")
        ->setTextId("WATER_COUNT", Value::record({{"value", plot.currentYield()}, {"max", plot.targetYield()}}));
}

void PlantInfoDialog::showHelp(const Ref<PlotInfo>& plot)
{
    const auto ask = [plot] {
        if (!plot->isDisposed() && plot->canRequestHelp())
            plot->requestHelp();
    };
    onTap("askForHelpButton", {this, [this, ask] { answer(unowned(ask)); }})->setVisible(plot->canRequestHelp());

    const auto indicator = requireLayoutItem<TextField>("cantAskIndicator");
    indicator->setVisible(!plot->canRequestHelp());
    if (plot->canHarvestPlant())
        indicator->setTextId("DIALOG_PLANT_INFO_RIPE");
    else if (plot->hasHelpOffer())
        indicator->setTextId("DIALOG_PLANT_INFO_HELP_WAITS");
    else
        indicator->setTextId(
            plot->hasRequestedHelp() ? "DIALOG_PLANT_INFO_ASKED_ALREADY" : "DIALOG_PLANT_INFO_ASK_LATER");
}

} // namespace zezuvuro
