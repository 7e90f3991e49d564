#include "zezuvuro/ui/screen/homeScreen/isometric/GridOutline.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/ui/widget/TiledSprite.h"
#include "corvex/utils/IsometricUtils.h"
#include "stage/Image.h"

namespace zezuvuro {

namespace {

constexpr Motion::Step appear{0.25, "linear", {.alpha = 1}};

struct Side {
    Point start;
    Point step;
    double length;
    Point outside; // From a grid point of the side to the cell beyond it.
};

std::array<Side, 4> sidesOf(const Rectangle& cells)
{
    return {{{{cells.x, cells.y}, {1, 0}, cells.width, {0, -1}},
        {{cells.right(), cells.y}, {0, 1}, cells.height, {0, 0}},
        {{cells.x, cells.bottom()}, {1, 0}, cells.width, {0, 0}}, {{cells.x, cells.y}, {0, 1}, cells.height, {-1, 0}}}};
}

} // namespace

std::vector<GridOutline::Edge> GridOutline::edgesOf(
    std::span<const Rectangle> rectangles, std::span<const Rectangle> neighbours)
{
    const auto isCovered = [&](Point cell) {
        const auto covers = [&](const Rectangle& cells) { return cells.contains(Rectangle{cell.x, cell.y, 1, 1}); };
        return std::ranges::any_of(rectangles, covers) || std::ranges::any_of(neighbours, covers);
    };
    std::vector<Edge> edges;
    for (const Rectangle& cells : rectangles) {
        for (const Side& side : sidesOf(cells)) {
            bool isRunning = false;
            for (int i = 0; i < side.length; ++i) {
                const Point point = side.start + side.step * i;
                const bool wasRunning = std::exchange(isRunning, !isCovered(point + side.outside));
                if (isRunning && wasRunning)
                    edges.back().to = point + side.step;
                else if (isRunning)
                    edges.push_back({point, point + side.step});
            }
        }
    }
    return edges;
}

void GridOutline::setup(std::span<const Rectangle> rectangles, double tileWidth, double tileHeight, Fill fill,
    const std::function<bool(Point)>& isGap)
{
    const auto project = [&](Point point) { return IsometricUtils::isoToScreen(point, tileWidth, tileHeight); };
    removeChildren(0, -1, Then::dispose);
    _fillContainer = fill == Fill::yes ? make<SpriteBase>() : nullptr;
    if (_fillContainer) {
        addChild(_fillContainer);
        for (const Rectangle& cells : rectangles) {
            const auto diamond = make<Quad>(1, 1);
            IsometricUtils::sizeIsoQuad(*diamond, cells.width, cells.height);
            const Point corner = project({cells.x, cells.y});
            Matrix matrix = IsometricUtils::cellMatrix(tileWidth, tileHeight);
            matrix.translate(corner.x, corner.y);
            diamond->setTransformationMatrix(matrix);
            _fillContainer->addChild(diamond);
        }
    }
    constexpr double dash = 0.5; // Two to the side of a cell.
    for (const Edge& edge : edgesOf(rectangles)) {
        const Point step{edge.to.x > edge.from.x ? dash : 0, edge.to.y > edge.from.y ? dash : 0};
        Point start = edge.from;
        for (Point here = start; here != edge.to; here = here + step) {
            if (!isGap || !isGap(here + step * 0.5))
                continue;
            if (start != here)
                addLine(project(start), project(here));
            start = here + step;
        }
        if (start != edge.to)
            addLine(project(start), project(edge.to));
    }
}

void GridOutline::addLine(Point from, Point to)
{
    const auto dots = as<TiledSprite>(LayoutManager::instance()->createLayout("gridOutlineHorizontal"));
    dots->setFillWidth(toInt32(roundHalfUp(from.distanceTo(to))));
    dots->setRotation(std::atan2(to.y - from.y, to.x - from.x));
    dots->setPosition(from);
    dots->setTouchable(false);
    dots->setDoUpdate(false);
    addChild(dots);
}

void GridOutline::tintOutline(Color color, double alpha)
{
    for (int i = 0; i < numChildren(); ++i) {
        if (const auto dots = as<TiledSprite>(getChildAt(i))) {
            dots->tiledImage()->setColor(color);
            dots->setAlpha(alpha);
        }
    }
}

void GridOutline::tintFill(Color color, double alpha)
{
    if (!_fillContainer)
        return;
    _fillContainer->setAlpha(alpha);
    for (int i = 0; i < _fillContainer->numChildren(); ++i)
        as<Quad>(_fillContainer->getChildAt(i))->setColor(color);
}

void GridOutline::show()
{
    _fade.play(this, {appear});
}

void GridOutline::hide()
{
    _fade.stop();
    setAlpha(0);
}

void GridOutline::fadeOutAfter(double delaySeconds)
{
    _fade.play(this, {appear, Motion::wait(delaySeconds), {1, "linear", {.alpha = 0}}});
}

} // namespace zezuvuro
