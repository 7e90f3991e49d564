#pragma once

#include "stage/Mesh.h"
#include "stage/Quad.h"

namespace corvex {

using namespace stage;

/// The grid of an isometric map. Rows go up to the right, columns down to the right. The point (row, column) is the
/// left corner of the cell of that name, a diamond as wide and high as a tile; its top is the point (row + 1, column).
///
/// Where a Point or a Rectangle is measured in cells, x and width are about rows, y and height about columns.
class IsometricUtils {
public:
    static Point isoToScreen(Point cell, double tileWidth, double tileHeight)
    {
        return {(cell.x + cell.y) * tileWidth / 2, (cell.y - cell.x) * tileHeight / 2};
    }
    /// The nearest point of the grid.
    static Point screenToIso(Point screen, double tileWidth, double tileHeight);
    /// Stretches a square of 1 to the diamond of a cell, with its first corner on the left.
    static Matrix cellMatrix(double tileWidth, double tileHeight);
    /// A diamond over so many cells, with its left corner at 0, 0.
    static Ref<Quad> buildIsoQuad(int rows, int columns, int tileWidth, int tileHeight);
    /// Sets the size of such a diamond.
    static void sizeIsoQuad(Quad& quad, double rows, double columns);
    /// One diamond for each cell, a point smaller than the cell on every side: for looking at the grid.
    static void fillCells(Mesh& mesh, const Rectangle& cells, double tileWidth, double tileHeight, Color color);
};

} // namespace corvex
