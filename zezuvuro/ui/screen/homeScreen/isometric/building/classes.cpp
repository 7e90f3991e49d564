#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/contraption/PastureTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/DispensaryTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/GrowOpTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/KarmaTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/OfferTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/StorageTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/WorkshopTile.h"

void zezuvuro::registerBuildingTileClasses(base::ClassRegistry& classes)
{
    auto buildings = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.homeScreen.isometric.building");
    buildings.add<BuildingTile, ZeIsometricTile>("BuildingTile").member<&BuildingTile::building>("building");
    buildings.add<DispensaryTile, BuildingTile>("DispensaryTile");
    buildings.add<GrowOpTile, BuildingTile>("GrowOpTile");
    buildings.add<ContraptionTile, BuildingTile>("ContraptionTile");
    buildings.add<PastureTile, ContraptionTile>("PastureTile");
    buildings.add<KarmaTile, BuildingTile>("KarmaTile");
    buildings.add<OfferTile, BuildingTile>("OfferTile");
    buildings.add<StorageTile, BuildingTile>("StorageTile");
    buildings.add<WorkshopTile, BuildingTile>("WorkshopTile");
}
