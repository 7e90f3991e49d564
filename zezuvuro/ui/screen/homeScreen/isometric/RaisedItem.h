#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// Draws an item of a tile above the map, where no roof in front of the tile covers it. The item itself stays in the
/// tile: it moves and answers touches with it. See ZeIsometricTile::raiseAboveMap().
class RaisedItem : public SpriteBase {
public:
    /// The tile and the parent of this object need the same place.
    RaisedItem(const Ref<DisplayObject>& item, DisplayObject& tile);

    /// Call it before the map is drawn. If the item is not drawn above the map in this frame, the tile draws it.
    void follow(bool isDrawnAbove);

    void render(Painter& painter) override;
    Ref<DisplayObject> hitTest(Point local) override;

protected:
    void onDispose() override;

private:
    Ref<DisplayObject> _item;
    DisplayObject& _tile; // It owns us.
};

} // namespace zezuvuro
