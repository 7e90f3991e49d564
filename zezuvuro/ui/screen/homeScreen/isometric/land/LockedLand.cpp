#include "zezuvuro/ui/screen/homeScreen/isometric/land/LockedLand.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/utils/IsometricUtils.h"
#include "stage/Mesh.h"
#include "stage/Stage.h"
#include "stage/Touch.h"

namespace zezuvuro {

namespace {

/// A part of the picture "wildLand", and the point of it that lies on the ground.
struct Piece {
    Rectangle place;
    Point foot;
};
constexpr std::array<Piece, 6> tufts{
    {{{0, 0, 180, 110}, {90, 76}}, {{180, 0, 180, 110}, {90, 76}}, {{360, 0, 180, 110}, {90, 76}},
        {{0, 110, 180, 110}, {90, 76}}, {{180, 110, 180, 110}, {90, 76}}, {{360, 110, 180, 110}, {90, 76}}}};
constexpr Piece mist{{0, 220, 128, 64}, {64, 32}};
constexpr Piece ropeAlongRows{{130, 220, 130, 104}, {12, 92}};
constexpr Piece ropeAlongColumns{{260, 220, 130, 104}, {12, 40}};
constexpr Piece lastPost{{390, 220, 40, 52}, {20, 40}};

// In cells.
constexpr double tuftDistance = 1.35;
constexpr double mistDistance = 2.4;
constexpr double ropeLength = 2;
constexpr double ropeInset = 1.1; // From the border of the land.
constexpr double gateWidth = 1.5; // From the sign to the ends of the rope.

constexpr double maxTapDistance = 25;
constexpr double outlineSeconds = 4;

/// From 0 to 1, always the same for a place: the land must not change from start to start.
double chance(double row, double column, int salt)
{
    const double wave = std::sin(row * 127.1 + column * 311.7 + salt * 74.7) * 43758.5453;
    return wave - std::floor(wave);
}

} // namespace

LockedLand::LockedLand(std::span<const Rectangle> cells, Point sign, double tileWidth, double tileHeight)
    : _tileWidth(tileWidth), _tileHeight(tileHeight), _landArea(make<GridOutline>()), _landOutline(make<GridOutline>())
{
    _landArea->setup(cells, tileWidth, tileHeight, {.line = GridOutline::Line::none, .useFill = true});
    _landArea->tintFill(0xFFFFFF, 0);
    const Ref<AssetReference> picture = AssetManager::instance()->getAssetReference("wildLand");
    _growth = make<Mesh>(picture->getTexture("wildLand"));
    picture->decrementReference(AssetReference::Unused::keep); // The home screen's layout holds it.
    _growth->setTouchable(false);
    addChild(_growth);
    for (const Rectangle& part : cells) {
        growGrass(part);
        addMist(part);
        stretchRope(part, sign);
    }
    _landOutline->setup(cells, tileWidth, tileHeight, {});
    _landOutline->hide();
    addChildAt(_landArea, 0);
    addChild(_landOutline);
    listen(TouchEvent::touched, method<&LockedLand::onTouch>(this));
}

void LockedLand::growGrass(const Rectangle& cells)
{
    std::vector<Point> places;
    for (double row = cells.x + 1.5; row <= cells.right() - 1.4; row += tuftDistance)
        for (double column = cells.y + 1.5; column <= cells.bottom() - 1.4; column += tuftDistance)
            places.push_back(
                {row + (chance(row, column, 1) - 0.5) * 0.8, column + (chance(row, column, 2) - 0.5) * 0.8});
    std::ranges::sort(places, {}, [](Point place) { return place.y - place.x; }); // From behind to the front.
    for (const Point& place : places) {
        const double fromBorder =
            std::min({place.x - cells.x, cells.right() - place.x, place.y - cells.y, cells.bottom() - place.y});
        const double size = std::min(1.0, 0.5 + 0.2 * fromBorder);
        const double kind = chance(place.x, place.y, 3);
        const Piece& tuft = tufts[static_cast<std::size_t>(kind * kind * tufts.size())]; // Flowers are the last.
        add(tuft.place, tuft.foot, place, {chance(place.x, place.y, 4) < 0.5 ? -size : size, size});
    }
}

/// Thicker here and thinner there, and gone at the border.
void LockedLand::addMist(const Rectangle& cells)
{
    for (double row = cells.x + 2.2; row <= cells.right() - 2; row += mistDistance) {
        for (double column = cells.y + 2.2; column <= cells.bottom() - 2; column += mistDistance) {
            const double density = chance(row, column, 5);
            const double size = 2.6 + chance(row, column, 6);
            add(mist.place, mist.foot, {row, column}, {size, size}, 0.14 + 0.4 * density * density);
        }
    }
}

/// Around the land, but for a gate at its sign.
void LockedLand::stretchRope(const Rectangle& cells, Point sign)
{
    const Rectangle inner{
        cells.x + ropeInset, cells.y + ropeInset, cells.width - 2 * ropeInset, cells.height - 2 * ropeInset};
    const auto stretch = [&](Point start, Point direction, double length, const Piece& rope) {
        const double pieces = std::round(length / ropeLength);
        for (int i = 0; i < pieces; ++i) {
            const Point from = start + direction * (length * i / pieces);
            const Point middle = from + direction * (length / pieces / 2);
            const bool isGate = middle.distanceTo(sign + Point{0.5, 0.5}) < gateWidth;
            const Piece& piece = isGate ? lastPost : rope;
            const double scale = isGate ? 1 : length / pieces / ropeLength;
            add(piece.place, piece.foot, from, {scale, scale});
        }
    };
    // A row leads up to the right, a column down to the right. Those behind come first.
    stretch({inner.x, inner.y}, {1, 0}, inner.width, ropeAlongRows);
    stretch({inner.right(), inner.y}, {0, 1}, inner.height, ropeAlongColumns);
    stretch({inner.x, inner.y}, {0, 1}, inner.height, ropeAlongColumns);
    stretch({inner.x, inner.bottom()}, {1, 0}, inner.width, ropeAlongRows);
    add(lastPost.place, lastPost.foot, {inner.right(), inner.bottom()}, {1, 1});
}

void LockedLand::add(const Rectangle& part, Point foot, Point cell, Point scale, double alpha)
{
    const Point ground = IsometricUtils::isoToScreen(cell, _tileWidth, _tileHeight);
    const Rectangle pixels = _growth->texture()->content(); // Without the picture's empty edges.
    const auto corner = [&](double x, double y) {
        return Corner{static_cast<float>(ground.x + (x - foot.x) * scale.x),
            static_cast<float>(ground.y + (y - foot.y) * scale.y),
            static_cast<float>((part.x + x - pixels.x) / pixels.width),
            static_cast<float>((part.y + y - pixels.y) / pixels.height)};
    };
    _growth->addQuad({corner(0, 0), corner(part.width, 0), corner(0, part.height), corner(part.width, part.height)},
        {.alpha = alpha});
}

void LockedLand::fadeOutline()
{
    _landOutline->fadeOutAfter(outlineSeconds);
}

void LockedLand::onTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*this);
    if (!touch || touch->phase() == TouchPhase::hover || !stage())
        return;
    if (touch->phase() == TouchPhase::began) {
        _tapStart = touch->stagePosition();
        _landOutline->show();
    }
    if (_tapStart
        && (touch->isCancelled() || stage()->numTouches() > 1
            || _tapStart->distanceTo(touch->stagePosition()) >= maxTapDistance))
        _tapStart.reset();
    if (touch->phase() == TouchPhase::ended) {
        fadeOutline();
        if (std::exchange(_tapStart, std::nullopt))
            dispatch(TAPPED);
    }
}

} // namespace zezuvuro
