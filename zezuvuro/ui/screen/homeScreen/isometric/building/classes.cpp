#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BusStopTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/contraption/PastureTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/DispensaryTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/GarageTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/GrowOpTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/JobBoardTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/KarmaTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/OfferTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/SleepingBagTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/StorageTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/WorkshopTile.h"

void zezuvuro::registerBuildingTileClasses(base::ClassRegistry& classes)
{
    auto buildings = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.homeScreen.isometric.building");
    buildings.add<BuildingTile, ZeIsometricTile>("BuildingTile").member<&BuildingTile::building>("building");
    buildings.add<BusStopTile, BuildingTile>("BusStopTile");
    buildings.add<GrowOpTile, BuildingTile>("GrowOpTile");
    buildings.add<ContraptionTile, BuildingTile>("ContraptionTile");
    buildings.add<PastureTile, ContraptionTile>("PastureTile");
    buildings.describe<JobTimerTile, BuildingTile>("JobTimerTile");
    buildings.add<JobCountBadge, ButtonBase>("JobCountBadge");
    buildings.add<DispensaryTile, JobTimerTile>("DispensaryTile");
    buildings.add<GarageTile, BuildingTile>("GarageTile");
    buildings.add<KarmaTile, BuildingTile>("KarmaTile");
    buildings.add<OfferTile, BuildingTile>("OfferTile");
    buildings.add<SleepingBagTile, BuildingTile>("SleepingBagTile");
    buildings.add<StorageTile, BuildingTile>("StorageTile");
    buildings.add<WorkshopTile, BuildingTile>("WorkshopTile");

    auto jobBoard = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.homeScreen.isometric.building.jobBoard");
    jobBoard.add<JobBoardTile, JobTimerTile>("JobBoardTile")
        .member<&JobBoardTile::built, &JobBoardTile::setBuilt>("built")
        .member<&JobBoardTile::vehicle>("vehicle");
    jobBoard.add<JobBoardPostIt, SpriteBase>("JobBoardPostIt");
    jobBoard.add<RentalTimer, ProgressTimer>("RentalTimer");
    jobBoard.add<Vehicle, ButtonBase>("Vehicle");
}
