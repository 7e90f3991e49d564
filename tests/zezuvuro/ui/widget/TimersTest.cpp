#include "tests/zezuvuro/ui/widget/WidgetTable.h"
#include "zezuvuro/ui/widget/timers/PieTimer.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"
#include "zezuvuro/ui/widget/timers/WaitingOverlay.h"

using namespace zezuvuro;

TEST(Timers, showTheTimeLeftAndTheShareThatHasPassed)
{
    WidgetTable table;
    const auto timer = table.lay<ProgressTimer>("progressTimer", 100, 100);
    const struct {
        double seconds, total;
        const char* text;
        double progress;
    } cases[] = {
        {60, 60, "1m 00s", 0},
        {59.9, 118, "59s", 0.5},
        {3600, 14400, "1h", 0.75},
        {90061, 1, "1d 1h", 0},
        {0, -1, "0s", 1},
        {0, 0, "0s", 0},
    };
    for (const auto& [seconds, total, text, progress] : cases) {
        timer->setSecondsRemaining(seconds, total);
        EXPECT_EQ(timer->timerText()->text(), text);
        EXPECT_EQ(timer->progressBar()->progress(), progress) << text;
    }

    timer->reverse = true;
    timer->setMilliSecondsRemaining(1500, 6000);
    EXPECT_EQ(timer->timerText()->text(), "2s");
    EXPECT_EQ(timer->progressBar()->progress(), 0.25);
}

TEST(Timers, aPieHasAsManySlicesAsItsProgressNeeds)
{
    WidgetTable table;
    const auto pie = table.lay<PieTimer>("pieTimer", 100, 100);
    for (const auto& [seconds, total, slices] :
        {std::tuple{1, 100, 0}, {2, 100, 1}, {90, 360, 15}, {92, 360, 1}, {1, 1, 18}, {0, 0, 0}, {5, 0, 18}}) {
        pie->setProgressFromTime(seconds, total);
        EXPECT_EQ(pie->requireLayoutItem<SpriteBase>("timerFill")->numChildren(), slices) << seconds << " of " << total;
    }
}

TEST(Timers, theWaitingOverlayCoversTheStageFromWithinADialogUntilItIsHidden)
{
    WidgetTable table;
    const auto dialog =
        table.lay<SpriteBase>(R"("layout": "kitDialog", "items": [{"id": "overlay", "layout": "waitingOverlay"}])");
    const auto overlay = dialog->requireLayoutItem<WaitingOverlay>("overlay");
    const auto isCovered = [&](Point point) { return overlay->contains(*table.stage()->hitTest(point)); };

    overlay->show();
    EXPECT_TRUE(isCovered({1, 1}) && isCovered({799, 1279}));
    overlay->hide();
    overlay->show(0.2);
    overlay->hide();
    table.pass(0.5);
    EXPECT_FALSE(isCovered({400, 640}));
}
