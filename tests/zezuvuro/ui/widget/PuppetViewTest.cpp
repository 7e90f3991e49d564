#include "stage/Quad.h"
#include "tests/zezuvuro/ui/widget/FigureSheet.h"
#include "zezuvuro/ui/widget/fitInBox.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(PuppetView, playsWhatWasAskedForWhileItLoadedAndReportsEachEndOnce)
{
    FigureSheet sheet;
    int replaced = 0, ended = 0;
    const auto van = sheet.put(make<PuppetView>("Van3"));
    van->playOnce("Returning", unowned([&] { ++replaced; }));
    van->playOnce("Leaving", unowned([&] { ++ended; }));
    ASSERT_FALSE(van->isReady());

    sheet.waitUntil([&] { return van->isReady(); });
    EXPECT_EQ(van->puppet()->currentAnimation(), "Leaving");
    EXPECT_EQ(ended, 0);
    sheet.waitUntil([&] { return ended > 0; });
    sheet.pass(0.3);
    EXPECT_EQ(ended, 1);

    van->playOnce("Returning", unowned([&] { ++replaced; }));
    van->show("Ready");
    sheet.pass(0.3);
    const int frame = van->puppet()->frame();
    van->show("Ready");
    EXPECT_EQ(van->puppet()->frame(), frame);
    EXPECT_EQ(replaced, 0);
}

TEST(PuppetView, showsOnlyTheFileThatIsStillWanted)
{
    FigureSheet sheet;
    int calls = 0;
    const auto gone = sheet.put(make<PuppetView>("Van4"));
    gone->whenReady(unowned([&] { ++calls; }));
    const auto waiting = sheet.put(make<PuppetView>("Van4"));
    const auto changed = sheet.put(make<PuppetView>("Van4"));
    gone->removeFromParent(Then::dispose);
    changed->load("Van5");

    sheet.waitUntil([&] { return waiting->isReady() && changed->isReady(); });
    EXPECT_EQ(changed->puppet()->puppetData()->key(), "Van5");
    EXPECT_EQ(changed->numChildren(), 1);
    EXPECT_EQ(calls, 0);
}

TEST(PuppetView, retriesAMissingFileAndThenLetsThoseWhoWaitGoOn)
{
    FigureSheet sheet;
    sheet.log.allow("noSuchPuppet");
    int ended = 0;
    const auto view = sheet.put(make<PuppetView>("noSuchPuppet"));
    view->playOnce("Wave", unowned([&] { ++ended; }));

    sheet.pass(PuppetView::MAX_RETRIES * PuppetView::RETRY_SECONDS - 0.5);
    EXPECT_EQ(ended, 0);
    sheet.waitUntil([&] { return view->hasFailed(); });
    EXPECT_EQ(ended, 1);
}

TEST(FitInBox, centresWhateverThePivotAndLeavesEmptyObjectsAlone)
{
    const auto quad = make<Quad>(200, 100);
    quad->setPivotX(30);
    quad->setScale(7);
    const auto parent = make<Container>();
    parent->addChild(quad);
    fitInBox(quad, {10, 20, 50, 50});
    EXPECT_EQ(quad->getBounds(parent), (Rectangle{10, 32.5, 50, 25}));

    const auto empty = make<Container>();
    fitInBox(empty, {10, 20, 50, 50});
    EXPECT_EQ(empty->scaleX(), 1);
}
