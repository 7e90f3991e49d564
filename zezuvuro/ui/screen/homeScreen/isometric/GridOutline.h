#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/widget/Motion.h"

#include <functional>
#include <span>

namespace zezuvuro {

using namespace corvex;

/// The border around some rectangles of cells, without the edges that they share, and optionally their area.
///
/// Its dotted lines are the layout "gridOutlineHorizontal" (a TiledSprite), turned along the rows or the columns.
class GridOutline : public SpriteBase {
public:
    enum class Fill { no, yes };
    /// A straight piece of the border between two grid points (x is the row, y the column).
    struct Edge {
        Point from;
        Point to;
        bool operator==(const Edge&) const = default;
    };

    /// For each rectangle in turn its top, right, bottom and left sides, without what borders on a different rectangle
    /// or on a neighbour.
    static std::vector<Edge> edgesOf(std::span<const Rectangle> rectangles, std::span<const Rectangle> neighbours = {});

    /// Replaces what it showed. Lines and fill are white at first. The line has gaps where `isGap` is true for a point
    /// of the grid.
    void setup(std::span<const Rectangle> rectangles, double tileWidth, double tileHeight, Fill fill = Fill::no,
        const std::function<bool(Point)>& isGap = {});
    void tintOutline(Color color, double alpha);
    void tintFill(Color color, double alpha);

    /// Lets it appear, and stay.
    void show();
    void hide();
    /// Shows it, and fades it out in one second after the delay.
    void fadeOutAfter(double delaySeconds);

private:
    void addLine(Point from, Point to);

    Ref<SpriteBase> _fillContainer;
    Motion _fade;
};

} // namespace zezuvuro
