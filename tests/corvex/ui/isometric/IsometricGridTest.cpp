#include "corvex/ui/isometric/IsometricGrid.h"
#include "base/Json.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/ui/isometric/BoundedSection.h"
#include "corvex/utils/IsometricUtils.h"
#include "stage/Touch.h"
#include "tests/support/UiTest.h"

#include <gmock/gmock.h>
#include <random>

using namespace corvex;
using testing::ElementsAre;

namespace {

struct Tile : IsometricTile {
    void onTileTouch(Event&) override { ++touches; }
    int touches = 0;
};

struct Grid : IsometricGrid {
    using IsometricGrid::buildBoundedSections;
    using IsometricGrid::checkTilesForIntersection;
    using IsometricGrid::depthSortTiles;
    using IsometricGrid::isTileInBounds;
    const auto& sections() const { return _sections; }
};

/// "2x3" covers 2 rows and 3 columns; its layout is "tile". "nothing" is no kind of thing.
struct Kinds : IIsometricDataRetriever {
    Ref<IsometricTileData> getStaticDataForTile(std::string_view key) const override
    {
        if (key == "nothing")
            return nullptr;
        return make<IsometricTileData>(std::string(key),
            Value::record({{"layout", "tile"}, {"rowWidth", key[0] - '0'}, {"columnWidth", key[2] - '0'},
                {"testIntersection", true}}));
    }
};

struct IsometricGridTest : UiTest {
    IsometricGridTest()
    {
        auto classes = ObjectConstructor::instance();
        classes->add<Tile, IsometricTile>("test::Tile");
        classes->add<Grid, IsometricGrid>("test::Grid");
        addLayouts(R"({"tile": {"layout": {"classType": "test.Tile", "id": "tile"}}})");
        makeGrid("false");
        globalEvents()->listen(IsometricGrid::ADD_TILES_PROGRESS,
            {log, [this](Event& event) { log->lines.push_back(toJson(event.data()["progress"])); }});
        globalEvents()->listen(IsometricGrid::ADD_TILES_COMPLETE, {log, [this] { log->lines.push_back("complete"); }});
        globalEvents()->listen(
            IsometricGrid::REMOVE_GRID_CHILDREN_COMPLETE, {log, [this] { log->lines.push_back("empty"); }});
    }

    void makeGrid(std::string_view allowTileOverlap)
    {
        grid = as<Grid>(build(concat({R"({"classType": "test.Grid", "id": "grid", "tileWidth": 100, "tileHeight": 50,
            "allowTileOverlap": )",
            allowTileOverlap, "}"})));
        screen = make<ScreenBase>();
        screen->addChild(grid);
        screens->pushScreen(ScreenManager::SCREEN_LAYER_GAME, screen);
        grid->setup(map, kinds);
    }

    Ref<IsometricTileInfo> place(std::string_view kind, int row, int column)
    {
        auto info = make<IsometricTileInfo>();
        info->setup(kind, row, column);
        map->tileList().push_back(info);
        return info;
    }
    Ref<Tile> add(std::string_view kind, int row, int column)
    {
        auto info = make<IsometricTileInfo>();
        info->setup(kind, row, column);
        return as<Tile>(grid->addTile(info));
    }
    /// "2x3 at 4 5", from behind.
    std::vector<std::string> tiles() const
    {
        std::vector<std::string> all;
        for (int i = 0; i < grid->numChildren(); ++i) {
            const auto info = as<IsometricTile>(grid->getChildAt(i))->tileInfo();
            all.push_back(concat({info->staticDataKey(), " at ", info->row(), " ", info->column()}));
        }
        return all;
    }

    struct Log : Object {
        std::vector<std::string> lines;
    };
    Ref<Log> log = make<Log>();
    Ref<IsometricGridInfo> map = make<IsometricGridInfo>();
    Ref<Kinds> kinds = make<Kinds>();
    Ref<Grid> grid;
    Ref<ScreenBase> screen;
};

} // namespace

TEST(IsometricUtils, findsTheNearestPointOfTheGrid)
{
    const auto at = [](double x, double y) { return IsometricUtils::screenToIso({x, y}, 100, 50); };
    for (int row = -3; row < 4; ++row)
        for (int column = -3; column < 4; ++column) {
            const Point cell{double(row), double(column)};
            const Point place = IsometricUtils::isoToScreen(cell, 100, 50);
            EXPECT_EQ(at(place.x, place.y), cell);
        }
    EXPECT_EQ(at(260, 20), (Point{2, 3}));
    EXPECT_EQ(at(50, 0), (Point{1, 1})) << "Halves go up.";
    EXPECT_EQ(at(-50, 0), (Point{0, 0}));
}

TEST_F(IsometricGridTest, buildsAFewTilesAtATime)
{
    for (int i = 0; i < 12; ++i)
        place("1x1", 0, 11 - i);
    grid->setup(map, kinds);
    EXPECT_EQ(grid->numChildren(), 5);
    tickFor(1);
    EXPECT_THAT(log->lines, ElementsAre(toJson(5.0 / 12), toJson(10.0 / 12), "complete", "1"));
    EXPECT_EQ(tiles().front(), "1x1 at 0 0");

    log->lines.clear();
    map->tileList().clear();
    grid->setup(map, kinds);
    EXPECT_THAT(log->lines, ElementsAre("complete", "1"));
}

