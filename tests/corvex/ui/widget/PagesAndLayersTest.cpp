#include "corvex/ui/widget/PaginatedScrollingContainer.h"
#include "corvex/ui/widget/ParallaxSprite.h"
#include "stage/Quad.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct PaginatedScrolling : UiTest {
    Ref<PaginatedScrollingContainer> show(int items, double seconds, int perChange = 1)
    {
        auto row = as<PaginatedScrollingContainer>(build(concat({R"({"classType": "PaginatedScrollingContainer",
            "id": "row", "width": 320, "height": 100, "itemWidth": 100, "itemPadding": 10, "itemsShowingPerPage": 3,
            "itemsPerPageChange": )",
            perChange, R"(, "secondsPerPageChange": )", seconds, "}"})));
        row->listen(PaginatedScrollingContainer::PAGE_CHANGED, unowned([this] { ++changes; }));
        for (int i = 0; i < items; ++i)
            row->addChild(make<Quad>(100, 100));
        row->invalidate();
        stage->addChild(row);
        return row;
    }
    int changes = 0;
};

struct ParallaxTest : UiTest {};

} // namespace

TEST_F(PaginatedScrolling, turnsPages)
{
    const Ref<PaginatedScrollingContainer> row = show(5, 0);
    EXPECT_EQ(row->totalPages(), 3);
    EXPECT_EQ(row->currentPage(), 0);
    row->gotoPage(1);
    EXPECT_EQ(row->panel()->x(), -110);
    row->gotoPage(3);
    EXPECT_EQ(row->panel()->x(), -330);
    row->gotoPage(0);
    row->gotoPage(4);
    EXPECT_EQ(changes, 2);
    drag({200, 50}, {300, 50});
    row->update(20);
    EXPECT_EQ(row->panel()->x(), -330) << "Fingers do not turn them.";
    EXPECT_EQ(show(2, 0)->totalPages(), 1);
}

TEST_F(PaginatedScrolling, takesItsTime)
{
    const Ref<PaginatedScrollingContainer> row = show(5, 0.5);
    row->gotoPage(2);
    EXPECT_EQ(changes, 1);
    row->update(400);
    EXPECT_GT(row->panel()->x(), -220);
    row->update(100);
    EXPECT_EQ(row->panel()->x(), -220);
}

TEST_F(PaginatedScrolling, mayTurnSeveralItemsAtOnce)
{
    const Ref<PaginatedScrollingContainer> row = show(8, 0, 3);
    EXPECT_EQ(row->totalPages(), 3);
    row->gotoPage(2);
    EXPECT_EQ(row->panel()->x(), -440);
    row->gotoPage(3);
    EXPECT_EQ(row->panel()->x(), -660) << "The last page is full.";
}

TEST_F(ParallaxTest, movesEachLayerByItsPartOfTheWay)
{
    auto sprite = as<ParallaxSprite>(build(R"({"classType": "ParallaxSprite", "id": "hills",
        "layers": [{"items": ["near", "missing"], "ratio": 0.5}, {"items": ["far"], "ratio": 1}],
        "orientation": "horizontal", "items": [
            {"classType": "Sprite", "id": "near", "x": 100, "y": 7},
            {"classType": "Sprite", "id": "far", "x": 100}]})"));
    auto target = make<Quad>(1, 1);
    target->setX(-301);
    target->setY(50);
    sprite->update(20);
    EXPECT_EQ(sprite->getLayoutItem("near")->x(), 100) << "Without a target nothing moves.";
    sprite->target = target;
    sprite->update(20);
    EXPECT_EQ(sprite->getLayoutItem("near")->x(), -50);
    EXPECT_EQ(sprite->getLayoutItem("near")->y(), 7);
    EXPECT_EQ(sprite->getLayoutItem("far")->x(), 100);
}
