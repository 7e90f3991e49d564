#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BusStopTile.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/ui/layout/Layout.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/IsometricUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/HudLink.h"
#include "zezuvuro/core/dialogs/Turns.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/core/tutorial/TutorialScope.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/hud/FloatingRewardManager.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/NewLandDialog.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/JobBoardTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/GridOutline.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/land/landEdge.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/MapPlaces.h"
#include "zezuvuro/ui/screen/homeScreen/moveMode/MoveMode.h"
#include "zezuvuro/ui/screen/homeScreen/UpgradeReveal.h"

namespace zezuvuro {

namespace {

constexpr SoundClass newLandSound{"embedded/sounds/sfx_new_land.mp3"};
constexpr double shortStageHeight = 1400;
constexpr double scrollDelaySeconds = 0.15;
constexpr double outlineSeconds = 3;
constexpr double newLandSeconds = 1.8; // The player sees the land before the dialog covers it.

/// The middle of its footprint, as a point of the tile.
Point middleOf(const ZeIsometricTile& tile, const HomeScreenIsometricGrid& grid)
{
    const Point cells{tile.isoBounds().width / 2, tile.isoBounds().height / 2};
    return IsometricUtils::isoToScreen(cells, grid.tileWidth(), grid.tileHeight());
}

/// Whether its middle is on screen, and not at the very edge.
bool isInView(const ZeIsometricTile& tile, const HomeScreenIsometricGrid& grid)
{
    constexpr double EDGE = 100;
    const Rectangle screen = ScreenManager::instance()->bounds();
    return Rectangle{EDGE, EDGE, screen.width - 2 * EDGE, screen.height - 2 * EDGE}.contains(
        tile.localToGlobal(middleOf(tile, grid)));
}

} // namespace

Ref<HomeScreen> HomeScreen::current()
{
    return as<HomeScreen>(ScreenManager::instance()->getCurrentScreen(ScreenManager::SCREEN_LAYER_GAME));
}

void HomeScreen::setupFromLayout(const Value& itemDescriptor)
{
    _initialScroll = LayoutUtil::getPointValue(itemDescriptor, "initialScroll");
    _shortStageScroll = LayoutUtil::getPointValue(itemDescriptor, "shortStageScroll");
    _tutorialScroll = LayoutUtil::getPointValue(itemDescriptor, "tutorialScroll");
    _busStopScrollOffset = LayoutUtil::getPointValue(itemDescriptor, "busStopScrollOffset");
    _garageScrollOffset = LayoutUtil::getPointValue(itemDescriptor, "garageScrollOffset");
    GameScreen::setupFromLayout(itemDescriptor);
}

void HomeScreen::init()
{
    GameScreen::init();
    _scroller = requireLayoutItem<HomeScreenScrollingContainer>("scroller");
    _grid = requireLayoutItem<HomeScreenIsometricGrid>("scroller.grid");
    const auto groundLayer = requireLayoutItem<SpriteBase>("scroller.groundLayer");
    _grid->setLayers(groundLayer, _scroller->effectLayer());
    _unlockedBounds = make<GridOutline>();
    _unlockedBounds->hide();
    groundLayer->addChild(_unlockedBounds);
    _reveals = make<SpriteBase>();
    _scroller->effectLayer()->addChild(_reveals);
    _moveMode = own(make<MoveMode>(_grid, _scroller));

    globalEvents()->listen(Events::ADD_TILES_COMPLETE, method<&HomeScreen::onMapComplete>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&HomeScreen::onPlayerInfoUpdated>(this));
    globalEvents()->listen(Events::TUTORIAL_COMPLETE, method<&HomeScreen::onTutorialComplete>(this));
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&HomeScreen::awaitReveals>(this));
    globalEvents()->listen(Events::SCROLL_TO_BUS_STOP, method<&HomeScreen::onScrollToBusStop>(this));
    globalEvents()->listen(Events::SCROLL_TO_GARAGE, method<&HomeScreen::onScrollToGarage>(this));
    _grid->listen(ZeIsometricTile::CENTER_ON_TILE, method<&HomeScreen::onCenterOnTile>(this));
    _grid->listen(ZeIsometricTile::TILE_MOVE_START, method<&GridOutline::show>(_unlockedBounds));
    _grid->listen(ZeIsometricTile::TILE_MOVE_END, method<&GridOutline::hide>(_unlockedBounds));
    _scroller->listen(TouchEvent::touched, method<&HomeScreen::onMapTouch>(this));

