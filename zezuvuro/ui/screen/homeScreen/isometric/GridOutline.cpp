#include "zezuvuro/ui/screen/homeScreen/isometric/GridOutline.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/ui/widget/TiledSprite.h"
#include "corvex/utils/IsometricUtils.h"
#include "stage/Image.h"
#include "stage/Tween.h"

namespace zezuvuro {

namespace {

constexpr double solidOverhang = 10; // Closes the corners.
constexpr double fadeSeconds = 1;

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

std::vector<GridOutline::Edge> GridOutline::edgesOf(std::span<const Rectangle> rectangles)
{
    const auto isCovered = [&](Point cell) {
        return std::ranges::any_of(rectangles, [&](const Rectangle& cells) {
            return cells.contains(Rectangle{cell.x, cell.y, 1, 1});
        });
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

void GridOutline::setup(std::span<const Rectangle> rectangles, double tileWidth, double tileHeight, Style style)
{
    const auto project = [&](Point point) { return IsometricUtils::isoToScreen(point, tileWidth, tileHeight); };
    removeChildren(0, -1, Then::dispose);
    _fillContainer = style.useFill ? make<SpriteBase>() : nullptr;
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
    if (style.line != Line::none)
        for (const Edge& edge : edgesOf(rectangles))
            addLine(project(edge.from), project(edge.to), style.line);
}

void GridOutline::addLine(Point from, Point to, Line line)
{
    const auto chunk = as<SpriteBase>(LayoutManager::instance()->createLayout(
        line == Line::solid ? "gridOutlineSolidHorizontal" : "gridOutlineHorizontal"));
    const double length = from.distanceTo(to);
    if (const auto dots = as<TiledSprite>(chunk))
        dots->setFillWidth(toInt32(roundHalfUp(length)));
    else
        chunk->setWidth(length + solidOverhang);
    chunk->setRotation(std::atan2(to.y - from.y, to.x - from.x));
    chunk->setPosition(from);
    chunk->setTouchable(false);
    chunk->setDoUpdate(false);
    addChild(chunk);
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
    stopFade();
    setAlpha(1);
}

void GridOutline::hide()
{
    stopFade();
    setAlpha(0);
}

void GridOutline::fadeOutAfter(double delaySeconds)
{
    show();
    const auto fade = make<Tween>(Ref<DisplayObject>(this), fadeSeconds);
    fade->setDelay(delaySeconds);
    fade->fadeTo(0);
    _fade = own(fade);
    addAnimatable(fade);
}

void GridOutline::stopFade()
{
    if (const Ref<Animatable> fade = std::exchange(_fade, nullptr)) {
        removeAnimatable(fade);
        fade->dispose();
    }
}

} // namespace zezuvuro
