#include "corvex/ui/tooltips/TooltipManager.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/FontRegistry.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "corvex/ui/widget/TextField.h"
#include "stage/Display.h"
#include "stage/FrameClock.h"
#include "stage/Quad.h"
#include "stage/text/BitmapFont.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct TooltipTest : UiTest {
    TooltipTest()
    {
        addTexture("frame", 30, 30);
        AssetManager::instance()->getAssetReference("frame"); // Stays loaded.
        FontRegistry::instance()->registerBitmapFont(BitmapFont::mini(), "mini");
        addLayouts(R"({"tip": {"layout": {"classType": "com.zezuzudedodoruvazu.corvex.ui.tooltips.Tooltip", "id": "tip",
            "sliceAsset": "frame", "slices": {"x": 10, "y": 10, "width": 10, "height": 10},
            "maxTooltipWidth": 400, "maxTooltipHeight": 100, "padding": 8, "items": [
                {"classType": "com.zezuzudedodoruvazu.corvex.ui.widget.TextField", "id": "tooltipText",
                    "fontFamily": "mini", "fontSize": 16}]}}})");
        layer = screens->getLayer(ScreenManager::SCREEN_LAYER_SYSTEM);
        target->setX(300);
        target->setY(500);
        stage->addChildAt(target, 0);
    }
    void hover(double x, double y)
    {
        device.window->pointer.send({device::PointerEvent::Kind::hover, 0, x, y});
        run(20);
    }
    Ref<Tooltip> shown() const
    {
        const int count = layer->numChildren();
        return count ? as<Tooltip>(layer->getChildAt(count - 1)) : nullptr;
    }

    const Ref<TooltipManager> tooltips = TooltipManager::instance();
    const Ref<Quad> target = make<Quad>(50, 50);
    Ref<ScreenLayer> layer;
};

} // namespace

TEST_F(TooltipTest, showsBesideWhatTheMouseIsOver)
{
    tooltips->init(layer, "tip");
    tooltips->registerTooltip(target, {.text = "Old"});
    tooltips->registerTooltip(target, {.text = "Water me"});
    hover(320, 520);
    ASSERT_TRUE(shown());
    EXPECT_EQ(shown()->requireLayoutItem<TextField>("tooltipText")->text(), "Water me");
    EXPECT_EQ(shown()->y(), 500 - 10 - shown()->height());
    EXPECT_NEAR(shown()->x() + shown()->width() / 2, 325, 1);
    hover(100, 100);
    EXPECT_FALSE(shown());

    target->setX(0);
    hover(20, 520);
    EXPECT_EQ(shown()->x(), 10) << "It stays on the screen.";
    target->removeFromParent(Then::dispose);
    run(20);
    EXPECT_FALSE(shown()) << "It goes with its target.";
}

TEST_F(TooltipTest, followsTheMouseAndFadesIn)
{
    tooltips->init(layer, "tip");
    tooltips->fadeDelay = 1;
    tooltips->fadeTime = 0.5;
    int count = 0;
    tooltips->registerTooltip(
        target, {.text = "0 buds", .followMouse = true, .position = "down", .updateCallback = unowned([&] {
                     return concat({++count, " buds"});
                 })});
    hover(320, 520);
    const Ref<Tooltip> tooltip = shown();
    EXPECT_EQ(tooltip->alpha(), 0);
    hover(330, 530);
    EXPECT_EQ(tooltip->y(), 540);
    EXPECT_NE(tooltip->requireLayoutItem<TextField>("tooltipText")->text(), "0 buds");
    Corvex::current()->display()->frameClock()->advanceTime(1.5);
    EXPECT_EQ(tooltip->alpha(), 1);
}

TEST_F(TooltipTest, saysThatNobodySetItUp)
{
    LogRecorder log;
    build(R"({"classType": "Sprite", "id": "plant", "tooltip": "WATER"})");
    EXPECT_TRUE(log.has("TooltipManager.instance.init() must be called before registering any tooltips"));
}