TEST_F(IsometricGridTest, buildsEachPlacementOnce)
{
    for (int i = 0; i < 12; ++i)
        place(i == 3 ? "nothing" : "1x1", i, i);
    grid->setup(map, kinds);
    add("1x1", 20, 20);
    EXPECT_EQ(map->tileList().size(), 13u) << "The list is the caller's own.";
    grid->setup(map, kinds);
    tickFor(1);
    EXPECT_EQ(grid->numChildren(), 12);
    EXPECT_EQ(std::ranges::count(log->lines, "complete"), 1);
}

TEST_F(IsometricGridTest, removesAllChildrenAFewAtATime)
{
    for (int i = 0; i < 25; ++i)
        grid->addChild(make<SpriteBase>());
    grid->batchRemoveChildren();
    EXPECT_EQ(grid->numChildren(), 15);
    tickFor(1);
    EXPECT_EQ(grid->numChildren(), 0);
    EXPECT_THAT(log->lines, ElementsAre("empty"));
}

TEST_F(IsometricGridTest, putsWhatStandsFartherDownInFront)
{
    auto outline = make<SpriteBase>();
    grid->addChild(outline);
    for (auto [row, column] : {std::pair{0, 5}, {0, 0}, {1, 1}, {3, 0}})
        add("1x1", row, column);
    EXPECT_EQ(grid->getChildIndex(*outline), 0);
    outline->removeFromParent();
    EXPECT_THAT(tiles(), ElementsAre("1x1 at 3 0", "1x1 at 0 0", "1x1 at 1 1", "1x1 at 0 5"));
}

/// Every two things that do not share a cell and can hide each other, whatever their shapes.
TEST_F(IsometricGridTest, putsLongThingsInFrontOfWhatTheyHide)
{
    const struct {
        const char* behind;
        int row, column;
        const char* inFront;
        int frontRow, frontColumn;
    } cases[] = {{"1x1", 2, 3, "2x4", 0, 0}, {"4x2", 0, 0, "1x1", 3, 2}, {"1x1", 3, 3, "3x4", 0, 0},
        {"2x4", 2, 3, "2x4", 0, 0}, {"3x3", 2, 3, "2x4", 0, 0}, {"1x1", 0, -1, "4x2", 0, 0}};
    for (const auto& one : cases) {
        const auto front = add(one.inFront, one.frontRow, one.frontColumn);
        const auto behind = add(one.behind, one.row, one.column);
        EXPECT_LT(grid->getChildIndex(*behind), grid->getChildIndex(*front)) << one.behind << " behind " << one.inFront;
        grid->removeChildren(0, -1, Then::dispose);
    }
}

TEST_F(IsometricGridTest, drawsACrowdOfAllShapesFromBehind)
{
    std::minstd_rand random(7);
    const auto roll = [&](unsigned sides) { return int(random() % sides); };
    for (int crowd = 0; crowd < 30; ++crowd) {
        std::vector<Ref<Tile>> tiles;
        for (int i = 0; i < 60; ++i) {
            const int row = roll(12), column = roll(12), rows = 1 + roll(4), columns = 1 + roll(4);
            const Rectangle cells{double(row), double(column), double(rows), double(columns)};
            if (std::ranges::none_of(tiles, [&](const auto& tile) { return tile->isoBounds().intersects(cells); }))
                tiles.push_back(add(concat({rows, "x", columns}), row, column));
        }
        for (const Ref<Tile>& behind : tiles)
            for (const Ref<Tile>& tile : tiles) {
                const Rectangle &a = behind->isoBounds(), &b = tile->isoBounds();
                const bool canHide = a.x + a.y < b.right() + b.bottom() && b.x + b.y < a.right() + a.bottom();
                if (canHide && (a.x >= b.right() || a.bottom() <= b.y))
                    ASSERT_LT(grid->getChildIndex(*behind), grid->getChildIndex(*tile))
                        << crowd << ": " << a.x << " " << a.y << " behind " << b.x << " " << b.y;
            }
        grid->removeChildren(0, -1, Then::dispose);
    }
}

TEST_F(IsometricGridTest, keepsTheBoundsApartUnlessTilesMayOverlap)
{
    grid->setup(map, kinds, {{0, 0, 10, 10}, {10, 0, 10, 10}});
    const auto overlap = [this] { grid->setup(map, kinds, {{0, 0, 10, 10}, {9, 0, 10, 10}}); };
    EXPECT_THROW(overlap(), Error);
    makeGrid("true");
    overlap();
    EXPECT_FALSE(grid->isTileInBounds(*add("2x2", 18, 0)));
    EXPECT_TRUE(grid->isTileInBounds(*add("2x2", 8, 0))) << "Covered twice is covered.";
}

