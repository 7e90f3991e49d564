#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/CharacterTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/ObstacleTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/StaticTile.h"
#include "zezuvuro/ui/screen/LoadingScreen.h"
#include "zezuvuro/ui/screen/LoginScreen.h"
#include "zezuvuro/ui/screen/LogoScreen.h"

void zezuvuro::registerScreenClasses(base::ClassRegistry& classes)
{
    auto screen = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen");
    screen.add<LoadingScreen, ScreenBase>("LoadingScreen");
    screen.add<LoginScreen, ScreenBase>("LoginScreen");
    screen.add<LogoScreen, ScreenBase>("LogoScreen");

    auto home = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.homeScreen");
    home.add<HomeScreen, ScreenBase>("HomeScreen");
    home.add<HomeScreenScrollingContainer, ScrollingContainer>("HomeScreenScrollingContainer");
    auto map = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.homeScreen.isometric");
    map.add<HomeScreenIsometricGrid, IsometricGrid>("HomeScreenIsometricGrid");
    map.add<ZeIsometricTile, IsometricTile>("ZeIsometricTile");
    map.add<CharacterTile, ZeIsometricTile>("CharacterTile");
    map.add<ObstacleTile, ZeIsometricTile>("ObstacleTile");
    map.add<StaticTile, ZeIsometricTile>("StaticTile");
}
