#include "zezuvuro/ui/screen/growOpScreen/dialog/PlantInfoDialog.h"

#include "base/Text.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/rules/plots.h"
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
    const MasteryGoal mastery = MasteryGoal::of(plant);
    // The summary has shown this plant's star, although it is booked only with the last bud. Another harvest may have
    // raised the mastery since, and with it the yield that counts.
    const bool bringsStar = plot.masteryRevealed() && plot.finalYield() >= mastery.targetYield;
    const int reached = mastery.reached + (bringsStar ? 1 : 0);

    requireLayoutItem<TextField>("title")->setTextId(plant.nameLocId());
    requireLayoutItem<AwardIcon>("icon")->showImage(plant.icon);
    requireLayoutItem<TextField>("mastery.currentMasteryLevel")
        ->setTextString(concat({mastery.level + (mastery.canRise() && reached == mastery.needed ? 1 : 0)}));
    requireLayoutItem<ThreeSliceProgressBar>("mastery.masteryProgressBar")->setProgress(mastery.progress(reached));
    requireLayoutItem<SpriteBase>("mastery")->setVisible(plant.getMaxMasteryLevel() > 0);

    const auto header = requireLayoutItem<TextField>("masteryGoalHeader");
    const auto goal = requireLayoutItem<TextField>("masteryGoal");
    if (plant.getMaxMasteryLevel() == 0) {
        header->setTextId("PLANT_INFO_DIALOG_RARE");
        goal->setTextId("PLANT_INFO_DIALOG_RARE_CONTENT");
    } else if (mastery.canRise()) {
        goal->setTextId("PLANT_INFO_DIALOG_MASTERY_GOAL",
            Value::record({{"targetThreshold", mastery.needed}, {"targetYield", mastery.targetYield}}));
    } else {
        header->setTextId("PLANT_INFO_DIALOG_MAX_MASTERY");
    }
    const int sownLevel = plot.currentPlantMasteryLevel();
    requireLayoutItem<TextField>("baseYield")
        ->setTextId("PLANT_INFO_DIALOG_BASE_YIELD",
            Value::record(
                {{"minYield", plant.getMinBaseYield(sownLevel)}, {"maxYield", plant.getMaxBaseYield(sownLevel)}}));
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
