#include "tests/support/ScreenWorld.h"
#include "base/Json.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/data/LayoutData.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/static/AwardData.h"

#include <gtest/gtest.h>

#include <gtest/gtest-spi.h>

namespace zezuvuro {

namespace {

/// What the action adds to the failures of the running test, taken away from them.
std::string failuresOf(const std::function<void()>& action)
{
    testing::TestPartResultArray results;
    {
        const testing::ScopedFakeTestPartResultReporter reporter(&results);
        action();
    }
    std::string all;
    for (int i = 0; i < results.size(); ++i)
        all += results.GetTestPartResult(i).message();
    return all;
}

void show(ScreenWorld& world, std::string_view widgetClass, std::string_view keys)
{
    StaticDataManager::instance()->addStaticData(
        parseJson(
            concat({R"({"sample": {"layout": {"id": "sample", "classType": "com.zezuzudedodoruvazu.corvex.ui.widget.)",
                widgetClass, "\", ", keys, "}}}"})),
        {{"", staticDataClass<LayoutData>}});
    const Ref<DisplayObject> item = LayoutManager::instance()->createLayout("sample");
    world.stage()->addChild(item);
    world.pass(1);
    item->removeFromParent(Then::dispose);
}

} // namespace

TEST(ScreenWorld, failsTheTestForWhatNoPlayerShouldSee)
{
    ScreenWorld world;
    const auto showText = [&](std::string text, int width = 600) {
        return [&world, text, width] {
            show(world, "TextField",
                concat({R"("fontFamily": "font", "fontSize": 33, "autoScale": true, "height": 50, "width": )", width,
                    R"(, "locId": ")", text, "\""}));
        };
    };
    const struct {
        std::function<void()> action;
        std::string_view failure;
    } cases[] = {
        {showText("Fresh bread"), ""},
        {showText("NO_SUCH_TEXT"), "an id without a text"},
        {showText("You need {amount} more"), "unfilled insert"},
        {showText("Snow ☃"), "a letter that the font lacks"},
        {[&] {
             show(world, "TextField",
                 R"("fontFamily": "font", "fontSize": 33, "width": 90, "locId": "Fresh bread, still warm")");
         },
            "runs out of its field"},
        {showText("Far too much for such a small box", 90), "had to shrink"},
        {[&] { show(world, "ButtonBase", R"("upAsset": "dialog_close", "scaleX": 0.5, "scaleY": 0.5)"); },
            "takes touches on"},
        {[] { guard([] { throw Error("Nobody catches this."); }); }, "Nobody catches this."},
    };
    for (const auto& [action, failure] : cases) {
        const std::string failures = failuresOf(action);
        EXPECT_TRUE(failure.empty() ? failures.empty() : failures.find(failure) != std::string::npos)
            << failure << ": " << failures;
    }
}

TEST(ScreenWorld, failsTheTestForAFatalDialogUnlessItWasAnnounced)
{
    ScreenWorld world;
    const auto showError = [] {
        DialogUtil::instance()->forgetFatalDialog();
        DialogUtil::instance()->errorDialog("BACKEND_ERROR");
    };
    EXPECT_NE(failuresOf(showError), "");
    world.log.allow("BACKEND_ERROR");
    EXPECT_EQ(failuresOf(showError), "");
}

TEST(ScreenWorld, aKillLosesOnlyWhatWasNotSaved)
{
    ScreenWorld world("level 12");
    const auto coins = [&] { return world.player()->coins(); };
    const double atFirst = coins();
    world.player()->award(make<AwardData>("coins", 5), {.source = "test"});
    world.kill();
    EXPECT_EQ(coins(), atFirst);
    EXPECT_EQ(world.player()->level(), 12);

    world.player()->award(make<AwardData>("coins", 5), {.source = "test"});
    world.restart();
    EXPECT_EQ(coins(), atFirst + 5);
}

} // namespace zezuvuro
