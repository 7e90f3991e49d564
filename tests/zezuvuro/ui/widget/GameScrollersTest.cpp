#include "stage/Quad.h"
#include "tests/zezuvuro/ui/widget/WidgetTable.h"
#include "zezuvuro/ui/widget/scrollers/FeedbackScrollingGridContainer.h"
#include "zezuvuro/ui/widget/scrollers/ScrollingSwipeContainer.h"

using namespace zezuvuro;

namespace {

/// Five items, 400 apart, of which the view shows one.
Ref<ScrollingSettlingContainer> layStrip(WidgetTable& table, std::string_view keys)
{
    const auto strip = table.lay<ScrollingSettlingContainer>(concat(
        {R"("x": 200, "y": 400, "width": 400, "height": 200, "itemSpacing": 400, "settleSeconds": 0.4, )", keys}));
    for (int i = 0; i < 5; ++i)
        strip->addChild(make<Quad>(400, 200))->setX(400 * i);
    strip->invalidate();
    return strip;
}

} // namespace

TEST(GameScrollers, aStripComesToRestOnTheNearestItem)
{
    WidgetTable table;
    const auto strip = layStrip(table, R"("classType": "ScrollingSettlingContainer")");
    for (const auto& [x, index] : {std::pair{0, 0}, {-600, 1}, {-601, 2}}) {
        strip->scrollTo(x, 0, false);
        EXPECT_EQ(strip->currentPanelIndex(), index) << x;
    }

    table.drag(Point{300, 500}, Point{400, 500}, 1);
    table.pass(0.5);
    EXPECT_EQ(strip->panel()->x(), -400);

    strip->settleOnIndex(4);
    table.pass(0.1);
    table.tap({400, 500});
    EXPECT_EQ(strip->panel()->x(), -400 * strip->currentPanelIndex()) << "A tap must not leave it between two items.";
}

TEST(GameScrollers, aFlickMovesAFixedNumberOfItems)
{
    WidgetTable table;
    const auto strip =
        layStrip(table, R"("classType": "ScrollingSwipeContainer", "itemsPerSwipe": 3, "swipeDistance": 50)");
    for (const auto& [from, flick, to] : {std::tuple{0, -1, 3}, {3, -1, 4}, {4, 1, 1}, {1, 1, 0}}) {
        strip->settleOnIndex(from);
        table.pass(0.6);
        table.drag(Point{400. - 150 * flick, 500}, Point{400. + 150 * flick, 500}, 0.06);
        EXPECT_EQ(strip->panel()->x(), -400 * to) << "from " << from;
    }
}

TEST(GameScrollers, aListReportsTheEndOfItsGlide)
{
    WidgetTable table;
    const auto list = table.lay<FeedbackScrollingGridContainer>(
        R"("classType": "FeedbackScrollingGridContainer", "width": 400, "height": 800, "columnWidth": 400, "scrollX": false)");
    for (int i = 0; i < 40; ++i)
        list->addChild(make<Quad>(400, 200));
    list->invalidate();
    int starts = 0;
    std::vector<double> ends;
    list->setScrollingCallbacks(unowned([&] { ++starts; }), unowned([&] { ends.push_back(list->panel()->y()); }));

    table.drag(Point{200, 700}, Point{200, 300});
    table.pass(1);
    EXPECT_LT(list->panel()->y(), -400);
    EXPECT_EQ(starts, 1);
    EXPECT_EQ(ends, std::vector{list->panel()->y()});
}
