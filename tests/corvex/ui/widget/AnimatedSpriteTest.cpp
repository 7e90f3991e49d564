#include "corvex/ui/widget/AnimatedSprite.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/Corvex.h"
#include "stage/Display.h"
#include "stage/FrameClip.h"
#include "stage/FrameClock.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct AnimatedSpriteTest : UiTest {
    AnimatedSpriteTest()
    {
        for (const char* name : {"Smoke0002", "Smoke0001", "Smoke0003", "Spark01", "Spark02"})
            addTexture(name, name[6] == '0' ? 10 * (name[8] - '0') : 5, 10);
    }
    static void pass(double seconds) { Corvex::current()->display()->frameClock()->advanceTime(seconds); }
};

} // namespace

TEST_F(AnimatedSpriteTest, playsAllFramesOfItsNameInTheirOrder)
{
    auto smoke = make<AnimatedSprite>();
    int rounds = 0;
    smoke->setOnCompleteCallback(unowned([&] { ++rounds; }));
    smoke->setImage("Smoke0001");
    EXPECT_EQ(smoke->totalFrames(), 3);
    EXPECT_EQ(smoke->movieClip()->framesPerSecond(), 30);
    pass(2 / 30.0);
    EXPECT_EQ(smoke->movieClip()->currentFrame(), 2);
    EXPECT_EQ(smoke->movieClip()->texture()->width(), 30);
    pass(1 / 30.0);
    EXPECT_EQ(rounds, 1);

    smoke->setFps(0);
    pass(10);
    EXPECT_EQ(rounds, 1) << "It stands still.";
    smoke->gotoAndStop(1);
    smoke->setFps(30);
    pass(10);
    EXPECT_EQ(smoke->movieClip()->currentFrame(), 1);
}

TEST_F(AnimatedSpriteTest, holdsItsFramesAndGivesThemBack)
{
    const Ref<AssetManager> assets = AssetManager::instance();
    auto smoke = make<AnimatedSprite>();
    smoke->setImage("Smoke0001");
    const Ref<FrameClip> first = smoke->movieClip();
    smoke->setImage("Smoke0002"); // The same frames: they stay loaded although nobody else holds them.
    EXPECT_EQ(smoke->totalFrames(), 3);
    EXPECT_TRUE(first->isDisposed());
    EXPECT_EQ(smoke->numChildren(), 1);
    smoke->dispose();
    EXPECT_FALSE(assets->isAssetLoaded("Smoke0001"));
}

TEST_F(AnimatedSpriteTest, isBuiltFromLayouts)
{
    auto spark = as<AnimatedSprite>(build(R"({"classType": "AnimatedSprite", "id": "spark",
        "assetArray": ["Spark01"], "numDigitsInFrameIndex": 2})"));
    EXPECT_EQ(spark->totalFrames(), 2);
    EXPECT_EQ(spark->movieClip()->framesPerSecond(), 12);
    auto still = as<AnimatedSprite>(build(R"({"classType": "AnimatedSprite", "id": "spark",
        "asset": "Spark01", "assetArray": ["Spark01"], "numDigitsInFrameIndex": 2})"));
    EXPECT_FALSE(still->movieClip());
}
