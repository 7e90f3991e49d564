#include "zezuvuro/ui/action/TapFilterOverlay.h"
#include "corvex/ui/SpriteBase.h"
#include "tests/support/RunningGame.h"
#include "tests/support/UiTest.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"

using namespace zezuvuro;

/// Two boxes side by side in a room, each with a lid that takes the touches.
struct TapFilter : UiTest {
    TapFilter()
    {
        stage->addChild(watched(room, "room"));
        for (const auto& [box, name] : {std::pair(left, "left"), std::pair(right, "right")}) {
            room->addChild(watched(box, name));
            box->addChild(watched(make<Quad>(400, 400), "lid"));
        }
        right->setX(400);
    }
    Ref<DisplayObject> watched(const Ref<DisplayObject>& object, const std::string& name)
    {
        object->listen(TouchEvent::touched, unowned([this, name, raw = object.get()](Event& event) {
            if (static_cast<TouchEvent&>(event).touch(*raw, TouchPhase::ended))
                heard += name + " ";
        }));
        return object;
    }
    Ref<TapFilterOverlay> acceptLeft(TapFilterOverlay::Mode mode = TapFilterOverlay::Mode::taps)
    {
        const auto filter = make<TapFilterOverlay>(std::vector<Ref<DisplayObject>>{left}, mode);
        stage->addChild(filter);
        return filter;
    }

    Ref<Container> room = make<Container>(), left = make<Container>(), right = make<Container>();
    std::string heard;
};

TEST_F(TapFilter, passesOnOnlyWhatBeginsOverItsItems)
{
    const Ref<TapFilterOverlay> filter = acceptLeft();
    tap(right);
    drag(right, left);
    EXPECT_EQ(heard, "");
    drag(left, right);
    EXPECT_EQ(std::exchange(heard, ""), "lid left room ");

    filter->doNotBubble = true;
    tap(left);
    EXPECT_EQ(std::exchange(heard, ""), "left ");

    left->removeFromParent();
    tap(right);
    EXPECT_EQ(heard, "lid right room ") << "With its last item gone, the filter would trap the player.";
}

TEST_F(TapFilter, forDraggingItHasHoles)
{
    const Ref<TapFilterOverlay> filter = acceptLeft(TapFilterOverlay::Mode::drags);
    EXPECT_EQ(stage->hitTest({100, 100}), left);
    EXPECT_EQ(stage->hitTest({500, 100}), filter);
    resize(800, 1400);
    EXPECT_EQ(stage->hitTest({500, 1390}), filter);
}

TEST_F(TapFilter, letsEverythingThroughWhileTutorialsArePaused)
{
    const Ref<TapFilterOverlay> filter = acceptLeft();
    TutorialManager::instance()->pauseAllActiveTutorials();
    EXPECT_NE(stage->hitTest({500, 100}), filter);
    TutorialManager::instance()->resumeAllActiveTutorials();
    EXPECT_EQ(stage->hitTest({500, 100}), filter);
}

TEST(TapFilterOverlay, neverKeepsThePlayerFromTheRestartButton)
{
    RunningGame game;
    game.log.allow("BACKEND_ERROR");
    game.start();
    game.waitForFarm();
    game.player->stage->addChild(make<TapFilterOverlay>(std::vector<Ref<DisplayObject>>()));
    DialogUtil::instance()->errorDialog("BACKEND_ERROR");
    game.waitForDialog();
    game.player->tap("btnYes");
    EXPECT_FALSE(DialogUtil::instance()->isFatalDialogShowing());
}
