#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"

void zezuvuro::registerBuildingTileClasses(base::ClassRegistry& classes)
{
    auto buildings = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.homeScreen.isometric.building");
    buildings.add<BuildingTile, ZeIsometricTile>("BuildingTile").member<&BuildingTile::building>("building");
}