TEST_F(IsometricGridTest, knowsWhatStandsWhereInTheBounds)
{
    grid->setup(map, kinds, {{0, 0, 10, 10}, {10, 0, 10, 10}});
    const auto across = add("2x2", 9, 0);
    const auto outside = add("2x2", 19, 0);
    const auto inside = add("1x1", 4, 4);
    EXPECT_TRUE(grid->isTileInBounds(*across));
    EXPECT_FALSE(grid->isTileInBounds(*outside));
    ASSERT_EQ(grid->sections().size(), 2u);
    EXPECT_EQ(across->boundedSection(), grid->sections()[1]);
    EXPECT_EQ(inside->boundedSection(), grid->sections()[0]);
    EXPECT_EQ(grid->sections()[0]->edgeTiles.size(), 1u);
}

TEST_F(IsometricGridTest, tellsTilesThatTheyAreInTheWay)
{
    grid->setup(map, kinds, {{0, 0, 10, 10}});
    const auto moved = add("2x2", 0, 0);
    const auto other = add("2x2", 2, 0);
    const auto far = add("1x1", 8, 8);
    grid->checkTilesForIntersection();
    EXPECT_FALSE(moved->isIntersecting() || other->isIntersecting()) << "They only share an edge.";

    moved->tileInfo()->setRow(1);
    moved->updatePosition();
    grid->checkTilesForIntersection({moved});
    EXPECT_TRUE(moved->isIntersecting() && other->isIntersecting());
    EXPECT_FALSE(far->isIntersecting());

    grid->removeChild(*other);
    grid->checkTilesForIntersection({moved});
    EXPECT_FALSE(moved->isIntersecting()) << "What has left the map is in nobody's way.";

    moved->tileInfo()->setRow(-1);
    moved->updatePosition();
    grid->checkTilesForIntersection({moved});
    EXPECT_TRUE(moved->isIntersecting()) << "It stands beyond the bounds.";
}

TEST_F(IsometricGridTest, findsTilesByTheirCells)
{
    const auto tile = add("2x2", 0, 0);
    EXPECT_EQ(grid->getTile(1, 1), tile);
    EXPECT_FALSE(grid->getTile(1, 1, true));
    EXPECT_FALSE(grid->getTile(2, 0));
    EXPECT_EQ(grid->getTileByType<Tile>(), tile);
    EXPECT_EQ(grid->getTileWithInfo(tile->tileInfo()), tile);
}

TEST_F(IsometricGridTest, takesTouchesWhereATileStands)
{
    addLayouts(R"({"tile": {"layout": {"classType": "test.Tile", "id": "tile", "useIsoHitBox": true}}})");
    const auto tile = add("1x1", 0, 0);
    grid->setX(300);
    grid->setY(300);
    tap(Point{310, 325});
    EXPECT_EQ(tile->touches, 2) << "Down and up.";
    tap(Point{345, 345}); // Inside the rectangle around it, outside the diamond.
    EXPECT_EQ(tile->touches, 2);

    tile->setup(tile->tileInfo(), kinds->getStaticDataForTile("3x3"), 100, 50);
    tap(Point{345, 345});
    EXPECT_EQ(tile->touches, 4);
}

TEST_F(IsometricGridTest, endsTheListenersOfAPlacementWithItsTile)
{
    const auto info = place("1x1", 0, 0);
    info->listen("STATE_CHANGED", {log, [] {}});
    grid->setup(map, kinds);
    EXPECT_FALSE(info->hasListener("STATE_CHANGED"));
    info->listen("STATE_CHANGED", {log, [] {}});
    grid->removeChildren(0, -1, Then::dispose);
    EXPECT_FALSE(info->hasListener("STATE_CHANGED"));
}

TEST(IsometricGrid, showsItsCellsAndFootprintsToDevelopers)
{
    TestUi ui(HeadlessGame::Graphics::real);
    ui.addLayouts(R"({"tile": {"layout": {"classType": "com.zezuzudedodoruvazu.corvex.ui.isometric.IsometricTile",
        "id": "tile"}}})");
    const auto grid = as<IsometricGrid>(ui.build(R"({"id": "grid", "tileWidth": 100,
        "classType": "com.zezuzudedodoruvazu.corvex.ui.isometric.IsometricGrid",
        "tileHeight": 50, "allowTileOverlap": false, "showDebug": true, "x": 100, "y": 200})"));
    ui.stage->addChild(grid);
    grid->setup(make<IsometricGridInfo>(), make<Kinds>(), {{1, 1, 2, 1}});
    const Color yellow = ui.colorAt(250, 200);
    EXPECT_GT(yellow >> 16, 100u);
    EXPECT_EQ(ui.colorAt(300, 175), yellow) << "The next row.";
    EXPECT_NE(ui.colorAt(300, 225), yellow) << "The next column is beyond the bounds.";

    const auto info = make<IsometricTileInfo>();
    info->setup("1x1", 2, 1);
    const Ref<IsometricTile> tile = grid->addTile(info);
    const auto isGreen = [&] { return (ui.colorAt(300, 175) >> 8 & 255) > ui.colorAt(300, 175) >> 16; };
    EXPECT_TRUE(isGreen());
    tile->setIsIntersecting(false);
    EXPECT_FALSE(isGreen());
    EXPECT_EQ(ui.colorAt(250, 200), yellow);
}
