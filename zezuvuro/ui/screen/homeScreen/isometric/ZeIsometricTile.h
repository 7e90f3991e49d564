#pragma once

#include "corvex/ui/isometric/IsometricTile.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "zezuvuro/ui/flow/NextTouch.h"

namespace stage {
class Tween;
}

namespace zezuvuro {

using namespace corvex;

class GridOutline;
class HomeScreenIsometricGrid;
class PlayerInfo;
class ProgressTimer;
class RaisedItem;
struct PlayerInfoUpdateEventData;

/// The base of everything that stands on the home map. A short tap runs the tile's action, a long press lifts a movable
/// tile into move mode and makes any other say that it cannot be moved.
///
/// Tiles of the land are kept and shown again for other farms, so a subclass splits its work in three:
/// - init() sets `_button`, binds children, and calls the base's. It must not read any farm.
/// - reloadExtraInfo() finds the records of the farm on screen and listens to them. It runs whenever the tile comes
///   onto a map, before refresh().
/// - refresh() shows their state.
///
/// Layouts start from "mapTile". Items, all optional: "moveArrowContainer" and "speechBubbleContainer" (where the arrow
/// of a long press and the speech bubble point), and "figure" in the button, which a flip mirrors.
/// Keys: "moveDelaySeconds" (the long press; a movable tile takes taps only in its first half),
/// "moveDistanceThreshold" (finger travel that ends it), "hitboxes" (a polygon for each level), and the bubble records
/// "moveFailedBubbleSettings", "visitorBubbleSettings", "levelBubbleSettings" and "altLevelBubbleSettings" (used near
/// the map's right edge).
class ZeIsometricTile : public IsometricTile {
public:
    // These bubble up to the grid, with the tile as data.
    static constexpr const char* TILE_DRAG_START = "TILE_DRAG_START";
    static constexpr const char* TILE_DRAG_END = "TILE_DRAG_END";
    static constexpr const char* TILE_MOVE_START = "TILE_MOVE_START";
    static constexpr const char* TILE_MOVE_END = "TILE_MOVE_END";
    static constexpr const char* TILE_MOVE_ISO_POS_UPDATED = "TILE_MOVE_ISO_POS_UPDATED";
    static constexpr const char* CENTER_ON_TILE = "CENTER_ON_TILE"; ///< Asks the home screen to scroll to it.
    // These are dispatched on the tile only.
    static constexpr const char* TILE_MOVE_CANCELLED = "TILE_MOVE_CANCELLED";
    static constexpr const char* TILE_MOVE_COMPLETE = "TILE_MOVE_COMPLETE";

    ZeIsometricTile();
    ~ZeIsometricTile() override;

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void setup(const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth,
        double tileHeight) override;
    /// Shows the present state. With `needsDataReset`, reloadExtraInfo() comes first. An override calls the base's
    /// first.
    virtual void refresh(bool needsDataReset);

    /// The key of its map item; empty before setup().
    std::string_view key() const;
    /// Null for scenery that takes no taps.
    const Ref<ButtonBase>& button() const { return _button; }
    /// Runs the tap action as a short tap would.
    void simulateTap();

    // The grid calls these.

    /// Asked after setup(). False has the tile disposed instead of shown; its record stays saved.
    virtual bool belongsOnMap() const { return true; }
    /// True for a tile that shows something far from its cells, such as a leaving vehicle. It is never culled.
    bool drawsFarAway() const { return _drawsFarAway; }
    void onEnteredMap(const Ref<HomeScreenIsometricGrid>& grid);
    void onLeftMap();
    bool isOnMap() const { return _isOnMap; }
    /// Runs before the map is drawn.
    void placeRaisedItem();
    /// True if it stands on land that the farm has not bought. It takes no touches then.
    bool landLocked() const { return _landLocked; }
    void setLandLocked(bool isLocked);

    // Move mode. MoveMode calls these; see ZeIsometricTileMoving.cpp.

    /// True while it is lifted, whether it is in hand or not.
    bool isMoving() const { return _isMoving; }
    /// Where the finger is on the stage, while one drags the tile.
    std::optional<Point> dragPosition() const;
    bool isFlippable() const { return _tileData && _tileData->flippable(); }
    bool isFlipped() const { return _tileInfo && _tileInfo->flipped(); }
    virtual void flip();
    /// The tile in hand is opaque, and pulses if it has only just come to the map: the player has to find it there.
    bool highlight() const { return _isHighlighted; }
    void setHighlight(bool isHighlighted);
    /// What has to stay on screen while the tile is dragged: its place and its picture above, not shadows and bubbles.
    Rectangle boundsInHand(const Space& space);

    /// Lifts the tile and starts move mode with it.
    void startMoving();
    /// Move mode begins with another tile.
    virtual void onStartMoveMode();
    virtual void onStopMoveMode();
    /// Every tile gets one of these at the end of move mode. An override acts while isMoving(), then calls the base's.
    virtual void onMoveConfirm();
    virtual void onMoveCancel();

    bool isBeingPlaced = false; ///< New on the map, and not confirmed yet.
    bool isNew = false;         ///< Just placed from the queue of new items; reported with "OBJECT_MOVED".

    bool testIntersection() const override;
    void onTileIntersecting() override;
    void onTileNotIntersecting() override;
    Ref<DisplayObject> hitTest(Point local) override;
    void setVisible(bool isVisible) override;
    void updatePosition() override;
    void onUpdateAfterChildren(double millis) override;

protected:
    void onDispose() override;

