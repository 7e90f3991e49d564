#include "stage/Image.h"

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
    const double ends = gridFrom + size - gridTo;
    const double squeeze = ends > room ? room / ends : 1;
    const double middle = std::max(0.0, room - ends);
    const auto place = [&](double inTexture) {
        if (inTexture <= gridFrom)
            return inTexture * squeeze / scale;
        if (inTexture >= gridTo)
            return (room - (size - inTexture) * squeeze) / scale;
        return (gridFrom * squeeze + (inTexture - gridFrom) / (gridTo - gridFrom) * middle) / scale;
    };
    std::vector<Span> spans;
    const double cuts[] = {contentFrom, std::clamp(gridFrom, contentFrom, contentTo),
        std::clamp(gridTo, contentFrom, contentTo), contentTo};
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
    double at = std::fmod(start, length);
    if (at > 0)
        at -= length;
    for (; at < room; at += length) {
        const double from = at + contentFrom * stretch;
        const double to = at + contentTo * stretch;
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

Image::Image(const Ref<Texture>& texture) : Quad(texture->width(), texture->height()), _texture(texture)
{
    updateCorners();
}

void Image::setTexture(const Ref<Texture>& texture)
{
    if (!texture)
        throw ArgumentError("An image needs a texture.");
    _texture = texture;
    updateCorners();
    setRequiresRedraw();
}

void Image::readjustSize()
{
    setUnscaledSize(_texture->width(), _texture->height());
}

void Image::setUnscaledSize(double width, double height)
{
    Quad::setUnscaledSize(width, height);
    updateCorners();
}

void Image::updateCorners()
{
    const double scaleX = unscaledWidth() / _texture->width();
    const double scaleY = unscaledHeight() / _texture->height();
    const Rectangle content = _texture->content();
    const float left = static_cast<float>(content.x * scaleX), right = static_cast<float>(content.right() * scaleX);
    const float top = static_cast<float>(content.y * scaleY), bottom = static_cast<float>(content.bottom() * scaleY);
    _corners[0].x = _corners[2].x = left;
    _corners[1].x = _corners[3].x = right;
    _corners[0].y = _corners[1].y = top;
    _corners[2].y = _corners[3].y = bottom;
}

Point Image::textureCoords(int corner) const
{
    const Corner& at = _corners[placeOf(corner)];
    return {at.u, at.v};
}

void Image::setTextureCoords(int corner, Point coords)
{
    Corner& at = _corners[placeOf(corner)];
    at.u = static_cast<float>(coords.x);
    at.v = static_cast<float>(coords.y);
    setRequiresRedraw();
}

void Image::setScaleGrid(std::optional<Rectangle> grid)
{
    _scaleGrid = grid;
    setRequiresRedraw();
}

void Image::setTileGrid(std::optional<Rectangle> grid)
{
    _tileGrid = grid;
    setRequiresRedraw();
}

void Image::render(Painter& painter)
{
    if (_scaleGrid)
        drawQuads(painter, _texture.get(), sliced(), _smoothing);
    else if (_tileGrid)
        drawQuads(painter, _texture.get(), tiled(), _smoothing);
    else
        drawQuads(painter, _texture.get(), _corners, _smoothing);
}

std::vector<Corner> Image::sliced() const
{
    const double scaleX = std::abs(this->scaleX());
    const double scaleY = std::abs(this->scaleY());
    const Rectangle content = _texture->content();
    const Rectangle& grid = *_scaleGrid;
    return combine(
        slice(content.x, content.right(), grid.x, grid.right(), _texture->width(), unscaledWidth() * scaleX, scaleX),
        slice(
            content.y, content.bottom(), grid.y, grid.bottom(), _texture->height(), unscaledHeight() * scaleY, scaleY));
}

std::vector<Corner> Image::tiled() const
{
    const double scaleX = std::abs(this->scaleX());
    const double scaleY = std::abs(this->scaleY());
    const Rectangle content = _texture->content();
    const double width = _tileGrid->width > 0 ? _tileGrid->width : _texture->width();
    const double height = _tileGrid->height > 0 ? _tileGrid->height : _texture->height();
    return combine(
        tile(content.x, content.right(), _texture->width(), _tileGrid->x, width, unscaledWidth() * scaleX, scaleX),
        tile(content.y, content.bottom(), _texture->height(), _tileGrid->y, height, unscaledHeight() * scaleY, scaleY));
}

} // namespace stage