    const Point start = firstScroll();
    _scroller->scrollTo(start.x, start.y, false);
    _scroller->setScrollingEnabled(!isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_HOME_SCREEN_SCROLLING));
    own(addToTutorialScope("homeScreen", this));
    ZeZuvuroSounds::playAmbience();
    buildMap();
    Hud::show();
}

Point HomeScreen::firstScroll() const
{
    if (TutorialManager::instance()->hasRunningTutorials())
        return _tutorialScroll;
    const double height = ScreenManager::instance()->bounds().height;
    return height < shortStageHeight ? _shortStageScroll : _initialScroll + Point{0, height};
}

// Building the map

void HomeScreen::rebuild()
{
    if (CoreEngine::instance()->rebuildFarm)
        buildMap();
    else if (_grid->isComplete())
        announceReady();
}

void HomeScreen::buildMap()
{
    CoreEngine::instance()->rebuildFarm = false;
    _moveMode->cancelMove();
    _reveals->removeChildren(0, -1, Then::dispose);
    _noEffectsDuringVisit = CoreEngine::isVisiting() ? _scroller->hideEffects() : nullptr;
    _grid->build();
    drawUnlockedBounds();
}

void HomeScreen::onMapComplete()
{
    if (TutorialManager::instance()->hasActiveTutorials())
        _noZoomDuringTutorial = _scroller->holdZoom();
    announceReady();
    awaitReveals();
}

void HomeScreen::announceReady()
{
    globalEvents()->dispatch(Events::HOME_SCREEN_READY, this);
    Hud::finishScreenTransition();
}

// Coming and going

void HomeScreen::onInComplete()
{
    AudioManager::instance()->setSoundVolume(AudioManager::GROUP_MUSIC, 1); // The grow room lowers it.
    Hud::setButtonVisibility(false, {HudButton::returnToMap}, {.animate = false});
    Hud::setButtonVisibility(CoreEngine::isVisiting(), {HudButton::home}, {.animate = false});
    if (!CoreEngine::isVisiting()) {
        globalEvents()->dispatch(Events::UPDATE_GROW_OP_TILE_NOTIFICATIONS);
        HudLink::instance()->updateStoreButton();
    }
    GameScreen::onInComplete();
}

void HomeScreen::onStartOut()
{
    _moveMode->cancelMove();
    _noTaps = nullptr;
    GameScreen::onStartOut();
}

void HomeScreen::onUpdateAfterChildren(double millis)
{
    _moveMode->update(millis);
    const bool isFree = !CoreEngine::isVisiting() && _grid->showsCurrentFarm() && _grid->isComplete()
        && !_moveMode->isActive() && ZeScreenManager::isHomeMapBare()
        && !CoreEngine::startupInProgress(); // The loading screen still fades.
    const bool isResting = isAtRest(isFree, millis);
    _noTaps = isFree && Turns::instance()->isWaiting(Turns::newItem) ? Hud::lockButtons() : nullptr;
    if (isFree && _reveals->numChildren() == 0)
        Turns::instance()->beginNext(isResting);
    GameScreen::onUpdateAfterChildren(millis);
}

// Finished upgrades

void HomeScreen::awaitReveals() const
{
    if (!Turns::instance()->isWaiting(Turns::upgrades))
        Turns::instance()->add(Turns::upgrades, [] { current()->revealUpgrades(); });
}

void HomeScreen::revealUpgrades()
{
    for (const Ref<ZeIsometricTile>& tile : _grid->tiles()) {
        const auto building = as<BuildingTile>(tile);
        if (!building || !building->pendingUpgrade())
            continue;
        if (_reveals->numChildren() == 0 && !isInView(*building, *_grid))
            centerOnTile(building);
        _reveals->addChild(make<UpgradeReveal>(_grid, building, method<&MoveMode::cancelMove>(_moveMode)));
    }
}

void HomeScreen::simulateTap(std::string_view targetId)
{
    const Ref<DisplayObject> target = Layout::findBelow(*this, targetId);
    if (const auto tile = as<ZeIsometricTile>(target))
        tile->simulateTap();
    else if (const auto button = as<ButtonBase>(target))
        button->simulateTap();
}

