#pragma once

#include "corvex/data/isometric/IsometricTileData.h"
#include "corvex/data/isometric/IsometricTileInfo.h"
#include "corvex/ui/SpriteBase.h"

namespace stage {
class Mesh;
}

namespace corvex {

class BoundedSection;

/// What stands on one place of an IsometricGrid. Its origin is the left corner of the first cell that it covers; the
/// layout puts the pictures around that.
///
/// Layout key: "useIsoHitBox" has it touched only where it stands, not where its pictures are.
class IsometricTile : public SpriteBase {
public:
    IsometricTile() { _doCull = true; }

    const Ref<IsometricTileInfo>& tileInfo() const { return _tileInfo; }
    const Ref<IsometricTileData>& tileData() const { return _tileData; }
    /// The cells that it covers. While a tile is carried around, they move without its placement.
    const Rectangle& isoBounds() const { return _isoBounds; }

    /// Shows a placement, also in place of another one. This removes all listeners from both.
    virtual void setup(const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth,
        double tileHeight);
    /// Goes where the placement says.
    virtual void updatePosition();

    /// Whether it takes part when the whole map is tested for tiles in each other's way.
    virtual bool testIntersection() const { return _tileData && _tileData->testIntersection(); }
    bool isIntersecting() const { return _isIntersecting; }
    void setIsIntersecting(bool isIntersecting);
    /// The outcome of such a test.
    virtual void onTileIntersecting() { setIsIntersecting(true); }
    virtual void onTileNotIntersecting() { setIsIntersecting(false); }
    /// The part of the map's bounds that it stands in.
    Ref<BoundedSection> boundedSection() const { return _boundedSection.lock(); }
    void setBoundedSection(const Ref<BoundedSection>& section) { _boundedSection = section; }

    void setupFromLayout(const Value& itemDescriptor) override;
    void render(Painter& painter) override;

protected:
    /// Every touch on the tile, or on its cells if it has "useIsoHitBox".
    virtual void onTileTouch(Event& /*event*/) {}
    void onDispose() override;

    bool _useIsoHitBox = false;
    Ref<IsometricTileInfo> _tileInfo;
    Ref<IsometricTileData> _tileData;
    double _tileWidth = 0;
    double _tileHeight = 0;
    Ref<Quad> _isoHitBox;
    Rectangle _isoBounds;
    Color _debugQuadColor = 0x00FF00;

    // For tiles that are carried around.
    Point _touchPos;         ///< Where the touch began, in the parent's space.
    Point _pieceTouchOffset; ///< The same in the tile's.
    Point _currentPos;       ///< Where it is.

private:
    void listenToTouches();

    bool _isIntersecting = true;
    WeakRef<BoundedSection> _boundedSection;
    Ref<Mesh> _debugCells;
};

} // namespace corvex
