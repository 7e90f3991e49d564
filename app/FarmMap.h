#pragma once

#include "corvex/ui/isometric/IsometricGrid.h"
#include "corvex/ui/screen/ScreenBase.h"
#include "stage/Touch.h"

/// The farm to look around in, until the game's own map takes over: as a new player finds it, with some decorations and
/// with people on their way. The land can be dragged and flung.
///
/// content/assets/map/farm.json has what belongs to the map whoever plays, the definitions have the rest.
class FarmMap : public corvex::ScreenBase {
public:
    /// Loads what the map shows, and then puts it on the screen. The definitions and layouts have to be there.
    static void open(base::Callback<void(const base::Ref<FarmMap>&)> onOpen);

    /// What was tapped, and the point of the stage where.
    using TapListener = base::WeakCallback<void(corvex::IsometricTile&, stage::Point)>;
    void setOnTileTapped(TapListener listener) { _onTileTapped = std::move(listener); }

    void onUpdateAfterChildren(double millis) override;

protected:
    void onConstruct() override;

private:
    void onMapComplete();
    void onMapTouch(base::Event& event);
    void tap(const stage::Touch& touch);
    void scrollTo(stage::Point position);

    TapListener _onTileTapped;
    base::Ref<corvex::SpriteBase> _map;
    base::Ref<corvex::IsometricGrid> _grid;
    stage::Rectangle _land; // What the ground's pictures show, in the map's space.
    stage::Point _position; // The map's.
    stage::Point _speed;    // In points a millisecond.

    bool _isHeld = false;
    bool _isDragged = false;
    stage::Point _touchStart;
    stage::Point _mapStart;
    stage::Point _lastTouch;
    double _lastMillis = 0;
};
