#include "zezuvuro/ui/dialog/news/NewsDialog.h"

#include "tests/support/ScreenWorld.h"
#include "tests/support/ScriptedServices.h"
#include "zezuvuro/ui/dialog/news/MailListDialog.h"

#include <gtest/gtest.h>

namespace zezuvuro {

namespace {

/// With the mailing list switched on, and with these news in place of the game's own.
ScreenWorld::Options inviting(const Ref<device::System>& system, std::string_view newsItems)
{
    return {.beforeStart = [=](ScreenWorld& world) {
        world.device.system = system;
        world.backend->amend("service/getGameSettings", [](Value& reply) {
            reply["staticData"]["tweakables"].set("mailListEnabled", true);
            reply["staticData"]["tweakables"].set("mailListUrl", "https://example.com/signUp");
        });
        world.backend->amend(
            "service/getUserData", [=](Value& reply) { reply["messageOfTheDay"].set("items", parseJson(newsItems)); });
    }};
}

} // namespace

TEST(NewsDialog, comesOnceAndPagesThroughTheNews)
{
    ScreenWorld world({.hasGreetings = true});
    world.player()->hasAcceptedTermsOfService = true;
    world.backend->amend(
        "service/getUserData", [](Value& reply) { reply["messageOfTheDay"].set("messageId", "fresh"); });
    world.restart();
    world.waitFor<NewsDialog>();
    EXPECT_FALSE(world.isShown("buttonPrevious"));
    for (int page = 1; world.isShown("buttonNext"); ++page) {
        EXPECT_TRUE(world.isShown("itemImage"));
        world.picture(concat({"news_", page}));
        world.tap("buttonNext");
    }
    world.picture("news_last");
    EXPECT_EQ(world.text("itemTitle"), "Neighbour Has a Plan");
    world.pressBack();

    world.restart();
    world.pass(1);
    EXPECT_FALSE(world.shown<NewsDialog>());
}

TEST(NewsDialog, anAnswerRemovesTheInvitationWithItsDot)
{
    const auto system = make<device::ScriptedSystem>();
    ScreenWorld world(inviting(system, R"([{"title": "Hello", "message": "No picture.", "img": "gone.png"}])"));
    world.open<NewsDialog>();
    EXPECT_TRUE(world.isShown("loadingErrorText"));
    world.tap("newsPageDot");
    EXPECT_TRUE(world.isShown("itemImage"));
    world.picture("news_invitation");
    world.tap("mailListButtons/btnYes");
    EXPECT_EQ(system->openedLinks.size(), 1U);
    EXPECT_EQ(world.text("itemTitle"), "Hello");
    EXPECT_FALSE(world.isShown("newsPageDot"));
}

TEST(NewsDialog, withoutNewsTheAnswerClosesItAndThenAPlaceholderShows)
{
    ScreenWorld world(inviting(make<device::System>(), "[]"));
    int closings = 0;
    world.open<NewsDialog>(unowned([&] { ++closings; }));
    world.tap("mailListButtons/btnNo");
    EXPECT_EQ(closings, 1);
    world.open<NewsDialog>();
    EXPECT_EQ(world.text("itemTitle"), "No News");
}

TEST(MailListDialog, eachAnswerClosesItOnce)
{
    const struct {
        const char* button;
        std::string_view status;
        std::size_t links;
    } cases[] = {{"maybeButton", "", 0}, {"noButton", PlayerInfo::MAIL_STATUS_NEVER, 0}, {"yesButton", "", 1}};
    const auto system = make<device::ScriptedSystem>();
    ScreenWorld world(inviting(system, "[]"));
    for (const auto& [button, status, links] : cases) {
        int closings = 0;
        world.player()->setMailListStatus(PlayerInfo::MAIL_STATUS_SHOW);
        world.open<MailListDialog>(unowned([&] { ++closings; }));
        world.picture("mail_list");
        world.tap(button);
        EXPECT_EQ(closings, 1) << button;
        EXPECT_EQ(world.player()->mailListStatus(), status) << button;
        EXPECT_EQ(system->openedLinks.size(), links) << button;
    }
}

} // namespace zezuvuro
