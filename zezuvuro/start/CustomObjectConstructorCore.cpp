#include "zezuvuro/start/CustomObjectConstructorCore.h"

#include "zezuvuro/classes.h"

namespace zezuvuro {

void CustomObjectConstructorCore::registerClasses()
{
    ObjectConstructor::registerClasses();
    registerEventClasses(*this);
    registerConditionClasses(*this);
    registerMapRecordClasses(*this);
    registerActionClasses(*this);
    registerWidgetClasses(*this);
    registerFigureClasses(*this);
    registerTooltipClasses(*this);
    registerHudClasses(*this);
    registerDialogClasses(*this);
    registerSystemDialogClasses(*this);
    registerSettingsClasses(*this);
    registerNewsClasses(*this);
    registerAccountClasses(*this);
    registerOfferClasses(*this);
    registerCheatClasses(*this);
    registerUpgradeClasses(*this);
    registerSpeedBuyClasses(*this);
    registerSellClasses(*this);
    registerContraptionClasses(*this);
    registerSupplyClasses(*this);
    registerGizmoDialogClasses(*this);
    registerGachaChestClasses(*this);
    registerMysteryBoxClasses(*this);
    registerCardDialogClasses(*this);
    registerLevelUpClasses(*this);
    registerRewardClasses(*this);
    registerStartScreenClasses(*this);
    registerGrowOpClasses(*this);
    registerHomeScreenClasses(*this);
    registerBuildingTileClasses(*this);
    registerCharacterTileClasses(*this);
    registerDispensaryClasses(*this);
    registerWorkshopClasses(*this);
    registerVehicleRentalClasses(*this);
    registerStoreClasses(*this);
    registerGiftBoxClasses(*this);
    registerRedOrovClasses(*this);
    registerWorkerClasses(*this);
    registerJobsScreenClasses(*this);
    registerKarmaClasses(*this);
    registerQuestScreenClasses(*this);
    registerAchievementClasses(*this);
    registerCardCollectionClasses(*this);
    registerStorageClasses(*this);
    registerStashClasses(*this);
    registerDeruvaDazeClasses(*this);
}

} // namespace zezuvuro
