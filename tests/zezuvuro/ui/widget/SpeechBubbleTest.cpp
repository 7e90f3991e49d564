#include "zezuvuro/ui/widget/SpeechBubble.h"

#include "corvex/ui/widget/TextField.h"
#include "tests/zezuvuro/ui/widget/WidgetTable.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;

namespace {

struct SpeechBubbles : testing::Test {
    Callback<> note(const char* what)
    {
        return unowned([this, what] { calls.emplace_back(what); });
    }
    static Value saying(const char* text, double x = 300)
    {
        return Value::record({{"x", x}, {"y", 600}, {"width", 400}, {"height", 160}, {"locId", text}});
    }

    std::vector<std::string> calls;
    WidgetTable table;
    const Ref<SpeechBubble> bubble = table.lay<SpeechBubble>("speechBubbleTile", 0, 0);
};

} // namespace

TEST_F(SpeechBubbles, shrinkBeforeTheySaySomethingNew)
{
    bubble->hide(note("never shown"));
    bubble->show(note("first"), saying("One"));
    table.pass(0.1);
    bubble->show(note("second"), saying("Two"));
    EXPECT_THAT(calls, ElementsAre("never shown", "first"));
    EXPECT_EQ(bubble->textBox()->text(), "One");

    table.pass(0.7);
    EXPECT_EQ(bubble->textBox()->text(), "Two");
    EXPECT_EQ(bubble->scaleX(), 1);
    bubble->hide(note("hidden"));
    table.pass(0.4);
    bubble->hide(note("hidden already"));
    table.pass(0.4);
    EXPECT_THAT(calls, ElementsAre("never shown", "first", "second", "hidden"));
}

TEST_F(SpeechBubbles, doNotComeBackOnceTheyWereToldToGo)
{
    bubble->show({}, saying("One"));
    table.pass(0.4);
    bubble->show(note("queued"), saying("Two"));
    bubble->hide();
    table.pass(1);

    EXPECT_FALSE(bubble->isShowing());
    EXPECT_EQ(bubble->scaleX(), 0);
    EXPECT_THAT(calls, ElementsAre());
}

TEST_F(SpeechBubbles, stayOnTheScreenAndPointAtTheirPlace)
{
    for (const double x : {700, 700, 200}) {
        bubble->show({}, saying("One", x));
        table.pass(0.7);
        const Rectangle tail = bubble->currentTail()->getBounds(table.stage());
        EXPECT_EQ(bubble->invertTail(), x == 700);
        EXPECT_EQ((Point{tail.center().x, tail.bottom()}), (Point{x, 600}));
        EXPECT_LE(bubble->getLayoutItem("background")->getBounds(table.stage()).right(), 800);
    }
    for (const double x : {790, 400, 10, 400}) {
        Value centred = saying("Unlocks at level 6", x);
        centred.set("tailXPosition", 200);
        bubble->show({}, centred);
        table.pass(0.7);
        const Rectangle body = bubble->getLayoutItem("background")->getBounds(table.stage());
        EXPECT_GE(body.x, 0) << x;
        EXPECT_LE(body.right(), 800) << x;
        EXPECT_NEAR(bubble->currentTail()->getBounds(table.stage()).center().x, x, x == 400 ? 1 : 60);
    }
    for (const double x : {-500, -10, 810}) { // The map is on its way there.
        bubble->show({}, saying("This land is for sale from level 7", x));
        table.pass(0.7);
        EXPECT_EQ(bubble->x(), x);
    }
}
