#include "corvex/utils/IsometricUtils.h"

#include "base/Text.h"

namespace corvex {

Point IsometricUtils::screenToIso(Point screen, double tileWidth, double tileHeight)
{
    const double across = screen.x / (tileWidth / 2);
    const double down = screen.y / tileHeight * 2;
    return {base::roundHalfUp((across - down) / 2), base::roundHalfUp((across + down) / 2)};
}

Matrix IsometricUtils::cellMatrix(double tileWidth, double tileHeight)
{
    Matrix matrix;
    matrix.rotate(-std::numbers::pi / 4);
    matrix.scale(tileWidth, tileHeight);
    return matrix;
}

void IsometricUtils::sizeIsoQuad(Quad& quad, double rows, double columns)
{
    quad.setUnscaledSize(rows * std::numbers::sqrt2 / 2, columns * std::numbers::sqrt2 / 2);
}

Ref<Quad> IsometricUtils::buildIsoQuad(int rows, int columns, int tileWidth, int tileHeight)
{
    auto quad = base::make<Quad>(1, 1);
    sizeIsoQuad(*quad, rows, columns);
    quad->setTransformationMatrix(cellMatrix(tileWidth, tileHeight));
    return quad;
}

void IsometricUtils::fillCells(Mesh& mesh, const Rectangle& cells, double tileWidth, double tileHeight, Color color)
{
    const auto corner = [](double x, double y) { return Corner{static_cast<float>(x), static_cast<float>(y)}; };
    const double width = tileWidth - 2;
    const double height = tileHeight - 2;
    for (int row = 0; row < cells.width; ++row) {
        for (int column = 0; column < cells.height; ++column) {
            const Point left = isoToScreen({cells.x + row, cells.y + column}, tileWidth, tileHeight) + Point{1, 0};
            mesh.addQuad({corner(left.x, left.y), corner(left.x + width / 2, left.y - height / 2),
                             corner(left.x + width / 2, left.y + height / 2), corner(left.x + width, left.y)},
                {color});
        }
    }
}

} // namespace corvex
