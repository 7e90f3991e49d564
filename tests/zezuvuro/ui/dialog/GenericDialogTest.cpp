#include "zezuvuro/ui/dialog/GenericDialog.h"
#include "corvex/ui/widget/TextField.h"
#include "tests/support/UiTest.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/event/Events.h"

using namespace zezuvuro;

namespace {

struct GenericDialogTest : testing::Test {
    GenericDialogTest()
    {
        ui.openContent();
        for (const char* layout : {"oneButtonDialog", "twoButtonDialog", "decisionDialog", "verticalDecisionDialog"})
            held.push_back(ui.load(layout));
    }
    Ref<GenericDialog> shown()
    {
        ui.tickFor(0.7);
        return as<GenericDialog>(ui.screens->getCurrentScreen(ScreenManager::SCREEN_LAYER_DIALOG));
    }
    Rectangle placeOf(std::string_view item) { return shown()->getLayoutItem(item)->getBounds(ui.stage); }
    Callback<> noting(const char* answer)
    {
        return unowned([this, answer] { answers += answer; });
    }

    TestUi ui;
    std::vector<Ref<DisplayObject>> held;
    std::string answers;
};

std::string sentences(int count)
{
    std::string text;
    while (count-- > 0)
        text += "The cows have eaten the fence again. ";
    return text;
}

} // namespace

TEST_F(GenericDialogTest, fitsItsMessageAndStaysOnTheStage)
{
    DialogUtil::instance()->decisionDialog({.title = "Moo", .message = "Hm?", .accept = "Yes", .cancel = "No"},
        {.buttonLayout = DecisionOptions::vertical});
    const Rectangle first = placeOf("background");
    double lastHeight = first.height;
    for (int count : {3, 6, 60}) {
        shown()->setup({.contentStringId = sentences(count), .btnYesStringId = "Yes", .btnNoStringId = "No"});
        const Rectangle panel = placeOf("background"), paper = placeOf("contentBackground");
        const auto content = shown()->requireLayoutItem<TextField>("content");
        const Rectangle text = content->getTransformationMatrix(ui.stage).transform(content->textBounds());
        EXPECT_GT(panel.height, std::exchange(lastHeight, panel.height));
        EXPECT_NEAR(text.y - paper.y, paper.bottom() - text.bottom(), 2) << count;
        EXPECT_GT(placeOf("btnYes").y, paper.bottom());
        EXPECT_GT(placeOf("btnNo").y, placeOf("btnYes").bottom());
        EXPECT_LT(placeOf("btnNo").bottom(), panel.bottom());
        EXPECT_GT(placeOf("title").y, 0);
        EXPECT_LT(panel.bottom(), 1280);
    }
    shown()->setup({.contentStringId = "Hm?", .btnYesStringId = "Yes", .btnNoStringId = "No"});
    EXPECT_EQ(placeOf("background"), first);
}

TEST_F(GenericDialogTest, takesTheSizeAndTheDelayThatItIsGiven)
{
    DialogUtil::instance()->twoButtonDialog({.title = "Moo",
        .message = "Hm?",
        .options = {.activationDelay = 1, .widthOverride = 720, .heightOverride = 500}});
    EXPECT_FALSE(shown()->getLayoutItem("btnYes")->visible());
    EXPECT_TRUE(shown()->getLayoutItem("btnYes")->visible());
    EXPECT_FALSE(shown()->getLayoutItem("btnNo")->visible());
    EXPECT_EQ(placeOf("background").width, 720);
    EXPECT_EQ(placeOf("background").height, 500);
    for (const char* item : {"background", "contentBackground", "title", "picture", "btnYes"})
        EXPECT_NEAR(placeOf(item).x + placeOf(item).width / 2, 400, 1) << item;
}

TEST_F(GenericDialogTest, theBackKeyGivesTheHarmlessAnswerOnce)
{
    const Ref<DialogUtil> dialogs = DialogUtil::instance();
    const auto pressTwice = [&] {
        ASSERT_TRUE(shown());
        globalEvents()->dispatch(zezuvuro::Events::BACK_PRESSED);
        globalEvents()->dispatch(zezuvuro::Events::BACK_PRESSED);
        EXPECT_FALSE(shown());
    };
    dialogs->oneButtonDialog({.onDone = noting("ok ")});
    pressTwice();
    dialogs->decisionDialog({.cancel = "No", .onAccept = noting("yes "), .onCancel = noting("no ")});
    pressTwice();
    dialogs->twoButtonDialog({.onAccept = noting("buy "), .onCancel = noting("cancel ")});
    pressTwice();
    EXPECT_EQ(answers, "ok no cancel ");

    dialogs->oneButtonDialog({.message = "Hm?"});
    shown()->disableBackButton();
    globalEvents()->dispatch(zezuvuro::Events::BACK_PRESSED);
    EXPECT_TRUE(shown());
}
