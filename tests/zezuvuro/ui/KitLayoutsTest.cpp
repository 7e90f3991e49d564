#include "corvex/core/ObjectConstructor.h"
#include "corvex/ui/widget/TextField.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct KitLayouts : testing::Test {
    KitLayouts()
    {
        ui.openContent();
        commonAssets = ui.load("commonAssets");
    }
    Ref<SpriteBase> show(const std::string& root)
    {
        ui.addLayouts(concat({R"({"sample": {"layout": )", root, "}}"}));
        const auto sprite = as<SpriteBase>(ui.load("sample"));
        ui.stage->addChild(sprite);
        return sprite;
    }
    Rectangle onStage(const Ref<SpriteBase>& root, std::string_view id)
    {
        const auto item = root->requireLayoutItem<SpriteBase>(id);
        item->setFixedBoundsDirty(true);
        return item->getFixedBounds(ui.stage);
    }

    TestUi ui;
    Ref<DisplayObject> commonAssets;
};

} // namespace

TEST_F(KitLayouts, aDialogFollowsOneHeightAndStaysInTheMiddle)
{
    const auto dialog = show(R"({"id": "sample", "layout": "kitDialog", "items": [
        {"id": "background", "height": 900},
        {"id": "button", "layout": "kitButtonPurple", "width": 500, "hAlign": "center", "vAlign": "bottom", "offsetY": -32}]})");

    for (const auto& [width, height] : {std::pair{800, 1280}, {800, 1800}, {854, 1280}}) {
        ui.resize(width, height);
        const Rectangle panel = onStage(dialog, "background"), button = onStage(dialog, "button");
        EXPECT_EQ(panel, (Rectangle{width / 2. - 360, height / 2. - 450, 720, 900}));
        EXPECT_EQ(onStage(dialog, "background.paper").bottom(), panel.bottom() - 144);
        EXPECT_EQ(button, (Rectangle{width / 2. - 250, panel.bottom() - 120, 500, 88}));
    }
}

TEST_F(KitLayouts, aFullScreenCoversEveryStage)
{
    const auto screen = show(R"({"id": "sample", "layout": "kitScreenRed"})");

    for (const auto& [width, height] : {std::pair{800, 1800}, {854, 1280}}) {
        ui.resize(width, height);
        const Rectangle backdrop = onStage(screen, "backdrop");
        EXPECT_EQ(backdrop.united({0, 0, double(width), double(height)}), backdrop);
        EXPECT_EQ(onStage(screen, "page"), (Rectangle{width / 2. - 384, 144, 768, height - 160.}));
    }
}

TEST_F(KitLayouts, aClassNeedsItsPackageOnlyWhenItsNameIsNotUnique)
{
    struct OtherTextField : SpriteBase {};
    const Ref<ObjectConstructor> classes = ObjectConstructor::instance();
    const Ref<Object> text = classes->createFromName("TextField");
    EXPECT_EQ(classes->savedName(*text), "com.zezuzudedodoruvazu.corvex.ui.widget::TextField");

    classes->package("other").add<OtherTextField, SpriteBase>("TextField");
    EXPECT_THROW(classes->createFromName("TextField"), Error);
    EXPECT_TRUE(as<OtherTextField>(classes->createFromName("other.TextField")));
}
