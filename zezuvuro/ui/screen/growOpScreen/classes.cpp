#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/ui/screen/growOpScreen/Background.h"
#include "zezuvuro/ui/screen/growOpScreen/BasePanel.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HarvestPlantDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HelpRewardDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PlantInfoDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchaseMysterySeedDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchasePotUpgradeDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/YieldIncreaseItem.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/Equipment.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/Generator.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/GrowLight.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/WaterPump.h"
#include "zezuvuro/ui/screen/growOpScreen/GeneratorPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/GoldenPotButton.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/Plant.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/ActionBlocker.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/PlantingPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/SeedInfoWindow.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/SeedItem.h"
#include "zezuvuro/ui/screen/growOpScreen/PlantPot.h"
#include "zezuvuro/ui/screen/growOpScreen/PlantSigns.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotContainer.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotLock.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/Raccoon.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/RaccoonDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/RaccoonQuestCharacter.h"
#include "zezuvuro/ui/screen/growOpScreen/Seedling.h"
#include "zezuvuro/ui/screen/growOpScreen/StairsPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/DraggableTendingToolIcon.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/HappinessBar.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/TendingTool.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

void zezuvuro::registerGrowOpClasses(base::ClassRegistry& classes)
{
    const std::string package = "com.zezuzudedodoruvazu.zezuvuro.ui.screen.growOpScreen";

    auto room = classes.package(package);
    room.add<GrowOpScreen, ScreenBase>("GrowOpScreen")
        .member<&GrowOpScreen::plotContainer>("plotContainer")
        .member<&GrowOpScreen::stairsPanel>("stairsPanel")
        .member<&GrowOpScreen::leftNotification>("leftNotification")
        .member<&GrowOpScreen::rightNotification>("rightNotification")
        .member<&GrowOpScreen::emptyPlot>("emptyPlot")
        .member<&GrowOpScreen::plotForSale>("plotForSale");
    room.add<PlotContainer, ScrollingSwipeContainer>("PlotContainer")
        .member<&PlotContainer::scrollIndexMin, &PlotContainer::setScrollIndexMin>("scrollIndexMin")
        .member<&PlotContainer::scrollIndexMax, &PlotContainer::setScrollIndexMax>("scrollIndexMax");
    room.add<Background, SpriteBase>("Background");
    room.add<Seedling, PuppetView>("Seedling");
    room.describe<BasePanel, SpriteBase>("BasePanel").member<&BasePanel::panelIndex>("panelIndex");
    room.add<StairsPanel, BasePanel>("StairsPanel").member<&StairsPanel::raccoon>("raccoon");
    room.add<GeneratorPanel, BasePanel>("GeneratorPanel");
    room.add<PlotPanel, BasePanel>("PlotPanel")
        .member<&PlotPanel::pot>("pot")
        .member<&PlotPanel::plantPot>("plantPot")
        .member<&PlotPanel::plotLock>("plotLock")
        .member<&PlotPanel::plotInfo>("plotInfo");
    room.add<Plant, SpriteBase>("Plant")
        .member<&Plant::clayPot>("clayPot")
        .member<&Plant::tendingTool>("tendingTool")
        .member<&Plant::happinessBar>("happinessBar");
    room.add<PlantSigns, SpriteBase>("PlantSigns");
    room.add<PlantPot, SpriteBase>("PlantPot");
    room.add<PlotLock, ButtonBase>("PlotLock");
    room.add<GoldenPotButton, SpriteBase>("GoldenPotButton");
    room.add<EquipmentLook, SpriteBase>("EquipmentLook");
    room.add<GrowLight, ButtonBase>("GrowLight");
    room.add<WaterPump, ButtonBase>("WaterPump");
    room.add<Generator, ButtonBase>("Generator");
    room.add<Raccoon, SpriteBase>("Raccoon");
    room.add<RaccoonQuestCharacter, SpriteBase>("RaccoonQuestCharacter");

    auto planting = classes.package(package + ".planting");
    planting.add<PlantingPanel, SpriteBase>("PlantingPanel");
    planting.add<ActionBlocker, SpriteBase>("ActionBlocker");
    planting.add<SeedInfoWindow, SpriteBase>("SeedInfoWindow");
    planting.add<SeedItem, SpriteBase>("SeedItem")
        .member<&SeedItem::plantData>("plantData")
        .member<&SeedItem::icon>("icon");

    auto tending = classes.package(package + ".tending");
    tending.add<TendingTool, ButtonBase>("TendingTool");
    tending.add<DraggableTendingToolIcon, SpriteBase>("DraggableTendingToolIcon");
    tending.add<HappinessBar, SpriteBase>("HappinessBar");

    auto dialogs = classes.package(package + ".dialog");
    dialogs.add<HarvestPlantDialog, Dialog>("HarvestPlantDialog");
    dialogs.add<PlantInfoDialog, Dialog>("PlantInfoDialog");
    dialogs.add<HelpRewardDialog, Dialog>("HelpRewardDialog");
    dialogs.add<PurchaseMysterySeedDialog, Dialog>("PurchaseMysterySeedDialog");
    dialogs.add<PurchasePotUpgradeDialog, Dialog>("PurchasePotUpgradeDialog");
    dialogs.add<RaccoonDialog, Dialog>("RaccoonDialog");
    dialogs.add<YieldIncreaseItem, SpriteBase>("YieldIncreaseItem");
}
