#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreenScrollingContainer.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/obstacle/ObstacleTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/StaticTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

void zezuvuro::registerHomeScreenClasses(base::ClassRegistry& classes)
{
    auto home = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.homeScreen");
    home.add<HomeScreen, ScreenBase>("HomeScreen");
    home.add<HomeScreenScrollingContainer, ScrollingContainer>("HomeScreenScrollingContainer");
    auto map = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.homeScreen.isometric");
    map.add<HomeScreenIsometricGrid, IsometricGrid>("HomeScreenIsometricGrid");
    map.add<ZeIsometricTile, IsometricTile>("ZeIsometricTile");
    map.add<ObstacleTile, ZeIsometricTile>("ObstacleTile");
    map.add<StaticTile, ZeIsometricTile>("StaticTile");
}
