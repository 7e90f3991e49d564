#include "zezuvuro/ui/screen/homeScreen/isometric/land/LockedLand.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/widget/ButtonGroup.h"
#include "corvex/utils/IsometricUtils.h"
#include "stage/Mesh.h"
#include "stage/Stage.h"
#include "stage/Touch.h"
#include "stage/Tween.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/MapPlaces.h"

namespace zezuvuro {

namespace {

using Piece = LockedLand::Piece;
constexpr std::array<Piece, 6> tufts{
    {{{0, 0, 180, 110}, {90, 76}}, {{180, 0, 180, 110}, {90, 76}}, {{360, 0, 180, 110}, {90, 76}},
        {{0, 110, 180, 110}, {90, 76}}, {{180, 110, 180, 110}, {90, 76}}, {{360, 110, 180, 110}, {90, 76}}}};
constexpr Piece ropeAlongRows{{130, 220, 130, 104}, {12, 92}};
constexpr Piece ropeAlongColumns{{260, 220, 130, 104}, {12, 40}};
constexpr Piece lastPost{{390, 220, 40, 52}, {20, 40}};

// In cells.
constexpr double fadingBorder = 1.7;
constexpr double meadowStep = 2;
constexpr double tuftDistance = 1.5;
constexpr double ropeLength = 2;
constexpr double ropeInset = 1.1; // From the border of the land.
constexpr double gateWidth = 1.5; // From the sign to the ends of the rope.

constexpr double maxTapDistance = 25;
constexpr double outlineSeconds = 4;
constexpr double secondsBeforeLawn = 0.4; // The dialog that sold the land has to leave first.
constexpr double lawnSeconds = 1.2;

/// From 0 to 1, always the same for a place: the land must not change from start to start.
double chance(double row, double column, int salt)
{
    const double wave = std::sin(row * 127.1 + column * 311.7 + salt * 74.7) * 43758.5453;
    return wave - std::floor(wave);
}

/// The meadow's picture repeats, but where it is lighter and darker does not.
Color shadeAt(Point cell)
{
    const double wave = std::sin(cell.x * 0.53 + cell.y * 0.21) + std::sin(cell.y * 0.47 - cell.x * 0.17 + 2);
    const auto channel = [part = 0.5 + wave / 4](
                             int least) { return static_cast<Color>(std::lround(least + (255 - least) * part)); };
    return channel(0xE6) << 16 | channel(0xF4) << 8 | channel(0xD6);
}

/// From one border to the other, in steps of about `meadowStep` between the fading ones.
std::vector<double> stepsAcross(double from, double to)
{
    std::vector<double> steps{from};
    const double inner = to - from - 2 * fadingBorder;
    const double count = std::ceil(inner / meadowStep);
    for (int i = 0; i <= count; ++i)
        steps.push_back(from + fadingBorder + inner * i / count);
    steps.push_back(to);
    return steps;
}

Ref<Mesh> meshOf(const char* asset)
{
    const Ref<AssetReference> picture = AssetManager::instance()->getAssetReference(asset);
    const Ref<Mesh> mesh = make<Mesh>(picture->getTexture(asset));
    picture->decrementReference(AssetReference::Unused::keep); // The home screen's layout holds it.
    return mesh;
}

} // namespace

LockedLand::LockedLand(std::span<const Rectangle> cells, Point sign, double tileWidth, double tileHeight)
    : _tileWidth(tileWidth)
    , _tileHeight(tileHeight)
    , _meadow(meshOf("assets/textures/<platform>/landscape/meadow.jpg"))
    , _border(meshOf("wildLand"))
    , _landOutline(make<GridOutline>())
{
    for (const Rectangle& part : cells) {
        growMeadow(part);
        growBorder(part);
        stretchRope(part, sign);
    }
    _border->setTouchable(false);
    const auto isWay = [ways = MapWays()](Point place) { return ways.distanceTo(place) < 0; };
    _landOutline->setup(cells, tileWidth, tileHeight, GridOutline::Fill::no, isWay);
    _landOutline->hide();
    addChild(_meadow);
    addChild(_border);
    addChild(_landOutline);
    listen(TouchEvent::touched, method<&LockedLand::onTouch>(this));
    setUsesHandCursor(true);
}

/// In one layer, however much seems to grow there: phones pay for each one.
void LockedLand::growMeadow(const Rectangle& cells)
{
    const Point start = IsometricUtils::isoToScreen({cells.x, cells.y}, _tileWidth, _tileHeight);
    const Ref<Texture>& picture = _meadow->texture();
    const auto corner = [&](Point cell) {
        const Point ground = IsometricUtils::isoToScreen(cell, _tileWidth, _tileHeight);
        return Corner{static_cast<float>(ground.x), static_cast<float>(ground.y),
            static_cast<float>((ground.x - start.x) / picture->width()),
            static_cast<float>((ground.y - start.y) / picture->height())};
    };
    const auto tint = [&](Point cell) {
        const bool isOnBorder =
            cell.x == cells.x || cell.x == cells.right() || cell.y == cells.y || cell.y == cells.bottom();
        return Tint{shadeAt(cell), isOnBorder ? 0.0 : 1.0};
    };
    const std::vector<double> rows = stepsAcross(cells.x, cells.right());
    const std::vector<double> columns = stepsAcross(cells.y, cells.bottom());
    for (std::size_t i = 1; i < rows.size(); ++i) {
        for (std::size_t j = 1; j < columns.size(); ++j) {
            const Point a{rows[i - 1], columns[j - 1]}, b{rows[i], columns[j - 1]}, c{rows[i - 1], columns[j]},
                d{rows[i], columns[j]};
            // A quad is two triangles, parted from its second to its third corner. Where the border has a corner, the
            // outer one fades wholly: the meadow is round there, and stays out of the river.
            if ((i == 1 && j + 1 == columns.size()) || (i + 1 == rows.size() && j == 1))
                _meadow->addQuad({corner(b), corner(d), corner(a), corner(c)}, {tint(b), tint(d), tint(a), tint(c)});
            else
                _meadow->addQuad({corner(a), corner(b), corner(c), corner(d)}, {tint(a), tint(b), tint(c), tint(d)});
        }
    }
}

/// Tufts where the meadow fades.
void LockedLand::growBorder(const Rectangle& cells)
{
    std::vector<Point> places;
    const auto growAlong = [&](Point start, Point step, double length) {
        for (double way = 0; way < length; way += tuftDistance)
            places.push_back(start + step * (way + chance(start.x + way, start.y, 1)));
    };
    const double inset = fadingBorder * 0.8;
    const Rectangle inner{cells.x + inset, cells.y + inset, cells.width - 2 * inset, cells.height - 2 * inset};
    growAlong({inner.x, inner.y}, {1, 0}, inner.width);
    growAlong({inner.x, inner.bottom()}, {1, 0}, inner.width);
    growAlong({inner.x, inner.y}, {0, 1}, inner.height);
    growAlong({inner.right(), inner.y}, {0, 1}, inner.height);
    std::ranges::sort(places, {}, [](Point place) { return place.y - place.x; }); // From behind to the front.
    for (const Point& place : places) {
        const double size = 0.5 + 0.3 * chance(place.x, place.y, 3);
        const double kind = chance(place.x, place.y, 4);
        const Piece& tuft = tufts[static_cast<std::size_t>(kind * tufts.size())];
        add(tuft, place, {chance(place.x, place.y, 5) < 0.5 ? -size : size, size});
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
            const double scale = isGate ? 1 : length / pieces / ropeLength;
            add(isGate ? lastPost : rope, from, {scale, scale});
        }
    };
    // A row leads up to the right, a column down to the right. Those behind come first.
    stretch({inner.x, inner.y}, {1, 0}, inner.width, ropeAlongRows);
    stretch({inner.right(), inner.y}, {0, 1}, inner.height, ropeAlongColumns);
    stretch({inner.x, inner.y}, {0, 1}, inner.height, ropeAlongColumns);
    stretch({inner.x, inner.bottom()}, {1, 0}, inner.width, ropeAlongRows);
    add(lastPost, {inner.right(), inner.bottom()}, {1, 1});
}

