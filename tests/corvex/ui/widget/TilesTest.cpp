#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/GridLayoutSprite.h"
#include "corvex/ui/widget/PaginatedTileGroup.h"
#include "corvex/ui/widget/TiledLayoutSprite.h"
#include "corvex/ui/widget/TiledSprite.h"
#include "stage/Image.h"
#include "tests/support/UiTest.h"

#include <gmock/gmock.h>

using namespace corvex;
using testing::ElementsAre;

namespace {

struct TilesTest : UiTest {
    static std::vector<Point> placesIn(Container& parent)
    {
        std::vector<Point> places;
        for (int i = 0; i < parent.numChildren(); ++i)
            places.push_back({parent.getChildAt(i)->x(), parent.getChildAt(i)->y()});
        return places;
    }
};

struct GridCase {
    const char* name;
    const char* keys;
    std::vector<double> widths;
    std::vector<Point> places; ///< None where the children do not fit.
};
class GridLayout : public TilesTest, public testing::WithParamInterface<GridCase> {};

} // namespace

TEST_P(GridLayout, linesUpItsChildren)
{
    auto grid = as<GridLayoutSprite>(
        build(concat({R"({"classType": "GridLayoutSprite", "id": "grid", )", GetParam().keys, "}"})));
    for (const double width : GetParam().widths)
        grid->addChild(make<Quad>(width, 20));
    if (GetParam().places.empty()) {
        EXPECT_THROW(grid->invalidate(), Error);
    } else {
        grid->invalidate();
        EXPECT_EQ(placesIn(*grid), GetParam().places);
    }
}

INSTANTIATE_TEST_SUITE_P(Grids, GridLayout,
    testing::Values( //
        GridCase{"rows", R"("maxItemsPerRow": 3)", {9, 9, 9, 9, 9}, {{0, 0}, {100, 0}, {200, 0}, {0, 100}, {100, 100}}},
        GridCase{"tooMany", R"("maxItemsPerRow": 3)", {9, 9, 9, 9, 9, 9}, {}},
        GridCase{"oneLine", R"("rowWidth": 10)", {9, 9, 9}, {{0, 0}, {10, 0}, {20, 0}}},
        GridCase{"columns",
            R"("orientation": "vertical", "maxItemsPerRow": 2, "rows": 2, "rowWidth": 50, "rowHeight": 30)",
            {9, 9, 9, 9}, {{0, 0}, {0, 30}, {50, 0}, {50, 30}}},
        GridCase{"measured", R"("rowWidth": 0, "rowHeight": 0, "maxItemsPerRow": 3)", {40, 60, 10, 5},
            {{0, 0}, {40, 0}, {100, 0}, {0, 20}}},
        GridCase{"override", R"("maxItemsPerRow": 3, "rows": 2, "maxItemsPerRowOverrides": {"4": 2})", {9, 9, 9, 9},
            {{0, 0}, {100, 0}, {0, 100}, {100, 100}}}),
    [](const auto& test) { return test.param.name; });

TEST_F(TilesTest, aTextureCoversTheSizeItIsGiven)
{
    addTexture("wood", 32, 32);
    auto tiled = as<TiledSprite>(
        build(R"({"classType": "TiledSprite", "id": "wall", "asset": "wood", "repeatX": 3, "repeatY": 2})"));
    EXPECT_EQ(tiled->bounds(), (Rectangle{0, 0, 96, 64}));
    tiled->setFillWidth(100);
    EXPECT_EQ(tiled->repeatX(), 4);
    EXPECT_EQ(tiled->bounds(), (Rectangle{0, 0, 100, 64}));
    tiled->setRepeatY(1);
    EXPECT_EQ(tiled->fillHeight(), 32);
}

