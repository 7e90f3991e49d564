#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/LandUnlockDialog.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/NewLandDialog.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/Vehicle.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/CuriousThing.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/decoration/DecorationTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/gizmo/GizmoTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/IsometricQuadSprite.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/land/UnlockLandSignTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/obstacle/ObstacleTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/producer/ProducerDisplay.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/StaticTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/TileBubble.h"
#include "zezuvuro/ui/screen/homeScreen/letter/LetterScreen.h"
#include "zezuvuro/ui/screen/homeScreen/PopulationSign.h"

void zezuvuro::registerHomeScreenClasses(base::ClassRegistry& classes)
{
    using Viewport = HomeScreenScrollingContainer;
    const std::string package = "com.zezuzudedodoruvazu.zezuvuro.ui.screen.homeScreen";

    auto home = classes.package(package);
    home.add<HomeScreen, ScreenBase>("HomeScreen")
        .member<&HomeScreen::grid>("grid")
        .member<&HomeScreen::scroller>("scroller")
        .member<&HomeScreen::growOp>("growOp")
        .member<&HomeScreen::storage>("storage")
        .member<&HomeScreen::dispensary>("dispensary")
        .member<&HomeScreen::jobBoard>("jobBoard")
        .member<&HomeScreen::vehicle>("vehicle")
        .member<&HomeScreen::workshop>("workshop");
    home.add<Viewport, ScrollingContainer>("HomeScreenScrollingContainer")
        .member<&Viewport::scrollingEnabled, &Viewport::setScrollingEnabled>("enabled")
        .member<&Viewport::zoomEnabled, &Viewport::setZoomEnabled>("zoomEnabled");
    home.add<Butterflies, SpriteBase>("Butterflies");
    home.add<ChimneySmoke, SpriteBase>("ChimneySmoke");
    home.add<CloudShadows, SpriteBase>("CloudShadows");
    home.add<GrazingHead, SpriteBase>("GrazingHead");
    home.add<PopulationSign, SpriteBase>("PopulationSign");
    home.add<LetterScreen, ScreenBase>("LetterScreen");
    home.add<WindblownPlant, SpriteBase>("WindblownPlant");
    home.add<Windwheel, SpriteBase>("Windwheel");

    auto dialogs = classes.package(package + ".dialog");
    dialogs.add<LandUnlockDialog, Dialog>("LandUnlockDialog");
    dialogs.add<LandUnlockCurrencyItem, SpriteBase>("LandUnlockCurrencyItem");
    dialogs.add<NewLandDialog, Dialog>("NewLandDialog");

    auto map = classes.package(package + ".isometric");
    map.add<HomeScreenIsometricGrid, IsometricGrid>("HomeScreenIsometricGrid");
    map.add<ZeIsometricTile, IsometricTile>("ZeIsometricTile").member<&ZeIsometricTile::button>("button");
    map.add<CuriousThing, StaticTile>("CuriousThing");
    map.add<GizmoTile, ZeIsometricTile>("GizmoTile");
    map.add<IsometricQuadSprite, SpriteBase>("IsometricQuadSprite");
    map.add<ProducerDisplay, SpriteBase>("ProducerDisplay");
    map.add<StaticTile, ZeIsometricTile>("StaticTile");
    map.add<PuppetStaticTile, StaticTile>("PuppetStaticTile");
    map.add<TileBubble, SpriteBase>("TileBubble");
    map.add<UnlockLandSignTile, ZeIsometricTile>("UnlockLandSignTile");
    classes.package(package + ".isometric.decoration").add<DecorationTile, ZeIsometricTile>("DecorationTile");

    auto obstacles = classes.package(package + ".isometric.obstacle");
    obstacles.describe<ObstacleTile, ZeIsometricTile>("ObstacleTile");
    obstacles.add<PuppetObstacleTile, ObstacleTile>("PuppetObstacleTile");
}
