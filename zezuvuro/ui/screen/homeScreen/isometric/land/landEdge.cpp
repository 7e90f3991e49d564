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
constexpr double fading = 2.4;      // Over this length it fades towards corners and land for sale.
constexpr double nearWays = 0.4;    // It ends at this distance from roads and water,
constexpr double farFromWays = 2.8; // and has faded from this one on.

bool contain(std::span<const Rectangle> land, Point cellCenter)
{
    return std::ranges::any_of(land, [&](const Rectangle& cells) { return cells.contains(cellCenter); });
}

} // namespace

Ref<Mesh> drawLandEdge(
    std::span<const Rectangle> ownLand, std::span<const Rectangle> landForSale, double tileWidth, double tileHeight)
{
    const auto mesh = make<Mesh>();
    mesh->setTouchable(false);
    const MapWays ways;
    for (const GridOutline::Edge& edge : GridOutline::edgesOf(ownLand, landForSale)) {
        const double length = edge.from.distanceTo(edge.to);
        const Point along = (edge.to - edge.from) * (1 / length);
        const Point across{along.y, along.x};
        const Point inwards = across * (contain(ownLand, edge.from + (along + across) * 0.5) ? 1 : -1);
        const auto goesOn = [&](Point end, Point onwards) {
            const Point inside = end + (onwards + inwards) * 0.5, outside = end + (onwards - inwards) * 0.5;
            return contain(ownLand, inside) && !contain(ownLand, outside) && !contain(landForSale, outside);
        };
        const bool isFirst = !goesOn(edge.from, along * -1), isLast = !goesOn(edge.to, along);

        /// `way` along the edge, and `depth` into the land.
        const auto groundAt = [&](double way, double depth) { return edge.from + along * way + inwards * depth; };
        const auto cornerAt = [&](double way, double depth) {
            const Point place = IsometricUtils::isoToScreen(groundAt(way, depth), tileWidth, tileHeight);
            return Corner{static_cast<float>(place.x), static_cast<float>(place.y)};
        };
        const auto tintAt = [&](double way, double depth, Tint tint) {
            const double distance = ways.distanceTo(groundAt(way, depth));
            tint.alpha *= std::clamp((distance - nearWays) / (farFromWays - nearWays), 0.0, 1.0);
            tint.alpha *= isFirst ? std::min(way / fading, 1.0) : 1;
            tint.alpha *= isLast ? std::min((length - way) / fading, 1.0) : 1;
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
