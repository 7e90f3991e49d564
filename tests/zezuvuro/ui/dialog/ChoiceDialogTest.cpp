#include "zezuvuro/ui/dialog/ChoiceDialog.h"
#include "tests/support/UiTest.h"

using namespace zezuvuro;

/// The panel goes from 24 to 704, and a button is 264 wide.
TEST(ChoiceDialog, spreadsItsVisibleButtons)
{
    const struct {
        const char* keys;
        double noMiddle; // 0 where it is hidden
        double yesMiddle;
    } cases[] = {
        {R"("buttonPadding": 20)", 222, 506},
        {R"("buttonPadding": 20)", 0, 364},
        {R"("buttonPadding": 0, "autoButtonPadding": true)", 166, 562},
        {R"("buttonPadding": 0, "autoButtonPadding": true, "padLeftRight": true)", 210, 518},
        {R"("autoButtonPadding": true, "buttonPaddingLeft": 110)", 0, 414},
    };
    for (const auto& [keys, noMiddle, yesMiddle] : cases) {
        TestUi ui;
        ui.openContent();
        ui.addLayouts(
            concat({R"({"choice": {"layout": {"id": "choice", "layout": "embededDownloadDialog", )", keys, "}}}"}));
        const auto dialog = as<ChoiceDialog>(ui.load("choice"));
        dialog->setup({.btnYesStringId = "Yes", .btnNoStringId = noMiddle != 0 ? std::optional("No") : std::nullopt});
        EXPECT_EQ(dialog->getLayoutItem("btnYes")->x(), yesMiddle) << keys;
        if (noMiddle != 0) {
            EXPECT_EQ(dialog->getLayoutItem("btnNo")->x(), noMiddle) << keys;
        }
        dialog->dispose();
    }
}
