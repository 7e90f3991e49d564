#include "corvex/Corvex.h"
#include "corvex/ui/widget/AnimatedNumber.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/TextInput.h"
#include "corvex/ui/widget/ToggleButton.h"
#include "corvex/ui/widget/ToggleContainer.h"
#include "stage/text/InputField.h"
#include "tests/support/UiTest.h"

#include <cstdlib>

using namespace corvex;

/// Every widget in every state, side by side. To look at it: PICTURES=folder ./test WidgetSheet
TEST(WidgetSheet, canBeBuiltAndDrawn)
{
    const char* pictures = std::getenv("PICTURES");
    TestUi ui(pictures ? HeadlessGame::Graphics::real : HeadlessGame::Graphics::none);
    LogRecorder log;
    Corvex::properties().debugMode = true; // Reports keys that nobody reads.
    ui.openContent(PROJECT_FOLDER "/content");
    TestUi::addLayouts(make<device::Folder>(PROJECT_FOLDER "/tests/corvex/ui/widget")->read("sheet.layout"));
    const Ref<DisplayObject> commonAssets = ui.load("commonAssets");
    auto sheet = as<SpriteBase>(ui.load("widgetSheet"));
    ui.stage->addChild(sheet);

    for (const char* id : {"disabled", "iconDisabled", "disabledSlices"})
        sheet->requireLayoutItem<ButtonBase>(id)->setEnabled(false);
    sheet->requireLayoutItem<ButtonBase>("selected")->setSelected(true);
    sheet->requireLayoutItem<ToggleButton>("on")->toggle(true);
    sheet->requireLayoutItem<ToggleContainer>("tabs")->selectButton("mail");
    for (auto [id, number] : {std::pair{"coins", 12480.0}, {"nothing", 0.0}, {"millions", 1234567890123.0}}) {
        auto counter = sheet->requireLayoutItem<AnimatedNumber>(concat({id, ".number"}));
        counter->setFormatting(Value::record({{"decimalSeparator", ""}, {"fractionalDigits", 0}}));
        counter->setInitialValue(number);
    }
    sheet->requireLayoutItem<TextInput>("tooLong.input")->setTextString("The greenest farm of all the valley");
    ui.press("down");
    auto written = sheet->requireLayoutItem<TextInput>("written.input");
    written->textInput()->setFocus();
    ui.type("Green Acres");

    EXPECT_TRUE(sheet->requireLayoutItem<ButtonBase>("down")->isDown());
    EXPECT_EQ(written->getText(), "Green Acres");
    EXPECT_FALSE(log.has("[WARNING]") || log.has("[ERROR]")) << log.text();
    if (pictures)
        ui.savePicture(concat({pictures, "/widgets.png"}));
}
