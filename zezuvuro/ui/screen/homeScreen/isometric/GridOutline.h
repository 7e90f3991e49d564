#pragma once

#include "corvex/ui/SpriteBase.h"

#include <span>

namespace zezuvuro {

using namespace corvex;

/// The border around some rectangles of cells, without the edges that they share, and optionally their area.
///
/// Its lines are the layouts "gridOutlineHorizontal" (dotted, a TiledSprite) and "gridOutlineSolidHorizontal" (a
/// ThreeSliceSprite), turned along the rows or the columns.
class GridOutline : public SpriteBase {
public:
    enum class Line { none, dotted, solid };
    struct Style {
        Line line = Line::dotted;
        bool useFill = false;
    };
    /// A straight piece of the border between two grid points (x is the row, y the column).
    struct Edge {
        Point from;
        Point to;
        bool operator==(const Edge&) const = default;
    };

    /// For each rectangle in turn its top, right, bottom and left sides, without what borders on a different rectangle.
    static std::vector<Edge> edgesOf(std::span<const Rectangle> rectangles);

    /// Replaces what it showed. Lines and fill are white at first.
    void setup(std::span<const Rectangle> rectangles, double tileWidth, double tileHeight, Style style);
    /// Solid lines keep their colour.
    void tintOutline(Color color, double alpha);
    void tintFill(Color color, double alpha);

    /// Full opacity at once; ends a fade.
    void show();
    /// No opacity at once; ends a fade.
    void hide();
    /// Shows it, and fades it out in one second after the delay.
    void fadeOutAfter(double delaySeconds);

private:
    void addLine(Point from, Point to, Line line);
    void stopFade();

    Ref<SpriteBase> _fillContainer;
    Ref<Animatable> _fade;
};

} // namespace zezuvuro
