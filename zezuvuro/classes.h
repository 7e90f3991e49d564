#pragma once

namespace base {
class ClassRegistry;
}

namespace zezuvuro {

// What layouts and saved data may name, folder by folder. Each function stands in the classes.cpp of its folder, where
// a new class is one line; CustomObjectConstructorCore calls them all.
void registerEventClasses(base::ClassRegistry& classes);     // event
void registerConditionClasses(base::ClassRegistry& classes); // data/condition
void registerMapRecordClasses(base::ClassRegistry& classes); // data/serialization/isometric
void registerActionClasses(base::ClassRegistry& classes);    // ui/action
void registerWidgetClasses(base::ClassRegistry& classes);    // ui/widget
void registerFigureClasses(base::ClassRegistry& classes);
void registerTooltipClasses(base::ClassRegistry& classes);        // ui/widget/tooltips
void registerHudClasses(base::ClassRegistry& classes);            // ui/hud
void registerDialogClasses(base::ClassRegistry& classes);         // ui/dialog
void registerSystemDialogClasses(base::ClassRegistry& classes);   // ui/dialog/system
void registerSettingsClasses(base::ClassRegistry& classes);       // ui/dialog/settings
void registerNewsClasses(base::ClassRegistry& classes);           // ui/dialog/news
void registerAccountClasses(base::ClassRegistry& classes);        // ui/dialog/account
void registerOfferClasses(base::ClassRegistry& classes);          // ui/dialog/offers
void registerCheatClasses(base::ClassRegistry& classes);          // ui/dialog/cheatDialog
void registerUpgradeClasses(base::ClassRegistry& classes);        // ui/dialog/upgrade
void registerSpeedBuyClasses(base::ClassRegistry& classes);       // ui/dialog/speedBuy
void registerSellClasses(base::ClassRegistry& classes);           // ui/dialog/sell
void registerContraptionClasses(base::ClassRegistry& classes);    // ui/dialog/contraption
void registerSupplyClasses(base::ClassRegistry& classes);         // ui/dialog/supplyDialogs
void registerGizmoDialogClasses(base::ClassRegistry& classes);    // ui/dialog/gizmoDialogs
void registerGachaChestClasses(base::ClassRegistry& classes);     // ui/dialog/gachaChest
void registerMysteryBoxClasses(base::ClassRegistry& classes);     // ui/dialog/mysteryBox
void registerCardDialogClasses(base::ClassRegistry& classes);     // ui/dialog/cardCollection
void registerLevelUpClasses(base::ClassRegistry& classes);        // ui/dialog/levelUp
void registerRewardClasses(base::ClassRegistry& classes);         // ui/dialog/rewards
void registerStartScreenClasses(base::ClassRegistry& classes);    // ui/screen/start
void registerGrowOpClasses(base::ClassRegistry& classes);         // ui/screen/growOpScreen
void registerHomeScreenClasses(base::ClassRegistry& classes);     // ui/screen/homeScreen
void registerBuildingTileClasses(base::ClassRegistry& classes);   // …/isometric/building
void registerCharacterTileClasses(base::ClassRegistry& classes);  // …/isometric/character
void registerDispensaryClasses(base::ClassRegistry& classes);     // ui/screen/dispensaryScreen
void registerWorkshopClasses(base::ClassRegistry& classes);       // ui/screen/workshopScreen
void registerVehicleRentalClasses(base::ClassRegistry& classes);  // ui/screen/vehicleRentalScreen
void registerStoreClasses(base::ClassRegistry& classes);          // ui/screen/store
void registerGiftBoxClasses(base::ClassRegistry& classes);        // ui/screen/giftBox
void registerRedOrovClasses(base::ClassRegistry& classes);        // ui/screen/redOrovScreen
void registerWorkerClasses(base::ClassRegistry& classes);         // ui/screen/workers
void registerJobsScreenClasses(base::ClassRegistry& classes);     // ui/screen/jobsScreen
void registerKarmaClasses(base::ClassRegistry& classes);          // ui/screen/karmaScreen
void registerQuestScreenClasses(base::ClassRegistry& classes);    // ui/screen/questScreen
void registerAchievementClasses(base::ClassRegistry& classes);    // ui/screen/achievementScreen
void registerCardCollectionClasses(base::ClassRegistry& classes); // ui/screen/cardCollectionScreen
void registerStorageClasses(base::ClassRegistry& classes);        // ui/screen/storageScreen
void registerStashClasses(base::ClassRegistry& classes);          // ui/screen/stashScreen
void registerDeruvaDazeClasses(base::ClassRegistry& classes);     // ui/screen/deruvaDazeScreen

} // namespace zezuvuro
