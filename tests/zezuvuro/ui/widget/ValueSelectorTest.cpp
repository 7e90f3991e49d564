#include "zezuvuro/ui/widget/ValueSelector.h"

#include "tests/zezuvuro/ui/widget/WidgetTable.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

namespace {

struct ValueSelectors : testing::Test {
    ValueSelectors()
    {
        selector->setMinValue(0);
        selector->setMaxValue(1500);
        selector->setValue(100);
    }

    WidgetTable table;
    const Ref<ValueSelector> selector = table.lay<ValueSelector>("valueSelector", 100, 500);
};

} // namespace

TEST_F(ValueSelectors, takeLargerStepsTheLongerAButtonIsHeld)
{
    std::vector<int> before;
    selector->listen(
        ValueSelector::VALUE_CHANGED, unowned([&](Event& event) { before.push_back(toInt(event.data()["initial"])); }));
    selector->mediumStep = 5;
    selector->bigStep = 20;

    table.hand().press(table.pointOf("minus"));
    table.waitUntil([&] { return selector->value() == 0; }, 2);
    table.hand().release();
    EXPECT_THAT(before, testing::ElementsAre(100, 99, 94, 89, 84, 79, 74, 54, 34, 14));

    table.tap("maximum");
    EXPECT_EQ(table.text("labelContainer"), "1,500");
    EXPECT_FALSE(table.find<ButtonBase>("plus")->enabled());

    selector->reset();
    selector->setValue(std::numeric_limits<int>::max());
    table.tap("plus");
    EXPECT_EQ(selector->value(), std::numeric_limits<int>::max());
}

TEST_F(ValueSelectors, letGoWhenTheyAreDisabledOrTakenAwayUnderTheFinger)
{
    table.hand().press(table.pointOf("plus"));
    selector->setEnabled(false);
    table.pass(1);
    table.hand().release();
    selector->setEnabled(true);
    EXPECT_EQ(selector->value(), 101);

    table.hand().press(table.pointOf("plus"));
    selector->removeFromParent();
    table.hand().release();
    table.paper->addChild(selector);
    table.pass(1);
    table.tap("plus");
    EXPECT_EQ(selector->value(), 103);
}
