#include "corvex/core/LayoutManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/social/friends/FriendSelector.h"
#include "corvex/ui/tooltips/TooltipManager.h"
#include "corvex/ui/widget/AnimatedNumber.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/GridLayoutSprite.h"
#include "corvex/ui/widget/PaginatedTileGroup.h"
#include "corvex/ui/widget/ScrollBar.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/ui/widget/TextInput.h"
#include "corvex/ui/widget/ToggleButton.h"
#include "corvex/ui/widget/ToggleContainer.h"
#include "stage/text/InputField.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/UiTest.h"

#include <cstdlib>

using namespace corvex;

namespace {

/// Every widget in every state, side by side. To look at them: PICTURES=folder ./test WidgetSheet
struct WidgetSheet : testing::Test {
    WidgetSheet()
    {
        Corvex::properties().debugMode = true; // Reports keys that nobody reads.
        ui.openContent();
        commonAssets = ui.load("commonAssets");
    }
    void show(const std::string& file, const std::string& name)
    {
        TestUi::addLayouts(make<device::Folder>(projectFile("tests/corvex/ui/widget"))->read(file));
        sheet = as<SpriteBase>(ui.load(name));
        ui.stage->addChild(sheet);
    }
    void savePicture(const std::string& name)
    {
        EXPECT_FALSE(log.has("[WARNING]") || log.has("[ERROR]")) << log.text();
        if (pictures)
            ui.savePicture(concat({pictures, "/", name, ".png"}));
    }

    const char* const pictures = std::getenv("PICTURES");
    TestUi ui{pictures ? HeadlessGame::Graphics::real : HeadlessGame::Graphics::none};
    LogRecorder log;
    Ref<DisplayObject> commonAssets;
    Ref<SpriteBase> sheet;
};

Ref<SpriteBase> makeItem(const char* layout, const std::string& icon)
{
    auto item = as<SpriteBase>(LayoutManager::instance()->createLayout(layout));
    item->requireLayoutItem<SpriteBase>("icon")->setImage(icon);
    return item;
}

} // namespace

TEST_F(WidgetSheet, canBeBuiltAndDrawn)
{
    show("sheet.layout", "widgetSheet");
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
    savePicture("widgets");
}

TEST_F(WidgetSheet, showsWhatScrollsAndRepeats)
{
    show("containers.layout", "containerSheet");
    const std::vector<std::string> goods = {"honey", "cheese", "milk", "egg", "bread", "wheat", "croissant", "mushroom",
        "clover", "seedling", "water", "gift"};

    auto list = sheet->requireLayoutItem<ScrollingGridContainer>("list");
    const auto addRow = [&](const std::string& name) {
        const Ref<SpriteBase> row = makeItem("goodsRow", name);
        row->requireLayoutItem<TextField>("name")->setText(name);
        row->requireLayoutItem<TextField>("stock")->setText(concat({7 * name.size(), " in the storehouse"}));
        list->addChild(row);
    };
    for (const std::string& name : goods)
        addRow(name);
    list->invalidate();
    list->setVerticalScrollBar(sheet->requireLayoutItem<ScrollBar>("bar"));

    auto shelf = sheet->requireLayoutItem<ScrollingContainer>("shelf");
    Value icons = Value::list();
    for (const std::string& name : goods) {
        const Ref<SpriteBase> card = makeItem("shelfCard", name);
        card->requireLayoutItem<TextField>("count")->setText(concat({name.size()}));
        card->setX(130 * static_cast<double>(icons.size()));
        shelf->addChild(card);
        icons.push(name);
    }
    shelf->invalidate();

    const auto makeIcon = [](const std::string& name) {
        auto icon = make<SpriteBase>(name);
        icon->setScale(0.6);
        return icon;
    };
    auto pages = sheet->requireLayoutItem<PaginatedTileGroup>("pages");
    pages->setItemGenerator(unowned([&](const Value& name) -> Ref<DisplayObject> { return makeIcon(toText(name)); }));
    pages->setNextButton(sheet->requireLayoutItem<ButtonBase>("next"));
    pages->setItems(icons);
    auto rewards = sheet->requireLayoutItem<GridLayoutSprite>("rewards");
    for (const char* name : {"star", "heart", "crown", "trophy", "medal"})
        rewards->addChild(makeIcon(name));
    rewards->invalidate();

    ui.press({300, 500});
    for (int frame = 0; frame < 32; ++frame) {
        if (frame < 5)
            ui.moveTo({300, 500 - 8.0 * frame * frame});
        else if (frame == 5)
            ui.release();
        sheet->update(1000 / 48.0);
        if (pictures && frame % 4 == 0)
            ui.savePicture(concat({pictures, "/scroll", frame / 4, ".png"}));
    }
    ui.drag({600, 760}, {400, 760});
    ui.tap("next");
    EXPECT_EQ(pages->currentPage(), 2);
    EXPECT_LT(list->panel()->y(), -200) << "It glides on.";
    savePicture("containers");

    // The same list with little in it, and what lies above a screen.
    list->clear(Then::dispose);
    addRow("honey");
    addRow("egg");
    list->invalidate();
    list->scrollTo(ScrollingContainer::unchanged, 0, false);
    EXPECT_FALSE(sheet->requireLayoutItem<ScrollBar>("bar")->enabled());
    auto picker = as<FriendSelector>(ui.load("friendSheet"));
    sheet->addChild(picker);
    std::vector<Ref<FriendData>> friends;
    for (const char* name :
        {"Ann", "Bob", "Carl", "Dora", "Emil", "Fay", "Gus", "Hannah Montgomery", "Ida", "Jo", "Kim", "Lee", "Mia"})
        friends.push_back(make<FriendData>(name, "", ""));
    picker->setup(friends);
    TooltipManager::instance()->init(ui.screens->getLayer(ScreenManager::SCREEN_LAYER_SYSTEM), "sheetTip");
    TooltipManager::instance()->registerTooltip(picker->getLayoutItem("nextButton"), {.text = "More friends"});
    ui.stage->addChildAt(sheet, 0);
    ui.device.window->pointer.send({device::PointerEvent::Kind::hover, 0, 430, 1150});
    ui.run(20);
    EXPECT_EQ(picker->selectedFriends().size(), 4u);
    savePicture("friends");
}