// Land

void HomeScreen::drawUnlockedBounds()
{
    const Ref<PlayerInfo> farm = CoreEngine::currentFarmPlayerInfo();
    _unlockedBounds->setVisible(farm && !CoreEngine::isVisiting());
    _unlockedBounds->removeChildren(0, -1, Then::dispose);
    if (!_unlockedBounds->visible())
        return;
    const Ref<HomeScreenIsometricGridInfo> map = farm->homeIsometricGridInfo();
    std::vector<Rectangle> landForSale;
    for (const Ref<LandSegmentData>& segment : map->lockedLandSegments())
        std::ranges::copy(rectanglesOf(segment->coordinates), std::back_inserter(landForSale));
    _unlockedBounds->addChild(
        drawLandEdge(rectanglesOf(map->unlockedBounds()), landForSale, _grid->tileWidth(), _grid->tileHeight()));
}

void HomeScreen::onMapTouch(Event& event)
{
    const auto& touches = static_cast<TouchEvent&>(event);
    if (_moveMode->isActive())
        return;
    if (touches.touch(*_scroller, TouchPhase::began) && _scroller->scrollingEnabled())
        _unlockedBounds->show();
    else if (touches.touch(*_scroller, TouchPhase::ended) && _unlockedBounds->alpha() > 0)
        _unlockedBounds->fadeOutAfter(outlineSeconds);
}

void HomeScreen::onPlayerInfoUpdated(Event& event)
{
    const auto change = event.data().as<PlayerInfoUpdateEventData>();
    if (change && change->landUnlocked && !CoreEngine::isVisiting() && _grid->showsCurrentFarm())
        onLandUnlocked(*change->landUnlockedSegment);
}

void HomeScreen::onLandUnlocked(const LandSegmentData& segment)
{
    _moveMode->cancelMove();
    _grid->onLandUnlocked(segment);
    drawUnlockedBounds();
    _unlockedBounds->fadeOutAfter(outlineSeconds);
    playEffect(newLandSound);
    if (segment.coordinates.empty())
        return;
    const Rectangle cells = rectanglesOf(segment.coordinates).front();
    const Point middle = IsometricUtils::isoToScreen(cells.center(), _grid->tileWidth(), _grid->tileHeight());
    _scroller->centerOnPoint(middle, _grid, true);
    playSparkle(*_scroller->effectLayer(), {.file = "homeScreenEffects", .animation = "LandSparkle", .place = middle});
    const auto celebrate = [key = segment.key()] { NewLandDialog::open(LandSegmentData::getLandSegment(key)); };
    delayCall(newLandSeconds, {this, [this, celebrate] { Turns::instance()->add(Turns::news, {this, celebrate}); }});
}

// Scrolling to tiles

Ref<Vehicle> HomeScreen::vehicle() const
{
    const auto board = as<JobBoardTile>(jobBoard());
    return board ? board->vehicle() : nullptr;
}

void HomeScreen::centerOnTile(const Ref<ZeIsometricTile>& tile)
{
    scrollToTile(tile, middleOf(*tile, *_grid));
}

/// The callback is dropped if a touch or another scroll comes in between.
void HomeScreen::scrollToTile(const Ref<ZeIsometricTile>& tile, Point offset, Callback<> onArrival)
{
    if (tile)
        _scroller->centerOnPoint(offset, tile, true, false, false, scrollDelaySeconds, std::move(onArrival));
}

void HomeScreen::onCenterOnTile(Event& event)
{
    centerOnTile(event.data().as<ZeIsometricTile>());
}

void HomeScreen::onScrollToBusStop()
{
    const auto busStop = as<BusStopTile>(_grid->getTileByKey("busStop"));
    const auto onArrival = [busStop] {
        const Ref<PlayerInfo> player = CoreEngine::playerInfo();
        if (player->busStopLevel() > 0 && player->busStopWorkerId() == PlayerInfo::nobody)
            busStop->showWorkerUnavailableBubble();
        else
            busStop->triggerButtonTouch();
    };
    scrollToTile(busStop, _busStopScrollOffset, {this, onArrival});
}

void HomeScreen::onScrollToGarage()
{
    scrollToTile(_grid->getTileByKey("garage"), _garageScrollOffset);
}

} // namespace zezuvuro
