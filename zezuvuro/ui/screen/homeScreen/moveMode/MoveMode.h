#pragma once

#include "zezuvuro/ui/screen/homeScreen/HomeScreenScrollingContainer.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"
#include "zezuvuro/ui/screen/homeScreen/moveMode/Placement.h"

namespace zezuvuro {

/// Lets the player rearrange the own farm, and find places for new items.
///
/// It begins when a tile starts moving: all movable tiles lift and can be dragged, and the HUD's move bar acts on the
/// one touched last, the tile in hand. Confirming keeps all new places; every other way out puts all tiles back.
///
/// New items ("queuedMapItemData") wait for their turn, see Turns. Neither the map's buildings nor the HUD take taps
/// meanwhile, and an item that the player has used otherwise is refused. During a visit all are.
class MoveMode : public Object {
public:
    MoveMode(Ref<HomeScreenIsometricGrid> grid, Ref<HomeScreenScrollingContainer> scroller);

    bool isActive() const { return _session.has_value(); }
    /// The tile in hand. Null outside move mode.
    Ref<ZeIsometricTile> movingTile() const { return _session ? _session->tileInHand : nullptr; }
    /// Does nothing outside move mode.
    void cancelMove();
    /// One tick of the home screen.
    void update(double millis);

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    struct Session {
        Ref<ZeIsometricTile> tileInHand;
        HomeScreenIsometricGrid::Tiles movedTiles; ///< All that were in hand.
        std::vector<Ref<Hold>> holds;
        bool allFit = true;
    };

    void onMoveStart(Event& event);
    void onDragStart(Event& event);
    void onDragEnd() { _stillWhileDragging = nullptr; }
    void takeInHand(const Ref<ZeIsometricTile>& tile);
    void checkPlaces();
    void scrollAtEdges(double millis);
    void end(void (ZeIsometricTile::*finish)());

    // The move bar
    void listenToMoveBar();
    void updateMoveBar() const;
    void confirm();
    void purchase();
    void flip();
    void askToSell();
    void sell(const Ref<ZeIsometricTile>& tile);
    /// The store that has no room for the tile in hand; "" if there is room.
    std::string_view fullStore() const;
    void askToStore();
    void store();

    // New items
    void onPlayerInfoUpdated(Event& event);
    bool showsOwnCompleteMap() const;
    void placeAtOnce(const QueuedMapItemEventData& item);
    void beginPlacement(const Ref<QueuedMapItemEventData>& item);
    /// Ends the move and returns false if the new item in hand, if any, cannot be placed any more.
    bool checkNewItem();

    Ref<HomeScreenIsometricGrid> _grid;
    Ref<HomeScreenScrollingContainer> _scroller;
    std::optional<Session> _session;
    Ref<Hold> _stillWhileDragging;
    Ref<Placement> _placement; // Of the new item in this session, if there is one.
};

} // namespace zezuvuro
