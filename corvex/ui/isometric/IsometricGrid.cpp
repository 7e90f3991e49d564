#include "corvex/ui/isometric/IsometricGrid.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/ui/isometric/BoundedSection.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/IsometricUtils.h"
#include "stage/Mesh.h"

#include <algorithm>

namespace corvex {

namespace {

constexpr double secondsBetweenBatches = 0.033;

/// A tile that covers nothing must not stand on the edge either.
bool isInside(const Rectangle& cells, const Rectangle& bounds)
{
    if (!cells.isEmpty())
        return bounds.contains(cells);
    return cells.x > bounds.x && cells.y > bounds.y && cells.right() < bounds.right()
        && cells.bottom() < bounds.bottom();
}

/// Of two things that do not share a cell, the one that has no part in front of the other; only where one can hide the
/// other.
bool isBehind(const Rectangle& cells, const Rectangle& other)
{
    const bool isFartherUp = cells.x >= other.right() || cells.bottom() <= other.y;
    return isFartherUp && cells.x + cells.y < other.right() + other.bottom()
        && other.x + other.y < cells.right() + cells.bottom();
}

} // namespace

void IsometricGrid::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    SpriteBase::getRequiredProps(requiredProps);
    requiredProps.insert(requiredProps.end(), {"tileWidth", "tileHeight", "allowTileOverlap"});
}

