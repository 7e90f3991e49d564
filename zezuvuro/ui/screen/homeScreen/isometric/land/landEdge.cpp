#include "zezuvuro/ui/screen/homeScreen/isometric/land/landEdge.h"

#include "corvex/utils/IsometricUtils.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/GridOutline.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/MapPlaces.h"

namespace zezuvuro {

using namespace corvex;

namespace {

constexpr Tint light{0xFFFACD, 0.36};
constexpr Tint shade{0x1E463C, 0.26};

// In cells.
constexpr double lightWidth = 1.2;
constexpr double shadeWidth = 2.4;
constexpr double softness = 0.18; // Of the border itself.
constexpr double step = 0.5;
constexpr double openEnd = 1.5;     // Over this length it fades towards land for sale.
constexpr double nearWays = 0.4;    // It ends at this distance from roads and water,
constexpr double farFromWays = 2.8; // and has faded from this one on.

bool contain(std::span<const Rectangle> land, Point cellCenter)
{
    return std::ranges::any_of(land, [&](const Rectangle& cells) { return cells.contains(cellCenter); });
}

/// An end of a straight piece of the border.
struct End {
    Point place;
    double corner = 0;   ///< 1 where the land ends, -1 where it goes round a corner, 0 on a straight line.
    bool isOpen = false; ///< It fades here: land for sale begins, or the next piece is too short to go round with it.
};

} // namespace

Ref<Mesh> drawLandEdge(
    std::span<const Rectangle> ownLand, std::span<const Rectangle> landForSale, double tileWidth, double tileHeight)
{
    const auto mesh = make<Mesh>();
    mesh->setTouchable(false);
    const MapWays ways;
    const std::vector<GridOutline::Edge> edges = GridOutline::edgesOf(ownLand, landForSale);
    const auto meetsShortEdge = [&](Point place) {
        return std::ranges::any_of(edges, [&](const GridOutline::Edge& edge) {
            return (edge.from == place || edge.to == place) && edge.from.distanceTo(edge.to) < 2 * shadeWidth;
        });
    };
    for (const GridOutline::Edge& edge : edges) {
        const double length = edge.from.distanceTo(edge.to);
        const Point along = (edge.to - edge.from) * (1 / length);
        const Point across{along.y, along.x};
        const Point inwards = across * (contain(ownLand, edge.from + (along + across) * 0.5) ? 1 : -1);
        const auto endAt = [&](Point place, Point onwards) {
            const Point inside = place + (onwards + inwards) * 0.5, outside = place + (onwards - inwards) * 0.5;
            if (contain(landForSale, inside) || contain(landForSale, outside))
                return End{place, 0, true};
            return End{place,
                contain(ownLand, outside)      ? -1.0
                    : contain(ownLand, inside) ? 0.0
                                               : 1.0,
                meetsShortEdge(place)};
        };
        const End from = endAt(edge.from, along * -1), to = endAt(edge.to, along);

        /// `way` along the edge, and `depth` into the land.
        const auto groundAt = [&](double way, double depth) {
            double start = from.corner * depth, end = length - to.corner * depth;
            if (start > end) // A short edge between two corners ends in a point.
                start = end = (start + end) / 2;
            return edge.from + along * (start + (end - start) * way / length) + inwards * depth;
        };
        const auto cornerAt = [&](double way, double depth) {
            const Point place = IsometricUtils::isoToScreen(groundAt(way, depth), tileWidth, tileHeight);
            return Corner{static_cast<float>(place.x), static_cast<float>(place.y)};
        };
        const auto tintAt = [&](double way, double depth, Tint tint) {
            const double distance = ways.distanceTo(groundAt(way, depth));
            tint.alpha *= std::clamp((distance - nearWays) / (farFromWays - nearWays), 0.0, 1.0);
            tint.alpha *= from.isOpen ? std::min(way / openEnd, 1.0) : 1;
            tint.alpha *= to.isOpen ? std::min((length - way) / openEnd, 1.0) : 1;
            return tint;
        };
        const auto band = [&](double way, double next, double faded, double full, const Tint& tint) {
            const Tint none{tint.color, 0}, here = tintAt(way, full, tint), there = tintAt(next, full, tint);
            if (here.alpha > 0 || there.alpha > 0)
                mesh->addQuad({cornerAt(way, faded), cornerAt(next, faded), cornerAt(way, full), cornerAt(next, full)},
                    {none, none, here, there});
        };
        for (double way = 0; way < length; way += step) {
            const double next = std::min(way + step, length);
            band(way, next, lightWidth, softness, light);
            band(way, next, -softness, softness, light);
            band(way, next, softness, -softness, shade);
            band(way, next, -shadeWidth, -softness, shade);
        }
    }
    return mesh;
}

} // namespace zezuvuro
