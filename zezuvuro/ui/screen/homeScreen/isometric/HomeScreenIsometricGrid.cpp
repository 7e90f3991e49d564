#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Stage.h"
#include "zezuvuro/data/serialization/isometric/CharacterTileInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/MapPlaces.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/obstacle/ObstacleTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/producer/crowdedSigns.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/StaticTile.h"
#include "zezuvuro/ui/screen/homeScreen/PopulationSign.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"

namespace zezuvuro {

namespace {

/// People walk about a cell a second.
constexpr double millisBetweenSorts = 125;

/// How far a tile may draw beyond its footprint: roof and bubbles above it, its shadow beside it.
constexpr double reachUp = 420;
constexpr double reachAround = 160;

/// Whether what stands on these cells would be hard to see, and to tap, behind the building's roof.
bool hides(const Rectangle& building, const Rectangle& cells)
{
    constexpr int cellsBehindRoof = 3;
    for (int i = 1; i <= cellsBehindRoof; ++i)
        if (building.intersects({cells.x - i, cells.y + i, cells.width, cells.height}))
            return true;
    return false;
}

} // namespace

void HomeScreenIsometricGrid::setupFromLayout(const Value& itemDescriptor)
{
    _depthSortOverrides = LayoutUtil::getArrayValue(itemDescriptor, "depthSortOverrides", Value::list());
    IsometricGrid::setupFromLayout(itemDescriptor);
}

void HomeScreenIsometricGrid::init()
{
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&HomeScreenIsometricGrid::onPlayerInfoUpdated>(this));
    IsometricGrid::init();
}

void HomeScreenIsometricGrid::setLayers(const Ref<SpriteBase>& groundLayer, const Ref<SpriteBase>& effectLayer)
{
    _groundLayer = groundLayer;
    _effectLayer = effectLayer;
}

Ref<SpeechBubble> HomeScreenIsometricGrid::speechBubble()
{
    if (!_homeScreenSpeechBubble) {
        _homeScreenSpeechBubble = own(as<SpeechBubble>(LayoutManager::instance()->createLayout("speechBubbleTile")));
        _homeScreenSpeechBubble->setTouchable(false);
    }
    _effectLayer->parent()->addChild(_homeScreenSpeechBubble); // It still answers while the effects are hidden.
    return _homeScreenSpeechBubble;
}

void HomeScreenIsometricGrid::hideSpeechBubble()
{
    if (_homeScreenSpeechBubble && !_homeScreenSpeechBubble->isDisposed())
        _homeScreenSpeechBubble->hide({this, [this] { _homeScreenSpeechBubble->setVisible(false); }});
}

// Tiles come and go

Ref<DisplayObject> HomeScreenIsometricGrid::addChildAt(const Ref<DisplayObject>& child, int index)
{
    const auto entering = child->parent() == this ? nullptr : as<ZeIsometricTile>(child);
    const Ref<DisplayObject> added = IsometricGrid::addChildAt(child, index);
    if (entering) {
        _tilesOnMap.push_back(entering);
        entering->onEnteredMap(this);
    }
    return added;
}

Ref<DisplayObject> HomeScreenIsometricGrid::removeChildAt(int index, Then then)
{
    const Ref<DisplayObject> child = getChildAt(index);
    if (const auto tile = as<ZeIsometricTile>(child)) {
        std::erase(_tilesOnMap, tile);
        tile->onLeftMap();
        tile->setHasVisibleArea(true);
    }
    return IsometricGrid::removeChildAt(getChildIndex(*child), then); // The end of a drag sorts the children.
}

bool HomeScreenIsometricGrid::isCached(const IsometricTile& tile) const
{
    return std::ranges::any_of(_variableTiles, [&](const LandTile& land) { return land.tile == &tile; });
}

void HomeScreenIsometricGrid::onPlayerInfoUpdated(Event& event)
{
    if (const auto change = event.data().as<PlayerInfoUpdateEventData>(); change && change->landTileRemoved)
        removeTile(change->landTileRemoved);
}

void HomeScreenIsometricGrid::removeTile(const Ref<IsometricTileInfo>& tileInfo)
{
    const Ref<IsometricTileInfo> record = tileInfo; // It may be the tile's own member.
    std::erase(_waitingOwnedTiles, record);
    std::erase(_tiles->tileList(), record);
    if (const Ref<IsometricTile> tile = getTileWithInfo(record))
        removeChild(*tile, isCached(*tile) ? Then::keep : Then::dispose);
}

void HomeScreenIsometricGrid::refreshTiles()
{
    for (const Ref<ZeIsometricTile>& tile : tiles())
        if (tile->tileInfo())
            tile->updatePosition();
    depthSortTiles();
}

// Finding tiles

HomeScreenIsometricGrid::Tiles HomeScreenIsometricGrid::tiles() const
{
    Tiles found;
    for (int i = 0; i < numChildren(); ++i)
        if (Ref<ZeIsometricTile> tile = as<ZeIsometricTile>(getChildAt(i)))
            found.push_back(std::move(tile));
    return found;
}

Ref<ZeIsometricTile> HomeScreenIsometricGrid::getTileByKey(std::string_view key) const
{
    const auto found = std::ranges::find_if(
        _tilesOnMap, [&](const Ref<ZeIsometricTile>& tile) { return tile->key() == key && !as<StaticTile>(tile); });
    return found == _tilesOnMap.end() ? nullptr : *found;
}

Ref<IsometricTileInfo> HomeScreenIsometricGrid::getTileInfoByKey(std::string_view key) const
{
    const Ref<ZeIsometricTile> tile = getTileByKey(key);
    return tile ? tile->tileInfo() : nullptr;
}

