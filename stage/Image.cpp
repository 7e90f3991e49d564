/*
 * Draws a texture in one of several ways: in slices, in tiles, cut to its outline, as a plain
 * rectangle, or with moved coordinates or tinted corners. render() takes the first that applies.
 * For slices and tiles, slice() and tile() work out one direction at a time, and combine() crosses
 * the two lists into quads. What goes beyond the plain picture sits in a mapping that is made on
 * first use; without one, and without corner tints, the outline also decides where the image is
 * touched.
 */
#include "stage/Image.h"

#include "stage/Outline.h"

#include "base/Error.h"

#include <cmath>

namespace stage {

namespace {

/// One direction of a stretched or repeated picture: where in the image which part of the texture begins and ends.
struct Span {
    double from, to; // In the image's own space.
    double u0, u1;   // In the texture's own pixels, 0 to 1.
};

/// Splits the texture's `size` at the grid. Only the middle grows beyond the texture's size; when there is no room for
/// the ends, they shrink together. `content` is where the pixels lie in the texture's frame.
std::vector<Span> slice(
    double contentFrom, double contentTo, double gridFrom, double gridTo, double size, double room, double scale)
{
    // The ends are what lies outside the grid. With a size of 30, a grid from 10 to 20 and a room
    // of 100 they take 20, and the middle gets 80. In a room of 10 they are squeezed by half and
    // the middle gets nothing.
    const double ends = gridFrom + size - gridTo;
    const double squeeze = ends > room ? room / ends : 1;
    const double middle = std::max(0.0, room - ends);
    // Lengths are laid out as the parent sees them, then divided by the scale that the object's
    // matrix applies again. With a scale of 2 the cut at 10 lands at 5 and shows at 10.
    const auto place = [&](double inTexture) {
        if (inTexture <= gridFrom)
            return inTexture * squeeze / scale;
        // Measured back from the far end. Both ends are handled before the division below, so a
        // grid without width does not divide by zero.
        if (inTexture >= gridTo)
            return (room - (size - inTexture) * squeeze) / scale;
        return (gridFrom * squeeze + (inTexture - gridFrom) / (gridTo - gridFrom) * middle) / scale;
    };
    std::vector<Span> spans;
    const double cuts[] = {contentFrom, std::clamp(gridFrom, contentFrom, contentTo),
        std::clamp(gridTo, contentFrom, contentTo), contentTo};
    // Parts that have no length, in the texture or in the image, are left out.
    for (int i = 0; i < 3; ++i)
        if (cuts[i + 1] > cuts[i] && place(cuts[i + 1]) > place(cuts[i]))
            spans.push_back({place(cuts[i]), place(cuts[i + 1]), (cuts[i] - contentFrom) / (contentTo - contentFrom),
                (cuts[i + 1] - contentFrom) / (contentTo - contentFrom)});
    return spans;
}

/// Repeats the texture from `start` in tiles of this length until `room` is full.
std::vector<Span> tile(
    double contentFrom, double contentTo, double size, double start, double length, double room, double scale)
{
    std::vector<Span> spans;
    const double stretch = length / size;
    // The first tile has to begin at or before 0. A start of 10 with a length of 32 gives -22:
    // that tile shows from 0 to 10 with u from 0.6875 to 1, and the next begins at 10.
    double at = std::fmod(start, length);
    if (at > 0)
        at -= length;
    for (; at < room; at += length) {
        const double from = at + contentFrom * stretch;
        const double to = at + contentTo * stretch;
        // Where a tile is cut, u moves along with the edge and stays between 0 and 1. So the tiles
        // do not rely on a texture that can repeat.
        const double shownFrom = std::max(from, 0.0);
        const double shownTo = std::min(to, room);
        if (shownTo > shownFrom)
            spans.push_back(
                {shownFrom / scale, shownTo / scale, (shownFrom - from) / (to - from), (shownTo - from) / (to - from)});
    }
    return spans;
}

std::vector<Corner> combine(const std::vector<Span>& columns, const std::vector<Span>& rows)
{
    std::vector<Corner> corners;
    corners.reserve(columns.size() * rows.size() * 4);
    for (const Span& row : rows)
        for (const Span& column : columns)
            for (int corner = 0; corner < 4; ++corner) {
                const bool isRight = corner % 2;
                const bool isLower = corner / 2;
                corners.push_back({static_cast<float>(isRight ? column.to : column.from),
                    static_cast<float>(isLower ? row.to : row.from),
                    static_cast<float>(isRight ? column.u1 : column.u0),
                    static_cast<float>(isLower ? row.u1 : row.u0)});
            }
    return corners;
}

std::size_t placeOf(int corner)
{
    if (corner < 0 || corner > 3)
        throw ArgumentError("An image has no corner ", corner, ".");
    return static_cast<std::size_t>(corner);
}

} // namespace

Image::Image(const Ref<Texture>& texture) : Quad(texture) {}

void Image::setTexture(const Ref<Texture>& texture)
{
    // Drawing and hit tests use the texture unchecked, so null is refused before anything changes.
    if (!texture)
        throw ArgumentError("An image needs a texture.");
    _texture = texture;
    setRequiresRedraw();
}

// Once made, a mapping stays, even when its grids are taken away again: outline() then keeps
// returning null and render() draws four corners.
Image::Mapping& Image::changeMapping()
{
    if (!_mapping)
        _mapping = std::make_unique<Mapping>();
    setRequiresRedraw();
    return *_mapping;
}

Point Image::textureCoords(int corner) const
{
    return (_mapping ? *_mapping : Mapping()).coords[placeOf(corner)];
}

void Image::setTextureCoords(int corner, Point coords)
{
    changeMapping().coords[placeOf(corner)] = coords;
}

void Image::setScaleGrid(std::optional<Rectangle> grid)
{
    // Goes before a tile grid when both are set. While either is, render() does not use the
    // texture coordinates.
    changeMapping().scaleGrid = grid;
}

void Image::setTileGrid(std::optional<Rectangle> grid)
{
    changeMapping().tileGrid = grid;
}

const Outline* Image::outline() const
{
    // The strips fit only a picture that is not moved within its corners, and they are drawn in a
    // single tint.
    return _mapping || _cornerTints ? nullptr : _texture->outline();
}

Ref<DisplayObject> Image::hitTest(Point local)
{
    if (const Outline* shape = outline()) {
        const Rectangle place = _texture->contentIn(_width, _height);
        // A miss lets the touch through the empty parts of the picture.
        if (!shape->contains({(local.x - place.x) / place.width, (local.y - place.y) / place.height}))
            return nullptr;
    }
    return Quad::hitTest(local);
}

void Image::render(Painter& painter)
{
    if (_mapping && _mapping->scaleGrid)
        return drawQuads(painter, sliced(*_mapping->scaleGrid));
    if (_mapping && _mapping->tileGrid)
        return drawQuads(painter, tiled(*_mapping->tileGrid));

    // The tints below have an alpha of 1, as the object's own is already in the painter's state.
    const Rectangle place = _texture->contentIn(_width, _height);
    if (const Outline* shape = outline())
        return painter.drawOutlined(*_texture, *shape, place, {_color, 1}, _smoothing);
    if (!_mapping && !_cornerTints)
        return painter.drawRectangle(_texture.get(), place, {_color, 1}, _smoothing);

    const auto coords = _mapping ? _mapping->coords : Mapping().coords;
    const auto corner = [&](double x, double y, Point coord) {
        return Corner{
            static_cast<float>(x), static_cast<float>(y), static_cast<float>(coord.x), static_cast<float>(coord.y)};
    };
    const Corner corners[] = {corner(place.x, place.y, coords[0]), corner(place.right(), place.y, coords[1]),
        corner(place.x, place.bottom(), coords[2]), corner(place.right(), place.bottom(), coords[3])};
    drawQuads(painter, corners);
}

std::vector<Corner> Image::sliced(const Rectangle& grid) const
{
    // A negative scale mirrors, which the matrix takes care of; the lengths need only its size.
    const double scaleX = std::abs(this->scaleX());
    const double scaleY = std::abs(this->scaleY());
    const Rectangle content = _texture->content();
    return combine(slice(content.x, content.right(), grid.x, grid.right(), _texture->width(), _width * scaleX, scaleX),
        slice(content.y, content.bottom(), grid.y, grid.bottom(), _texture->height(), _height * scaleY, scaleY));
}

std::vector<Corner> Image::tiled(const Rectangle& grid) const
{
    const double scaleX = std::abs(this->scaleX());
    const double scaleY = std::abs(this->scaleY());
    const Rectangle content = _texture->content();
    const double width = grid.width > 0 ? grid.width : _texture->width();
    const double height = grid.height > 0 ? grid.height : _texture->height();
    return combine(tile(content.x, content.right(), _texture->width(), grid.x, width, _width * scaleX, scaleX),
        tile(content.y, content.bottom(), _texture->height(), grid.y, height, _height * scaleY, scaleY));
}

} // namespace stage
