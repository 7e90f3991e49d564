#include "corvex/ui/widget/ScrollingGridContainer.h"

#include "corvex/ui/widget/ScrollingGridContent.h"
#include "stage/Quad.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct ScrollingGridTest : UiTest {
    Ref<ScrollingGridContainer> show(const char* keys)
    {
        grid = as<ScrollingGridContainer>(build(concat(
            {R"({"classType": "ScrollingGridContainer", "id": "grid", "width": 720, "height": 400, )", keys, "}"})));
        return grid;
    }
    template <class T = SpriteBase> Ref<T> add(double width, double height, const char* vAlign = "")
    {
        auto item = make<T>();
        item->addChild(make<Quad>(width, height));
        item->setVAlignment(vAlign);
        grid->addChild(item);
        return item;
    }
    double contentHeight() const { return grid->getChildAt(0)->height(); }

    Ref<ScrollingGridContainer> grid;
};

} // namespace

TEST_F(ScrollingGridTest, fillsRowsOfOneHeight)
{
    show(R"("columnWidth": 240, "rowHeight": 100, "rowSpacing": 10)");
    EXPECT_EQ(contentHeight(), 0);
    std::vector<Ref<SpriteBase>> items;
    for (int i = 0; i < 6; ++i)
        items.push_back(add(200, 50));
    grid->invalidate();
    EXPECT_EQ(contentHeight(), 210);

    const Ref<SpriteBase> last = add(200, 50);
    last->setHAlignment("center");
    grid->invalidate();
    EXPECT_EQ(contentHeight(), 320);
    EXPECT_EQ(items[3]->position(), (Point{0, 110}));
    EXPECT_EQ(last->position(), (Point{20, 220}));

    grid->setColumnWidth(1000);
    EXPECT_EQ(last->y(), 660) << "One column at least.";
}

TEST_F(ScrollingGridTest, keepsItsFirstRowInPlaceWhateverSticksOutOfIt)
{
    show(R"("columnWidth": 720, "rowHeight": 200)");
    for (int i = 0; i < 2; ++i)
        add(720, 200)->getChildAt(0)->setY(-30); // Rays behind a prize.
    grid->invalidate();
    stage->addChild(grid);
    drag({100, 100}, {100, 200});
    grid->setHeight(500);
    EXPECT_EQ(grid->panel()->y(), 0);
}

TEST_F(ScrollingGridTest, measuresItsRows)
{
    show(R"("columnWidth": 240)");
    const Ref<SpriteBase> low = add(240, 80, "bottom");
    add(240, 120);
    add(240, 100);
    add<ScrollingGridContent>(240, 90)->setHeightOffset(40);
    const Ref<SpriteBase> below = (add(240, 10), add(240, 10), add(240, 10));
    grid->invalidate();
    EXPECT_EQ(low->y(), 40);
    EXPECT_EQ(below->y(), 250);

    grid->setWidth(480);
    grid->invalidate();
    EXPECT_EQ(below->position(), (Point{0, 120 + 130 + 10})) << "Rows and places agree on the new width.";
}
