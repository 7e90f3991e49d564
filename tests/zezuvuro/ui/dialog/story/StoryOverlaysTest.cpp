#include "corvex/ui/widget/AnimatedSprite.h"
#include "tests/support/MapWorld.h"
#include "tests/support/UiTest.h"
#include "zezuvuro/ui/action/TutorialHint.h"
#include "zezuvuro/ui/dialog/story/AnimationDialog.h"
#include "zezuvuro/ui/dialog/story/CharacterOverlay.h"

using namespace zezuvuro;

TEST(CharacterOverlay, theBubbleGrowsUpwardsWithItsTextAndShrinksAgain)
{
    ScreenWorld world;
    const auto overlay = world.open<CharacterOverlay>(CharacterOverlay::Request{.dialog = "Hello, dear.",
        .puppetFile = "assets/animations/shared/tutorial/olgaBig.pup",
        .animation = "regular_gesture"});
    const auto placeOf = [&](const char* item) { return world.find(item)->getBounds(world.stage()); };
    const Rectangle small = placeOf("characterOverlay/background");
    world.picture("character_overlay_short");

    overlay->setCharacterWithPuppet("tutorial/zodavBig", "regular_gesture");
    overlay->setDialog("This is your grow room, boss. The plants are bored already. Go and say hello!");
    world.pass(0.5);
    world.picture("character_overlay");
    const Rectangle large = placeOf("characterOverlay/background");
    EXPECT_LT(large.y, small.y);
    EXPECT_EQ(large.bottom(), small.bottom());
    EXPECT_GT(placeOf("continueButton").y, placeOf("dialogLabel").bottom());
    EXPECT_LT(placeOf("continueButton").bottom(), large.bottom());

    overlay->setCharacterWithTexture("character_zodav");
    overlay->setDialog("Hello, dear.");
    world.picture("character_overlay_portrait");
    EXPECT_EQ(placeOf("characterOverlay/background"), small);
}

TEST(CharacterOverlay, aTapOnTheButtonOrTheBubbleContinuesOnce)
{
    ScreenWorld world;
    for (const char* target : {"continueButton", "dialogLabel"}) {
        int continued = 0;
        world.open<CharacterOverlay>(
            CharacterOverlay::Request{.dialog = "Hello.", .onContinue = unowned([&] { ++continued; })});
        world.tap({400, 300});
        EXPECT_EQ(continued, 0);
        world.tap(target);
        EXPECT_EQ(continued, 1) << target;
        EXPECT_FALSE(world.shown<CharacterOverlay>());
    }
}

TEST(CharacterOverlay, leavesWhatItTalksAboutInTheLight)
{
    MapWorld world;
    const Ref<DisplayObject> house = world.tile("growOp")->button();
    world.open<CharacterOverlay>(CharacterOverlay::Request{.dialog = "Shall we?", .answer = "Yes!", .subject = house});
    EXPECT_EQ(world.text("continueButton"), "Yes!");
    const Rectangle lit = world.find("spotlight/hole")->getBounds(world.stage());
    const Rectangle area = shownBounds(house, CountedParts::touchable);
    EXPECT_TRUE(lit.contains(area.center()));
    EXPECT_GT(lit.width, area.width);
    world.picture("character_overlay_lit");
    world.tap(area.center()); // It only looks free.
    EXPECT_TRUE(world.shown<CharacterOverlay>());
}

TEST(CharacterOverlay, keepsItInTheLightWhenTheWindowGrows)
{
    MapWorld world;
    const Ref<DisplayObject> house = world.tile("growOp")->button();
    world.open<CharacterOverlay>(CharacterOverlay::Request{.dialog = "Shall we?", .subject = house});
    as<device::TestWindow>(world.device.window)->resize(1280, 1280);
    world.pass(1);
    const Rectangle lit = world.find("spotlight/hole")->getBounds(world.stage());
    EXPECT_LT(lit.center().distanceTo(shownBounds(house, CountedParts::touchable).center()), 5);
}

TEST(CharacterOverlay, leavesTheBackKeyToTheMap)
{
    ScreenWorld world;
    world.open<CharacterOverlay>(CharacterOverlay::Request{.dialog = "Hello."});
    world.pressBack();
    EXPECT_TRUE(world.showsText("Closing Time?")) << world.describe();
    world.tap("btnNo");
    EXPECT_TRUE(world.shown<CharacterOverlay>());
}

TEST(AnimationDialog, playsAllFramesOfItsSeriesUntilThePlayerContinues)
{
    ScreenWorld world;
    for (const char* frame : {"Smoke0001", "Smoke0002", "Smoke0003"})
        TestUi::addTexture(frame, 400, 400);
    int continued = 0;
    world.open<AnimationDialog>("Smoke0001", unowned([&] { ++continued; }));
    EXPECT_EQ(world.shown<AnimatedSprite>()->totalFrames(), 3);
    EXPECT_EQ(world.pointOf("animatedSprite"), (Point{400, 640}));
    world.pressBack();
    EXPECT_EQ(continued, 0);
    world.tap("continueButton");
    EXPECT_EQ(continued, 1);
}
