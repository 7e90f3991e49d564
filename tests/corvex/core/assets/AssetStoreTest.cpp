#include "tests/corvex/core/assets/AssetsFixture.h"

#include "stage/TextureAtlas.h"
#include "tests/support/LocalServer.h"

#include <gmock/gmock.h>

using namespace corvex;
using testing::ElementsAre;

struct AssetStoreTest : AssetsFixture {};

TEST_F(AssetStoreTest, findsTexturesByTheirOwnNamesAndThroughTheirAtlas)
{
    writeAtlas("ui/icons", {"coin", "gem"});
    writePicture("ui/frame10.png");
    writePicture("ui/Frame2.png");
    EXPECT_EQ(loadNow({"ui/icons.png", "ui/icons.xml", "ui/frame10.png", "ui/Frame2.png"}), "loaded ");

    for (const char* name : {"coin", "ui/icons.png:gem", "ui/icons.png", "ui/icons.atf", "ui/frame10.png"})
        EXPECT_TRUE(assets->hasTexture(name)) << name;
    for (const char* name : {"", "ui/icons.png:", "ui/icons.png:frame", "http://example.com/x.png", "ui/icons.xml"})
        EXPECT_FALSE(assets->hasTexture(name)) << name;
    const char* gem = "ui/icons.png:gem";
    EXPECT_EQ(assets->getAssetReference(gem)->getTexture(gem), assets->getTexture(gem));
    EXPECT_THAT(assets->getTextureNames("ui/f"), ElementsAre("ui/frame10.png"));
    EXPECT_THAT(assets->getTextureNames("ui/"), ElementsAre("ui/frame10.png", "ui/Frame2.png"));
    EXPECT_THAT(assets->getTextureNames("ui/icons.png:g"), ElementsAre("ui/icons.png:gem"));
    EXPECT_THAT(assets->getTextureNames(":"), ElementsAre("ui/icons.png:coin", "ui/icons.png:gem"));

    LogRecorder log;
    EXPECT_FALSE(assets->getTexture("no/such.atf"));
    EXPECT_TRUE(log.has("Error: Failed getting texture: no/such.png"));
}

TEST_F(AssetStoreTest, unloadsAnAtlasWithItsLastSpriteAndCanLoadItAgain)
{
    writeAtlas("ui/icons", {"coin", "gem"});
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(loadNow({"ui/icons.png", "ui/icons.xml"}), "loaded ");
        Ref<AssetReference> coin = assets->getAssetReference("coin");
        Ref<AssetReference> gem = assets->getAssetReference("gem");
        EXPECT_EQ(coin, gem);
        const Ref<stage::Texture> shown = coin->getTexture("coin");
        coin->decrementReference();
        EXPECT_TRUE(gem->getTexture("gem"));
        gem->decrementReference();
        EXPECT_FALSE(gem->getTexture("gem"));
        EXPECT_FALSE(assets->hasTexture("coin"));
        EXPECT_EQ(assets->atlasCount(), 0);
        EXPECT_EQ(shown->width(), 8); // Whoever still draws it can go on.
    }
}

TEST_F(AssetStoreTest, leavesTheSpritesOfOtherAtlasesWhenOneGoes)
{
    writeAtlas("a", {"coin"});
    writeAtlas("b", {"coin"});
    EXPECT_EQ(loadNow({"a.png", "a.xml", "b.png", "b.xml"}), "loaded ");
    const Ref<stage::Texture> newest = assets->getAtlas("b.png")->getTexture("coin");
    EXPECT_EQ(assets->getTexture("coin"), newest);
    assets->unloadAssets({"no/such.png", "a.png"});
    EXPECT_EQ(assets->getTexture("coin"), newest);
}

TEST_F(AssetStoreTest, unloadsWhenAllHaveGivenBackWhatTheyTook)
{
    writePicture("v1.2/frame.png");
    loadNow({"v1.2/frame.png"});
    Ref<AssetReference> reference = assets->getAssetReference("v1.2/frame.png");
    reference->decrementReference(AssetReference::Unused::keep);
    EXPECT_TRUE(assets->isAssetLoaded("v1.2/frame.png"));
    assets->getAssetReference("v1.2/frame.png")->decrementReference();
    EXPECT_FALSE(assets->isAssetLoaded("v1.2/frame.png"));

    // The old reference has no say over what is loaded under the name now.
    loadNow({"v1.2/frame.png"});
    reference->decrementReference();
    EXPECT_TRUE(assets->isAssetLoaded("v1.2/frame.png"));
}

TEST_F(AssetStoreTest, throwsAKnownErrorForWhatIsNotLoaded)
{
    try {
        assets->getAssetReference("portraits/<platform>/1.atf");
        FAIL();
    } catch (const Error& error) {
        EXPECT_EQ(error.number(), 10000);
        EXPECT_THAT(error.message(),
            testing::StartsWith("AssetManager :: Asset reference for  [ portraits/shared/1.png ] is null! ["));
    }
}

TEST_F(AssetStoreTest, keepsToTheFolderThatAPathWasResolvedWith)
{
    CorvexProperties& properties = Corvex::properties();
    EXPECT_EQ(assets->getCleanedAssetPath("textures/<platform>/a.atf"), "textures/shared/a.png");
    properties.addContentScale(1, 800, "mobile", "hd");
    properties.updateContentScale();
    EXPECT_EQ(assets->getCleanedAssetPath("textures/<platform>/a.atf"), "textures/shared/a.png");
    EXPECT_EQ(assets->getCleanedAssetPath("textures/<platform>/b.atf"), "textures/mobile/b.png");

    properties.disableATFTextures = false;
    properties.disableATFTexturesForPaths = {"textures/<platform>/c.atf"};
    EXPECT_EQ(assets->getCleanedAssetPath("textures/<platform>/c.atf"), "textures/mobile/c.png");
    EXPECT_EQ(assets->getCleanedAssetPath("textures/<platform>/d.atf"), "textures/mobile/d.atf");
}

TEST_F(AssetStoreTest, thePortOfAnAddressIsNoSpriteName)
{
    device::LocalServer server;
    server.answer("/face.png", {.body = device::encodePng({1, 1, {0, 0, 0, 0}}), .contentType = "image/png"});
    EXPECT_EQ(loadNow({server.url("/face.png")}), "loaded ");
    EXPECT_TRUE(assets->hasTexture(server.url("/face.png")));
}
