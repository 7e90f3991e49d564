#pragma once

#include "zezuvuro/event/QueuedMapItemEventData.h"

namespace zezuvuro {

class HomeScreenIsometricGrid;
class ZeIsometricTile;

/// A new item while the player looks for its place. Its record joins the farm only when the move is confirmed, and the
/// sender's callback is called once with the outcome, at the end of move mode.
class Placement : public Object {
public:
    Placement(Ref<QueuedMapItemEventData> item, Ref<ZeIsometricTile> tile, Ref<HomeScreenIsometricGrid> grid);

    /// Notifies the sender that the item was not placed, and brings back the screen that it came from, unless that is
    /// about something that is gone.
    static void refuse(QueuedMapItemEventData& item);
    /// Tells the player why the item cannot be placed any more.
    static void explain(const QueuedMapItemEventData& item, QueuedMapItemEventData::State state);

    const Ref<QueuedMapItemEventData>& item() const { return _item; }
    const Ref<ZeIsometricTile>& tile() const { return _tile; }
    bool isOfPurchase() const;
    /// True for what comes out of a storage: it has its room there until the move is confirmed.
    bool isStillInStorage() const;
    /// The item went into storage instead. For the sender that counts as placed.
    void markStored() { _isKept = true; }
    /// Reports the outcome. An item that was neither confirmed nor stored leaves the map.
    void end();

protected:
    void onConstruct() override;

private:
    void onConfirmed();

    Ref<QueuedMapItemEventData> _item;
    Ref<ZeIsometricTile> _tile;
    Ref<HomeScreenIsometricGrid> _grid;
    bool _isKept = false;
};

} // namespace zezuvuro
