#include "corvex/ui/dialog/DialogBase.h"

#include "corvex/ui/widget/TextButtonBase.h"
#include "corvex/ui/widget/TextField.h"
#include "tests/support/FailureRecorder.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct DialogBaseTest : UiTest {
    DialogBaseTest()
    {
        addTexture("button", 100, 50);
        dialog = as<DialogBase>(build(R"({"classType": "com.zezuzudedodoruvazu.corvex.ui.dialog.DialogBase",
            "id": "dialog", "items": [
            {"classType": "com.zezuzudedodoruvazu.corvex.ui.widget.TextField", "id": "title"},
            {"classType": "com.zezuzudedodoruvazu.corvex.ui.widget.TextButtonBase", "id": "btnYes", "upAsset": "button",
                "textHeight": 50},
            {"classType": "com.zezuzudedodoruvazu.corvex.ui.widget.TextButtonBase", "id": "btnNo", "upAsset": "button",
                "textHeight": 50, "x": 200}]})"));
        screens->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, dialog);
    }
    Callback<> answer(const char* text)
    {
        return unowned([this, text] { answers += text; });
    }
    bool isOpen() const { return screens->getCurrentScreen(ScreenManager::SCREEN_LAYER_DIALOG) == dialog; }

    Ref<DialogBase> dialog;
    std::string answers;
};

} // namespace

TEST_F(DialogBaseTest, showsOnlyButtonsThatHaveAText)
{
    EXPECT_TRUE(find("btnYes")->visible());
    dialog->setup({.titleStringId = "Sold out", .btnYesStringId = "OK", .yesCallback = answer("yes")});
    EXPECT_EQ(as<TextField>(find("title"))->text(), "Sold out");
    EXPECT_FALSE(find("btnNo")->visible());
    tap("btnYes");
    EXPECT_EQ(answers, "yes");
    EXPECT_FALSE(isOpen());
}

TEST_F(DialogBaseTest, takesOneAnswer)
{
    dialog->setup(
        {.btnYesStringId = "Yes", .yesCallback = answer("yes"), .btnNoStringId = "No", .noCallback = answer("no")});
    Ref<ButtonBase> yes = as<ButtonBase>(find("btnYes"));
    tap("btnNo");
    yes->simulateTap();
    EXPECT_EQ(answers, "no");
}

TEST_F(DialogBaseTest, leavesAlsoWhenTheAnswerFails)
{
    FailureRecorder failures;
    dialog->setup({.btnYesStringId = "Yes", .yesCallback = unowned([] { throw Error("no such item"); })});
    tap("btnYes");
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(failures.messages, std::vector<std::string>{"no such item"});
}

TEST_F(DialogBaseTest, holdsItsButtonsBackForAWhile)
{
    dialog->setup({.btnYesStringId = "Yes", .activationDelay = 1});
    Ref<DisplayObject> yes = find("btnYes");
    tickFor(0.9);
    EXPECT_FALSE(yes->visible());
    tickFor(0.2);
    EXPECT_TRUE(yes->visible());
    EXPECT_LT(yes->alpha(), 1);
    tickFor(0.2);
    EXPECT_EQ(yes->alpha(), 1);
    EXPECT_FALSE(find("btnNo")->visible());
}
