#include "zezuvuro/ui/screen/homeScreen/isometric/Walker.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/utils/IsometricUtils.h"
#include "stage/Image.h"

namespace zezuvuro {

namespace {

constexpr int frameCount = 12;
constexpr double cellsPerRound = 0.75; // Two steps.

} // namespace

Walker::Walker(const Value& walk, double tileWidth, double tileHeight)
    : _who(toText(walk["who"])), _speed(toNumber(walk["speed"]))
{
    setSnapToPixels(false);
    setTouchable(false);
    _tileWidth = tileWidth;
    _tileHeight = tileHeight;
    for (const Value& point : walk["points"].items())
        _path.push_back({toNumber(point[0]), toNumber(point[1])});
    for (std::size_t i = 0; i < _path.size(); ++i)
        _length += _path[i].distanceTo(_path[(i + 1) % _path.size()]);
    _isoBounds = {0, 0, 0.2, 0.2}; // Somebody at the side of a road is beside the van, not in it.
    goTo(0);
}

void Walker::onUpdateBeforeChildren(double millis)
{
    ZeIsometricTile::onUpdateBeforeChildren(millis);
    _distance = std::fmod(_distance + _speed * millis / 1000, _length);
    goTo(_distance);
}

void Walker::goTo(double distance)
{
    for (std::size_t i = 0; i < _path.size(); ++i) {
        const Point from = _path[i];
        const Point to = _path[(i + 1) % _path.size()];
        const double length = from.distanceTo(to);
        if (distance > length) {
            distance -= length;
            continue;
        }
        const Point feet = from + (to - from).normalized(distance);
        _isoBounds.x = feet.x - _isoBounds.width / 2;
        _isoBounds.y = feet.y - _isoBounds.height / 2;
        setPosition(IsometricUtils::isoToScreen(feet, _tileWidth, _tileHeight)); // The pictures stand on it.
        show(to - from);
        return;
    }
}

void Walker::show(Point direction)
{
    const bool isPerson = _who != "duck";
    std::string name = _who;
    if (isPerson) {
        const bool isAlongRows = std::abs(direction.x) > std::abs(direction.y);
        const char* way = isAlongRows ? (direction.x < 0 ? "SW" : "NE") : (direction.y > 0 ? "SE" : "NW");
        const int frame = static_cast<int>(_distance / cellsPerRound * frameCount) % frameCount;
        name = concat({_who, way, frame});
    }
    const Ref<Texture> texture = picture(name);
    if (!_picture) {
        _picture = make<Image>(texture);
        _picture->setPivotX(_picture->width() / 2);
        _picture->setPivotY(_picture->height() - 0.35 * _tileHeight / 2 - _tileHeight / 2); // The middle of its cell.
        addChild(_picture);
    }
    _picture->setTexture(texture);
    if (!isPerson)
        _picture->setScaleX(direction.x + direction.y > 0 ? -1 : 1);
}

Ref<Texture> Walker::picture(const std::string& name) const
{
    const Ref<AssetReference> reference = AssetManager::instance()->getAssetReference(name);
    const Ref<Texture> texture = reference->getTexture(name);
    reference->decrementReference(AssetReference::Unused::keep); // The home screen's layout holds it.
    return texture;
}

} // namespace zezuvuro
