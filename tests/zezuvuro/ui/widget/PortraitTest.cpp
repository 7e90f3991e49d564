#include "zezuvuro/ui/widget/Portrait.h"
#include "device/Image.h"
#include "tests/zezuvuro/ui/widget/FigureSheet.h"
#include "zezuvuro/ui/widget/LevelDisplay.h"
#include "zezuvuro/ui/widget/WebPicture.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

const std::string deadAddress = "https://127.0.0.1:1/face.png";

std::string pngOfWidth(int width)
{
    return device::encodePng({width, 1, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * 4, 255)});
}

} // namespace

TEST(Portrait, showsOnlyPicturesThatAreAllowedAndNotHidden)
{
    const struct {
        const char* picture;
        Portrait::Options options;
        bool ownAvatarIsHidden;
        const char* shown;
    } cases[] = {
        {"avatar1", {.showCrown = true}, false, "avatar1"},
        {"avatar2", {.hideRedorovAvatar = true}, false, "profilePic"},
        {"avatar3", {}, true, "profilePic"},
        {"avatar4", {.hideRedorovAvatar = false}, true, "avatar4"},
        {"avatar12", {.bypassHideRedorovAvatar = true}, true, "avatar12"},
        {"ZodavProfilePic", {.hideRedorovAvatar = true}, true, "ZodavProfilePic"},
        {"", {}, false, "profilePic"},
        {"mark_gem", {}, false, "profilePic"},
        {"http://127.0.0.1/face.png", {}, false, "profilePic"},
        {"//etc/face.png", {}, false, "profilePic"},
    };
    FigureSheet sheet;
    int place = 0;
    Ref<Portrait> portrait;
    for (const auto& each : cases) {
        portrait = sheet.build<Portrait>("portrait", 30 + place % 6 * 126, 100 + place / 6 * 150);
        ++place;
        portrait->load("avatar7", {.hideRedorovAvatar = false});
        sheet.player()->hideRedorovAvatar = each.ownAvatarIsHidden;
        portrait->load(each.picture, each.options);
        EXPECT_EQ(portrait->pictureAsset(), each.shown) << each.picture;
    }
    portrait->load("avatar5", {.showCrown = true});
    portrait->setBlocked(true);
    EXPECT_FALSE(portrait->getLayoutItem("emeraldCrown")->visible());
    sheet.build<LevelDisplay>("levelDisplay", 96, 160)->setText("23");
    sheet.picture("portraits");
}

TEST(Portrait, neverKeepsAnotherPlayersFaceAndTriesAFailedPictureAgain)
{
    FigureSheet sheet;
    const auto portrait = sheet.build<Portrait>("portrait");
    for (int attempt = 0; attempt < 2; ++attempt) {
        portrait->load("avatar1", {});
        portrait->load(deadAddress, {});
        EXPECT_EQ(portrait->pictureAsset(), deadAddress);
        sheet.device.runUntil([&] { return portrait->pictureAsset() == "profilePic"; });
    }
}

TEST(Portrait, sharesAWebPictureUntilTheLastOneLetsGo)
{
    FigureSheet sheet;
    const auto first = sheet.build<Portrait>("portrait");
    const auto second = sheet.build<Portrait>("portrait");
    first->load(deadAddress, {});
    second->load(deadAddress, {});
    const WeakRef<WebPicture> picture = WebPicture::get(deadAddress);
    first->removeFromParent(Then::dispose);
    EXPECT_TRUE(picture);
    second->load("avatar1", {});
    EXPECT_FALSE(picture);
    sheet.pass(0.1);
    EXPECT_EQ(second->pictureAsset(), "avatar1");
}

TEST(Portrait, aTapCallsTheCallersFunctionOnlyWhileItIsALink)
{
    FigureSheet sheet;
    int taps = 0;
    const auto portrait = sheet.build<Portrait>("portrait");
    for (const bool isLink : {true, false}) {
        portrait->setOpensUserProfileScreen(
            {.opensUserProfile = isLink, .onTriggeredInsteadOfOpen = unowned([&] { ++taps; })});
        sheet.tap("portrait/frame");
        EXPECT_EQ(taps, 1);
    }
}

TEST(WebPicture, decodesOnlySmallPngsAndJpegs)
{
    EXPECT_EQ(WebPicture::decode(pngOfWidth(WebPicture::MAX_SIDE), "face").width, 1024);
    EXPECT_THROW(WebPicture::decode(pngOfWidth(WebPicture::MAX_SIDE + 1), "face"), Error);
    EXPECT_THROW(WebPicture::decode("GIF89a, of a size that nobody checked", "face"), Error);
}