void LockedLand::add(const Piece& piece, Point cell, Point scale)
{
    const Point ground = IsometricUtils::isoToScreen(cell, _tileWidth, _tileHeight);
    const Rectangle pixels = _border->texture()->content(); // Without the picture's empty edges.
    const auto corner = [&](double x, double y) {
        return Corner{static_cast<float>(ground.x + (x - piece.foot.x) * scale.x),
            static_cast<float>(ground.y + (y - piece.foot.y) * scale.y),
            static_cast<float>((piece.place.x + x - pixels.x) / pixels.width),
            static_cast<float>((piece.place.y + y - pixels.y) / pixels.height)};
    };
    const auto [width, height] = std::pair(piece.place.width, piece.place.height);
    _border->addQuad({corner(0, 0), corner(width, 0), corner(0, height), corner(width, height)});
}

void LockedLand::fadeOutline()
{
    _landOutline->fadeOutAfter(outlineSeconds);
}

void LockedLand::giveWay()
{
    setTouchable(false);
    _landOutline->hide();
    const auto fade = make<Tween>(this, lawnSeconds, "easeInOut");
    fade->setDelay(secondsBeforeLawn);
    fade->fadeTo(0);
    fade->setOnComplete({this, [this] { removeFromParent(Then::dispose); }});
    addAnimatable(fade);
}

void LockedLand::onTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*this);
    if (!touch || touch->phase() == TouchPhase::hover || !stage())
        return;
    if (touch->phase() == TouchPhase::began) {
        _tapStart = touch->stagePosition();
        stage()->listen(buttonPressesCancelled, method<&LockedLand::forgetTap>(this));
        _landOutline->show();
    }
    if (_tapStart && (touch->isCancelled() || _tapStart->distanceTo(touch->stagePosition()) >= maxTapDistance))
        _tapStart.reset();
    if (touch->phase() == TouchPhase::ended) {
        fadeOutline();
        if (std::exchange(_tapStart, std::nullopt))
            dispatch(TAPPED);
    }
}

} // namespace zezuvuro
