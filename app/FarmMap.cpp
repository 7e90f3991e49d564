#include "app/FarmMap.h"

#include "app/FarmLife.h"
#include "app/Walker.h"
#include "base/Json.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/IsometricUtils.h"
#include "device/Device.h"
#include "stage/Tween.h"
#include "zezuvuro/data/static/LandSegmentData.h"
#include "zezuvuro/data/static/MapItemData.h"

#include <set>

using namespace corvex;

namespace {

/// What the definitions do not know covers one cell, and its layout has its name. So do decorations, whose own tile
/// comes with the game's map.
struct FarmKinds : IIsometricDataRetriever {
    explicit FarmKinds(const Value& kinds) : _kinds(kinds) {}
    Ref<IsometricTileData> getStaticDataForTile(std::string_view key) const override
    {
        const auto item = zezuvuro::MapItemData::getMapItemByKey(key);
        if (item && item->type != "decoration")
            return item;
        return make<IsometricTileData>(std::string(key),
            _kinds.has(key) ? _kinds[key] : Value::record({{"layout", key}, {"rowWidth", 1}, {"columnWidth", 1}}));
    }

private:
    Value _kinds;
};

Value readFarm()
{
    return parseJson(Runtime::current().device().resources->read("assets/map/farm.json"));
}

Ref<IsometricGridInfo> placementsOf(const Value& farm)
{
    auto placements = make<IsometricGridInfo>();
    const auto add = [&](std::string_view key, int row, int column) {
        auto info = make<IsometricTileInfo>();
        info->setup(key, row, column);
        placements->tileList().push_back(info);
    };
    for (const auto& segment : zezuvuro::allDefinitions<zezuvuro::LandSegmentData>())
        for (const auto& item : segment->mapItems)
            add(item.staticDataKey, item.row, item.column);
    for (const char* list : {"scenery", "decorations"})
        for (const Value& one : farm[list].items())
            add(toText(one[0]), toInt(one[1]), toInt(one[2]));
    // From behind, so that all is in order while it is built.
    std::ranges::stable_sort(placements->tileList(), {}, [](const auto& info) { return info->column() - info->row(); });
    return placements;
}

} // namespace

void FarmMap::open(Callback<void(const Ref<FarmMap>&)> onOpen)
{
    const Value farm = readFarm();
    const FarmKinds kinds(farm["kinds"]);
    std::set<std::string> layouts{"mapAssets", "farm"};
    const Ref<IsometricGridInfo> placements = placementsOf(farm);
    for (const Ref<IsometricTileInfo>& info : placements->tileList())
        layouts.insert(kinds.getStaticDataForTile(info->staticDataKey())->layout());
    LayoutManager::instance()->preload({layouts.begin(), layouts.end()}, {.onLoaded = unowned([onOpen] {
        auto map = make<FarmMap>();
        ScreenManager::instance()->pushScreen(ScreenManager::SCREEN_LAYER_GAME, map);
        onOpen(map);
    })});
}

void FarmMap::onConstruct()
{
    const Value farm = readFarm();
    _map = as<SpriteBase>(LayoutManager::instance()->createLayout("farm"));
    _grid = _map->requireLayoutItem<IsometricGrid>("grid");
    addChild(_map);
    const Value& picture = farm["picture"];
    _land = {toNumber(picture["x"]), toNumber(picture["y"]), toNumber(picture["width"]), toNumber(picture["height"])};
    scrollTo(LayoutUtil::getPointValue(farm, "start") * -1);
    globalEvents()->listen(IsometricGrid::ADD_TILES_COMPLETE, method<&FarmMap::onMapComplete>(this));
    _grid->setup(placementsOf(farm), make<FarmKinds>(farm["kinds"]));
    for (const Value& walk : farm["walks"].items())
        _grid->addChild(make<Walker>(walk, _grid->tileWidth(), _grid->tileHeight()));
    listen(TouchEvent::touched, method<&FarmMap::onMapTouch>(this));
}

void FarmMap::onMapComplete()
{
    _map->addChild(make<FarmLife>(*_grid, _land));
}

void FarmMap::onUpdateAfterChildren(double millis)
{
    ScreenBase::onUpdateAfterChildren(millis);
    _grid->depthSortTiles(); // Somebody always walks.

    constexpr double glideMillis = 325; // After this time a third of the speed is left.
    if (!_isHeld && _speed.length() > 0.01) {
        scrollTo(_position + _speed * millis);
        _speed = _speed * std::exp(-millis / glideMillis);
    }
}

void FarmMap::scrollTo(Point position)
{
    const Rectangle& view = ScreenManager::instance()->bounds();
    const Point kept{std::clamp(position.x, view.width - _land.right(), -_land.x),
        std::clamp(position.y, view.height - _land.bottom(), -_land.y)};
    if (kept.x != position.x)
        _speed.x = 0;
    if (kept.y != position.y)
        _speed.y = 0;
    _position = kept;
    _map->setPosition(kept);
}

void FarmMap::onMapTouch(Event& event)
{
    constexpr double tapDistance = 12;

    const auto& touches = static_cast<TouchEvent&>(event);
    const Ref<Touch> touch = touches.touch(*this);
    if (!touch || touch->phase() == TouchPhase::hover)
        return;
    const Point moved = touch->stagePosition() - _touchStart;
    if (touch->phase() == TouchPhase::began) {
        _touchStart = _lastTouch = touch->stagePosition();
        _lastMillis = touches.millis();
        _mapStart = _position;
        _speed = {};
        _isHeld = true;
        _isDragged = false;
    } else if (touch->phase() == TouchPhase::moved && (_isDragged || moved.length() > tapDistance)) {
        _isDragged = true;
        const double millis = std::max(touches.millis() - _lastMillis, 1.0);
        _speed = _speed * 0.4 + (touch->stagePosition() - _lastTouch) * (0.6 / millis);
        _lastTouch = touch->stagePosition();
        _lastMillis = touches.millis();
        scrollTo(_mapStart + moved);
    } else if (touch->phase() == TouchPhase::ended) {
        _isHeld = false;
        _speed = _speed * std::exp(-(touches.millis() - _lastMillis) / 100); // The finger may have rested at the end.
        if (!_isDragged && !touch->isCancelled())
            tap(*touch);
    }
}

void FarmMap::tap(const Touch& touch)
{
    for (Ref<DisplayObject> object = touch.target(); object; object = object->parent()) {
        const auto tile = as<IsometricTile>(object);
        const Ref<DisplayObject> picture = tile ? tile->getLayoutItem("picture") : nullptr;
        if (!picture)
            continue;
        const double y = picture->y();
        picture->setY(y - 12);
        auto drop = make<Tween>(picture, 0.45, "easeOutBounce");
        drop->moveTo(picture->x(), y);
        addAnimatable(drop);
        _onTileTapped(*tile, touch.stagePosition());
        return;
    }
}