void IsometricGrid::setupFromLayout(const Value& itemDescriptor)
{
    _tileWidth = LayoutUtil::getNumberValue(itemDescriptor, "tileWidth");
    _tileHeight = LayoutUtil::getNumberValue(itemDescriptor, "tileHeight");
    _allowTileOverlap = LayoutUtil::getBooleanValue(itemDescriptor, "allowTileOverlap");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void IsometricGrid::init()
{
    _tiles = make<IsometricGridInfo>();
    SpriteBase::init();
}

void IsometricGrid::onDispose()
{
    ++_buildNumber;
    _tiles = nullptr;
    _bounds.clear();
    _sections.clear();
    _intersectingTiles.clear();
    _staticDataDelegate = nullptr;
    SpriteBase::onDispose();
}

/// Children may come and go during the calls: each gets a tile that is there at that moment.
template <class Call> void IsometricGrid::forEachTile(Call&& call) const
{
    for (int i = 0; i < numChildren(); ++i)
        if (const Ref<IsometricTile> tile = as<IsometricTile>(getChildAt(i)))
            call(tile);
}

// Building

void IsometricGrid::setup(const Ref<IsometricGridInfo>& placements, const Ref<IIsometricDataRetriever>& dataDelegate,
    std::vector<Rectangle> bounds)
{
    ++_buildNumber;
    _tiles = placements;
    _staticDataDelegate = dataDelegate;
    _bounds = std::move(bounds);
    validateBounds();
    addTiles(0);
}

void IsometricGrid::addTiles(std::size_t startIndex)
{
    const int build = _buildNumber;
    const std::vector<Ref<IsometricTileInfo>>& placements = _tiles->tileList();
    const std::size_t end = std::min(startIndex + NUM_TILES_TO_ADD_PER_FRAME, placements.size());
    for (std::size_t i = startIndex; i < std::min(end, placements.size()); ++i) {
        const Ref<IsometricTileInfo> placement = placements[i];
        if (getTileWithInfo(placement))
            continue;
        const Ref<IsometricTile> tile = buildTile(placement);
        if (tile)
            addChild(tile);
        if (build != _buildNumber)
            return;
    }
    const double progress = placements.empty() ? 1 : static_cast<double>(end) / static_cast<double>(placements.size());
    if (end < placements.size())
        delayCall(secondsBetweenBatches, {this, [this, end, build] {
                                              if (build == _buildNumber)
                                                  addTiles(end);
                                          }});
    else
        onAddTilesComplete();
    globalEvents()->dispatch(ADD_TILES_PROGRESS, Value::record({{"progress", progress}}));
}

void IsometricGrid::onAddTilesComplete()
{
    depthSortTiles();
    buildBoundedSections();
    globalEvents()->dispatch(ADD_TILES_COMPLETE);
}

Ref<IsometricTile> IsometricGrid::buildTile(const Ref<IsometricTileInfo>& tileInfo)
{
    const Ref<IsometricTileData> data = _staticDataDelegate->getStaticDataForTile(tileInfo->staticDataKey());
    if (!data || data->layout().empty())
        return nullptr;
    Ref<IsometricTile> tile = as<IsometricTile>(LayoutManager::instance()->createLayout(data->layout()));
    if (tile)
        tile->setup(tileInfo, data, _tileWidth, _tileHeight);
    return tile;
}

Ref<IsometricTile> IsometricGrid::addTile(const Ref<IsometricTileInfo>& tileInfo)
{
    _tiles->tileList().push_back(tileInfo);
    Ref<IsometricTile> tile = buildTile(tileInfo);
    if (tile) {
        addChild(tile);
        tile->setShowDebug(showDebug());
    }
    depthSortTiles();
    buildBoundedSections();
    return tile;
}

void IsometricGrid::swapTiles(const Ref<IsometricTile>& existingTile, const Ref<IsometricTile>& newTile)
{
    removeChild(*existingTile, Then::dispose);
    addChild(newTile);
    depthSortTiles();
    buildBoundedSections();
}

void IsometricGrid::batchRemoveChildren()
{
    for (int i = 0; i < NUM_TILES_TO_REMOVE_PER_FRAME && numChildren() > 0; ++i)
        removeChildAt(0, Then::dispose);
    if (numChildren() > 0)
        delayCall(secondsBetweenBatches, method<&IsometricGrid::batchRemoveChildren>(this));
    else
        globalEvents()->dispatch(REMOVE_GRID_CHILDREN_COMPLETE);
}

// The order of depth

struct IsometricGrid::Standing {
    double y;
    Rectangle cells;
    int place; // Among the children.
    bool isPlaced = false;
};

void IsometricGrid::depthSortTiles()
{
    std::vector<Standing> tiles;
    std::vector<int> places(static_cast<std::size_t>(numChildren()), -1);
    tiles.reserve(places.size());
    double longest = 0; // How much farther a tile reaches in one direction than in the other, in cells.
    for (int i = 0; i < numChildren(); ++i) {
        const Ref<DisplayObject> child = getChildAt(i);
        if (const auto* tile = dynamic_cast<const IsometricTile*>(child.get())) {
            tiles.push_back({tile->y(), tile->isoBounds(), i});
            longest = std::max(longest, std::abs(tile->isoBounds().width - tile->isoBounds().height));
        } else {
            places[static_cast<std::size_t>(i)] = i;
        }
    }
    std::ranges::stable_sort(tiles, {}, &Standing::y);

    // Among square tiles the height on the screen decides. A long one may stand behind others that begin farther up,
    // but not by more than its excess length: those are put before it.
    const double reach = longest * _tileHeight / 2;
    auto next = places.begin();
    std::size_t first = 0; // All before it are placed.
    const auto put = [&](const auto& self, std::size_t index) -> void {
        Standing& tile = tiles[index];
        if (tile.isPlaced)
            return;
        tile.isPlaced = true;
        for (std::size_t i = first; i < tiles.size() && tiles[i].y < tile.y + reach; ++i)
            if (!tiles[i].isPlaced && isBehind(tiles[i].cells, tile.cells))
                self(self, i);
        next = std::find(next, places.end(), -1);
        *next = tile.place;
    };
    for (; first < tiles.size(); ++first)
        put(put, first);
    arrangeChildren(places);
}

// Bounds, and tiles in each other's way

void IsometricGrid::validateBounds() const
{
    if (_allowTileOverlap)
        return;
    for (std::size_t i = 0; i < _bounds.size(); ++i)
        for (std::size_t other = 0; other < i; ++other)
            if (_bounds[i].intersects(_bounds[other]))
                throw Error("Bounds rectangles cannot overlap each other!");
}

void IsometricGrid::buildBoundedSections()
{
    _sections.clear();
    for (const Rectangle& bounds : _bounds) {
        const auto section = make<BoundedSection>(bounds);
        _sections.push_back(section);
        forEachTile([&](const Ref<IsometricTile>& tile) { fileTile(tile, section); });
    }
}

void IsometricGrid::fileTile(const Ref<IsometricTile>& tile, const Ref<BoundedSection>& section)
{
    const Rectangle& cells = tile->isoBounds();
    if (isInside(cells, section->bounds())) {
        section->tiles.push_back(tile);
        tile->setBoundedSection(section);
    } else if (section->bounds().intersects(cells)) {
        section->edgeTiles.push_back(tile);
        if (section->bounds().contains(cells.center()))
            tile->setBoundedSection(section);
    }
}

void IsometricGrid::checkTilesForIntersection()
{
    _intersectingTiles.clear();
    if (!_allowTileOverlap)
        forEachTile([this](const Ref<IsometricTile>& tile) {
            if (tile->testIntersection())
                checkTileForIntersection(tile);
        });
    reportIntersections();
}

void IsometricGrid::checkTilesForIntersection(const std::vector<Ref<IsometricTile>>& testTiles)
{
    _intersectingTiles.clear();
    if (!_allowTileOverlap) {
        for (const Ref<IsometricTile>& tile : testTiles) {
            if (const Ref<BoundedSection> section = tile->boundedSection())
                if (!std::erase(section->edgeTiles, tile))
                    std::erase(section->tiles, tile);
            for (const Ref<BoundedSection>& section : _sections)
                fileTile(tile, section);
        }
        for (const Ref<IsometricTile>& tile : testTiles)
            checkTileForIntersection(tile);
    }
    reportIntersections();
}

void IsometricGrid::reportIntersections()
{
    forEachTile([this](const Ref<IsometricTile>& tile) {
        if (std::ranges::count(_intersectingTiles, tile))
            tile->onTileIntersecting();
        else
            tile->onTileNotIntersecting();
    });
}

bool IsometricGrid::checkTileForIntersection(const Ref<IsometricTile>& tile)
{
    const auto add = [this](const Ref<IsometricTile>& intersecting) {
        if (!std::ranges::count(_intersectingTiles, intersecting))
            _intersectingTiles.push_back(intersecting);
    };
    if (!isTileInBounds(*tile)) {
        add(tile);
        return true;
    }
    bool isIntersecting = false;
    for (const Ref<BoundedSection>& section : _sections) {
        if (!section->bounds().intersects(tile->isoBounds()))
            continue;
        for (const auto* list : {&section->tiles, &section->edgeTiles}) {
            for (const WeakRef<IsometricTile>& listed : *list) {
                const Ref<IsometricTile> other = listed.lock();
                if (!other || other == tile || !other->tileInfo() || other->parent() != this
                    || !other->isoBounds().intersects(tile->isoBounds()))
                    continue;
                isIntersecting = true;
                add(tile);
                add(other);
            }
        }
    }
    return isIntersecting;
}

bool IsometricGrid::isTileInBounds(const IsometricTile& tile) const
{
    if (_bounds.empty())
        return true;
    // Cell by cell: where tiles may overlap, so may the bounds.
    const Rectangle& cells = tile.isoBounds();
    for (int row = 0; row < cells.width; ++row)
        for (int column = 0; column < cells.height; ++column)
            if (std::ranges::none_of(_bounds, [&](const Rectangle& bounds) {
                    return bounds.contains(Rectangle{cells.x + row, cells.y + column, 1, 1});
                }))
                return false;
    return true;
}

// Finding tiles

Ref<IsometricTile> IsometricGrid::getTile(int row, int column, bool precise) const
{
    return getTileMatchingPredicate([&](IsometricTile& tile) {
        const Ref<IsometricTileInfo>& info = tile.tileInfo();
        if (!info)
            return false;
        if (precise)
            return info->row() == row && info->column() == column;
        return row >= info->row() && row < info->row() + tile.tileData()->rowWidth() && column >= info->column()
            && column < info->column() + tile.tileData()->columnWidth();
    });
}

Ref<IsometricTile> IsometricGrid::getTileWithInfo(const Ref<IsometricTileInfo>& tileInfo) const
{
    return getTileMatchingPredicate([&](IsometricTile& tile) { return tile.tileInfo() == tileInfo; });
}

Ref<IsometricTile> IsometricGrid::getTileMatchingPredicate(const std::function<bool(IsometricTile&)>& matches) const
{
    for (int i = 0; i < numChildren(); ++i)
        if (Ref<IsometricTile> tile = as<IsometricTile>(getChildAt(i)); tile && matches(*tile))
            return tile;
    return nullptr;
}

// Looking at the cells

void IsometricGrid::render(Painter& painter)
{
    if (!_showDebug)
        return Container::render(painter);
    if (!_debugCells) {
        _debugCells = make<Mesh>();
        _debugCells->setAlpha(0.5);
        _debugCells->setTouchable(false);
    }
    _debugCells->clear();
    for (const Rectangle& bounds : _bounds)
        IsometricUtils::fillCells(*_debugCells, bounds, _tileWidth, _tileHeight, 0xFFFF00);
    Container::addChildAt(_debugCells, 0);
    Container::render(painter);
    _debugCells->removeFromParent();
}

} // namespace corvex
