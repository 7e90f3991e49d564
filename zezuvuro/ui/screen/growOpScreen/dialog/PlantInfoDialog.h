#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/growRoom.h"

namespace zezuvuro {

class PlotInfo;

/// Shows a plant in its pot: the player's mastery of it, what it will yield, and how often it was watered. From
/// here friends are asked for help.
///
/// Layouts "plantInfoDialog", and "mysterySeedInfoDialog", which keeps name, icon, mastery and base yield to itself.
/// Items: "title", "icon", "masteryGoalHeader", "masteryGoal", "mastery" with "currentMasteryLevel" and
/// "masteryProgressBar", "baseYield", "waterCount", "askForHelpButton", "cantAskIndicator"; and "growLightLevelItem",
/// "waterPumpLevelItem" and "happinessLevelItem" (YieldIncreaseItems). Keys: those of Smileys.
class PlantInfoDialog : public Dialog {
public:
    static ScreenHandle open(const Ref<PlotInfo>& plot);

    void setupFromLayout(const Value& itemDescriptor) override;

private:
    void showPlant(const PlotInfo& plot);
    void showTending(const PlotInfo& plot);
    void showHelp(const Ref<PlotInfo>& plot);

    Smileys _smileys;
};

} // namespace zezuvuro