Ref<SlackerTileInfo> HomeScreenIsometricGrid::getSlackerTileInfoById(int workerId) const
{
    for (const Ref<ZeIsometricTile>& tile : _tilesOnMap)
        if (const auto record = as<SlackerTileInfo>(tile->tileInfo()); record && record->workerId() == workerId)
            return record;
    return nullptr;
}

bool HomeScreenIsometricGrid::checkTileOnGrid(int row, int column, int rowWidth, int columnWidth) const
{
    const Rectangle cells{double(row), double(column), double(rowWidth), double(columnWidth)};
    return std::ranges::any_of(_tilesOnMap,
        [&](const Ref<ZeIsometricTile>& tile) { return tile->tileInfo() && tile->isoBounds().intersects(cells); });
}

// Places

bool HomeScreenIsometricGrid::isTileInBounds(const IsometricTile& tile) const
{
    return IsometricGrid::isTileInBounds(tile) && !touchesRoadOrWater(tile.isoBounds());
}

bool HomeScreenIsometricGrid::checkPlaces(const Tiles& moved)
{
    buildBoundedSections();
    checkTilesForIntersection({moved.begin(), moved.end()});
    return std::exchange(_intersectingTiles, {}).empty();
}

/// The nearest place in sight, or else any.
void HomeScreenIsometricGrid::moveToFreePlace(const Ref<ZeIsometricTile>& tile, Point nearCell)
{
    const auto moveTo = [&](Point cell) {
        tile->tileInfo()->setRow(toInt32(cell.x));
        tile->tileInfo()->setColumn(toInt32(cell.y));
        tile->updatePosition();
    };
    std::vector<Rectangle> buildings;
    for (const Ref<ZeIsometricTile>& other : _tilesOnMap)
        if (other != tile && as<BuildingTile>(other))
            buildings.push_back(other->isoBounds());
    buildBoundedSections();
    const Rectangle wanted{nearCell.x, nearCell.y, tile->isoBounds().width, tile->isoBounds().height};
    const auto fits = [&](Point cell) {
        moveTo(cell);
        return !checkTileForIntersection(tile);
    };
    const Point inSight = findFreePlace(wanted, _bounds, [&](Point cell) {
        const Rectangle cells{cell.x, cell.y, wanted.width, wanted.height};
        return std::ranges::none_of(buildings, [&](const Rectangle& each) { return hides(each, cells); }) && fits(cell);
    });
    if (!fits(inSight))
        moveTo(findFreePlace(wanted, _bounds, fits));
    _intersectingTiles.clear();
}

// Drawing

void HomeScreenIsometricGrid::depthSortTiles()
{
    _millisSinceSort = 0;
    IsometricGrid::depthSortTiles();
    if (std::ranges::none_of(_tilesOnMap, [](const Ref<ZeIsometricTile>& tile) { return tile->isMoving(); }))
        return applyDepthSortOverrides();
    const auto layerOf = [](DisplayObject& child) {
        const auto* tile = dynamic_cast<ZeIsometricTile*>(&child);
        return !tile || !tile->isMoving() ? 0 : tile->highlight() ? 2 : 1;
    };
    sortChildren([&](DisplayObject& a, DisplayObject& b) { return layerOf(a) - layerOf(b); });
}

void HomeScreenIsometricGrid::applyDepthSortOverrides()
{
    const auto firstOfClass = [this](const Value& name) {
        return getTileMatchingPredicate([wanted = toText(name)](IsometricTile& tile) {
            const ClassInfo* info = ObjectConstructor::instance()->findOf(tile);
            return info && info->name() == wanted;
        });
    };
    for (const Value& pair : _depthSortOverrides.items())
        if (const auto over = firstOfClass(pair["over"]), under = firstOfClass(pair["under"]); over && under)
            addChildAt(over, getChildIndex(*under));
}

void HomeScreenIsometricGrid::toggleIntrusiveTileVisibility(bool isVisible)
{
    for (const Ref<ZeIsometricTile>& tile : _tilesOnMap)
        if (as<ObstacleTile>(tile) || as<PopulationSign>(tile))
            tile->setVisible(isVisible);
}

Ref<Hold> HomeScreenIsometricGrid::showOnly(const Ref<ZeIsometricTile>& tile)
{
    _onlyShown = tile;
    return make<Hold>(WeakCallback<>{this, [this] { _onlyShown = nullptr; }});
}

void HomeScreenIsometricGrid::onUpdateAfterChildren(double millis)
{
    IsometricGrid::onUpdateAfterChildren(millis);
    if ((_millisSinceSort += millis) >= millisBetweenSorts) {
        depthSortTiles(); // Somebody always walks.
        thinOutSigns(_tilesOnMap);
    }
}

void HomeScreenIsometricGrid::render(Painter& painter)
{
    const Ref<Stage> top = _cullsTiles ? stage() : nullptr;
    Rectangle seen;
    if (top)
        seen = top->getTransformationMatrix(this).transform(
            Rectangle{0, 0, double(top->stageWidth()), double(top->stageHeight())});
    const Ref<ZeIsometricTile> only = _onlyShown.lock();
    for (const Ref<ZeIsometricTile>& onMap : _tilesOnMap) {
        ZeIsometricTile& tile = *onMap;
        const double cells = tile.isoBounds().width + tile.isoBounds().height;
        const Rectangle reach{tile.x() - reachAround, tile.y() - reachUp, cells * _tileWidth / 2 + 2 * reachAround,
            reachUp + reachAround};
        const bool isInView = !top || tile.drawsFarAway() || seen.intersects(reach);
        tile.setHasVisibleArea(only ? onMap == only : isInView);
        tile.placeRaisedItem();
    }
    IsometricGrid::render(painter);
}

} // namespace zezuvuro