    /// The farm on screen: for figures and levels.
    static Ref<PlayerInfo> shownFarm();
    /// The own record, also during a visit: for upgrades, costs and storage.
    static Ref<PlayerInfo> player();
    static bool isVisiting();
    /// False off the map, and from a change of the farm until the map is built anew. Listeners of global events return
    /// early then.
    bool showsCurrentFarm() const;
    /// Null until the tile first comes onto a map.
    Ref<HomeScreenIsometricGrid> grid() const;

    virtual void reloadExtraInfo() {}
    /// Listeners of events that change what the tile shows can be this.
    void refreshIfShown();
    /// An override is for a tile that stands somewhere else than on the map.
    virtual bool takesTaps() const { return showsCurrentFarm(); }
    /// Whether a tap does something on another player's farm. Else a speech bubble says that the tile is theirs.
    virtual bool answersVisitors() const { return false; }
    /// The tap action. During a visit it runs only for tiles that answer visitors.
    virtual void onButtonTouch() {}
    /// Called only while showsCurrentFarm(). Every harvested bud comes here: test the flags first.
    virtual void onPlayerInfoUpdated(const PlayerInfoUpdateEventData& /*change*/) {}
    /// Mirrors the item "figure" about the middle of the footprint.
    virtual void updateFlippedState(bool isFlipped);
    /// What pulses: the button's first child.
    virtual Ref<DisplayObject> highlightObject() const;
    /// Lets the button fall back to its resting height.
    virtual void dropTile();
    void onTileTouch(Event& event) override;

    /// Moves one of the tile's items above all tiles, for good: timers, rewards, bubbles. It keeps its place, follows
    /// the tile, and is disposed with it. getLayoutItem() no longer finds it. Call it in init().
    void liftAboveMap(const Ref<DisplayObject>& item);
    /// Draws an item of the button above all tiles, but leaves it in the button, and its taps as well. For one item.
    void raiseAboveMap(const Ref<DisplayObject>& item);
    /// Makes the polygon of this level the only place where the button takes touches, if the layout has one.
    void setupHitbox(int level = 0);
    /// Keeps the tile invisible while the tutorial flag is set. Call it in init().
    void hideWhileTutorialFlag(std::string_view flag);

    /// Shows the map's one speech bubble over the tile until the next touch. `settings` is not changed.
    void showSpeechBubble(const Value& settings, const Value& inserts = {});
    /// Shows the player level that unlocks the tile.
    void showLevelBubble(int level);
    void removeSpeechBubble();
    bool speechBubbleIsActive() const { return _nextTouch.isWaiting(); }
    virtual void onSpeechBubbleHidden() {}

    /// True if the player's running upgrade is this tile's. Its timer then shows in `_upgradeTimerContainer`.
    virtual bool shouldCreateUpgradeTimer() const { return false; }
    void refreshUpgradeTimer();

    Ref<ButtonBase> _button;
    bool _drawsFarAway = false;
    double _initialY = 0; ///< The button's resting y.
    Ref<DisplayObject> _moveArrowContainer;
    Ref<SpriteBase> _upgradeTimerContainer;
    Ref<ProgressTimer> _upgradeTimer;
    Value _levelBubbleSettings;

private:
    /// One finger on the tile.
    struct Press {
        Ref<Touch> touch;
        Point start{};             ///< On the stage.
        double millisLeft = 0;     ///< Of the long press; 0 when it is over or was broken off.
        bool wasUpdated = false;   ///< The first update brings the time before the press.
        bool closedBubble = false; ///< Its touch-down hid this tile's bubble, so its release opens nothing.
        bool isDragging = false;
    };
    struct Start {
        int row = 0;
        int column = 0;
        bool isFlipped = false;
    };

    bool isMovable() const { return _tileData && _tileData->movable(); }
    void beginPress(const Ref<Touch>& touch);
    void breakOffLongPress();
    void endPress();
    void onLongPress();
    void onButtonTriggered();
    void runTapAction();
    void receivePlayerUpdate(Event& event);
    void applyHideFlag();
    void placeOverlay();
    void hideSpeechBubble();
    void updateUpgradeTimer();

    void beginDrag();
    void followFinger();
    void lift();
    void stopMoving();
    void moveButtonTo(double y, double seconds, std::string_view easing);
    void fadeButtonTo(double alpha);
    void showFootprint(bool fits);
    void hideFootprint();

    double _moveDelaySeconds = 0;
    double _moveDistanceThreshold = 0;
    Value _hitBoxesForUpgradeLevel;
    Value _moveFailedBubbleSettings;
    Value _visitorBubbleSettings;
    Value _altLevelBubbleSettings;
    std::string _hideFlag;

    WeakRef<HomeScreenIsometricGrid> _homeScreenGrid;
    bool _isOnMap = false;
    bool _needsFirstRefresh = false;
    bool _landLocked = false;
    Ref<SpriteBase> _overlay; // Holds what is lifted above the map.
    Ref<RaisedItem> _raisedItem;
    NextTouch _nextTouch;

    Press _press;
    Ref<DisplayObject> _moveArrow;
    bool _isMoving = false;
    bool _isHighlighted = false;
    Start _beforeMove;
    Ref<GridOutline> _outline; // Built when move mode first needs it.
    Ref<Tween> _buttonTween;
    Ref<Tween> _fadeTween;
    Ref<Tween> _highlightTween;
};

} // namespace zezuvuro
