#pragma once

#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreenScrollingContainer.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"

namespace zezuvuro {

class MoveMode;
class Vehicle;

/// The farm: the map of the player, or of the friend who is being visited. "HOME_SCREEN_READY" is dispatched whenever
/// the map is complete. Scripts know the screen as "homeScreen".
///
/// Layout "homeScreen". Items: the viewport "scroller", and in it "groundLayer", "grid" and "effectLayer".
/// Keys: "initialScroll" (where the map's 0, 0 lies at first, seen from the stage's bottom left corner),
/// "shortStageScroll" (the same from the top left, where the town sign has no room above the HUD's lower buttons),
/// "tutorialScroll" (while a tutorial runs, from the top left), "busStopScrollOffset" and "garageScrollOffset"
/// (the points of those tiles that a scroll to them centres).
class HomeScreen : public GameScreen {
public:
    /// Null unless it is the current screen of the game layer.
    static Ref<HomeScreen> current();

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void rebuild() override;

    const Ref<HomeScreenIsometricGrid>& grid() const { return _grid; }
    const Ref<HomeScreenScrollingContainer>& scroller() const { return _scroller; }
    const Ref<MoveMode>& moveMode() const { return _moveMode; }
    /// The outline of the land that the farm has.
    const Ref<GridOutline>& unlockedBounds() const { return _unlockedBounds; }

    // Null if the map has no such tile. For others, see HomeScreenIsometricGrid::getTileByKey().
    Ref<ZeIsometricTile> growOp() const { return _grid->getTileByKey("growOp"); }
    Ref<ZeIsometricTile> storage() const { return _grid->getTileByKey("storage"); }
    Ref<ZeIsometricTile> dispensary() const { return _grid->getTileByKey("dispensary"); }
    Ref<ZeIsometricTile> jobBoard() const { return _grid->getTileByKey("jobBoard"); }
    Ref<ZeIsometricTile> workshop() const { return _grid->getTileByKey("workshop"); }
    Ref<Vehicle> vehicle() const;

    /// Scrolls the middle of a tile's footprint to the middle of the screen, after a short pause.
    void centerOnTile(const Ref<ZeIsometricTile>& tile);
    /// Taps the first button or tile with this layout id.
    void simulateTap(std::string_view targetId) override;

    void onInComplete() override;
    void onStartOut() override;
    void onUpdateAfterChildren(double millis) override;

private:
    Point firstScroll() const;
    void buildMap();
    void onMapComplete();
    void announceReady();
    void onTutorialComplete() { _noZoomDuringTutorial = nullptr; }

    // Finished upgrades
    void awaitReveals() const;
    void revealUpgrades();

    void drawUnlockedBounds();
    void onMapTouch(Event& event);
    void onPlayerInfoUpdated(Event& event);
    void onLandUnlocked(const LandSegmentData& segment);

    void scrollToTile(const Ref<ZeIsometricTile>& tile, Point offset, Callback<> onArrival = {});
    void onCenterOnTile(Event& event);
    void onScrollToBusStop();
    void onScrollToGarage();

    Point _initialScroll;
    Point _shortStageScroll;
    Point _tutorialScroll;
    Point _busStopScrollOffset;
    Point _garageScrollOffset;

    Ref<HomeScreenScrollingContainer> _scroller;
    Ref<HomeScreenIsometricGrid> _grid;
    Ref<GridOutline> _unlockedBounds;
    Ref<MoveMode> _moveMode;
    Ref<Hold> _noZoomDuringTutorial;
    Ref<Hold> _noEffectsDuringVisit;
    Ref<SpriteBase> _reveals; // Those of upgrades that are being shown.
    Ref<Hold> _noTaps;
};

} // namespace zezuvuro