TEST_F(TilesTest, aLayoutIsRepeatedAndCutToTheSize)
{
    addLayouts(R"({"plank": {"layout": {"classType": "stage.Quad", "id": "plank", "args": [100, 40]}}})");
    auto tiled = as<TiledLayoutSprite>(build(R"({"classType": "TiledLayoutSprite", "id": "wall",
        "tiledLayout": "plank", "repeatX": 3, "overlapX": 10})"));
    EXPECT_EQ(tiled->fillWidth(), 280);
    EXPECT_THAT(placesIn(*tiled), ElementsAre(Point{0, 0}, Point{90, 0}, Point{180, 0}, Point{270, 0}));
    EXPECT_EQ(tiled->mask()->width(), 280);

    tiled->setFillHeight(100);
    EXPECT_EQ(tiled->numChildren(), 12);
    const Ref<DisplayObject> last = tiled->getChildAt(11);
    tiled->setFillHeight(40);
    EXPECT_EQ(tiled->numChildren(), 4);
    EXPECT_TRUE(last->isDisposed());

    LogRecorder log;
    auto stuck = as<TiledLayoutSprite>(build(
        R"({"classType": "TiledLayoutSprite", "id": "wall", "tiledLayout": "plank", "fillWidth": 500, "overlapX": 100})"));
    EXPECT_EQ(stuck->numChildren(), 1) << "Copies that lie on each other would never end.";
    EXPECT_TRUE(log.has("[ERROR]"));
}

// Pages

struct PagesTest : TilesTest {
    Ref<PaginatedTileGroup> show(const char* keys)
    {
        pages = as<PaginatedTileGroup>(
            build(concat({R"({"classType": "PaginatedTileGroup", "id": "pages", "itemPadding": 10, )", keys, "}"})));
        pages->listen(PaginatedTileGroup::PAGE_CHANGED, unowned([this] { ++changes; }));
        pages->setItemGenerator(unowned([](const Value& item) -> Ref<DisplayObject> {
            auto shown = make<Quad>(80, 80);
            shown->setName(toText(item));
            return shown;
        }));
        return pages;
    }
    std::string shown() const
    {
        std::string names;
        for (const Ref<DisplayObject>& item : pages->visibleItems())
            names += item->name() + " ";
        return names;
    }
    static Value numbersTo(int last)
    {
        Value list = Value::list();
        for (int i = 1; i <= last; ++i)
            list.push(i);
        return list;
    }
    Ref<PaginatedTileGroup> pages;
    int changes = 0;
};

TEST_F(PagesTest, goAround)
{
    addTexture("up", 50, 50);
    const auto makeButton = [this] {
        auto button = as<ButtonBase>(build(R"({"classType": "ButtonBase", "id": "button", "upAsset": "up"})"));
        return button;
    };
    show(R"("rows": 2, "columns": 3)");
    const Ref<ButtonBase> previous = makeButton(), next = makeButton();
    pages->setPreviousButton(previous);
    pages->setNextButton(next);
    pages->setItems(numbersTo(14));
    EXPECT_EQ(pages->totalPages(), 3);
    EXPECT_EQ(shown(), "1 2 3 4 5 6 ");
    EXPECT_EQ(placesIn(*pages)[5], (Point{200, 100}));
    previous->simulateTap();
    EXPECT_EQ(shown(), "13 14 ");
    next->simulateTap();
    EXPECT_EQ(pages->currentPage(), 1);
    EXPECT_EQ(changes, 3);
    pages->gotoPage(0);
    pages->gotoPage(4);
    EXPECT_EQ(changes, 3);
}

TEST_F(PagesTest, showWhatTheFilterNames)
{
    show(R"("rows": 2, "columns": 3, "itemWidth": 90)");
    pages->setItems(numbersTo(14));
    pages->filterItems(Value::list({9, 2}));
    EXPECT_EQ(shown(), "2 9 ");
    EXPECT_EQ(placesIn(*pages)[1], (Point{100, 0}));
    EXPECT_EQ(pages->totalPages(), 1);
    pages->filterItems({});
    EXPECT_EQ(shown(), "1 2 3 4 5 6 ");
}

TEST_F(PagesTest, ofNoRowsShowNothing)
{
    show(R"("rows": 0, "columns": 3)")->setItems(numbersTo(3));
    EXPECT_EQ(pages->totalPages(), 0);
    EXPECT_EQ(shown(), "");
}
