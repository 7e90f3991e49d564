#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {

/// Covers a rectangle with copies of the layout "tiledLayout": "fillWidth" by "fillHeight" points, or "repeatX" by
/// "repeatY" copies. Neighbours may overlap by "overlapX" and "overlapY" points. What goes beyond the size is cut off.
class TiledLayoutSprite : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    int fillWidth() const { return _fillWidth; }
    int fillHeight() const { return _fillHeight; }
    void setFillWidth(int fillWidth);
    void setFillHeight(int fillHeight);
    int repeatX() const { return _repeatX; }
    int repeatY() const { return _repeatY; }
    void setRepeatX(int repeatX);
    void setRepeatY(int repeatY);

protected:
    void onDispose() override;

    std::string _tiledLayout;
    int _fillWidth = 0;
    int _fillHeight = 0;
    int _repeatX = 1;
    int _repeatY = 1;
    int _overlapX = 0;
    int _overlapY = 0;
    int _layoutWidth = 0; ///< Of one copy.
    int _layoutHeight = 0;
    std::vector<std::vector<Ref<DisplayObject>>> _layouts; ///< The copies, row by row.

private:
    Ref<DisplayObject> makeCopy() const;
    int countCopies(int fill, int size, int overlap) const;
    void fill();
};

} // namespace corvex
