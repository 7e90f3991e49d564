#include "base/Json.h"
#include "tests/support/RoomWorld.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeItem.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeScreen.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HelpRewardDialog.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"
#include "zezuvuro/ui/screen/karmaScreen/LeaderboardPanel.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::HasSubstr;

namespace {

/// One player's game, from its start until they put the phone away.
struct Game : RoomWorld {
    using RoomWorld::RoomWorld;

    void type(const std::string& text)
    {
        hand().type(text);
        hand().pressKey(device::Key::enter);
        pass(settleSeconds);
    }
    void openBudBook()
    {
        tap("smartPhoneIcon");
        tap("redOrovButton");
        waitFor<RedOrovScreen>();
    }
    void takeName(const std::string& name)
    {
        openBudBook();
        tap("player/portrait");
        tap("editUsernameButton");
        tap("nameInput");
        type(name);
        tap("confirmButton");
        EXPECT_EQ(text("usernameText"), name);
        pressBack();
    }
    /// Everything that is in the stash, for the highest price.
    void sellAll(const char* slot, const char* itemButton, bool isAdvertised)
    {
        tap(slot);
        tap(itemButton);
        hand().press(pointOf("amountSelector/plus"));
        pass(6);
        hand().release();
        if (isAdvertised)
            tap("advertButton");
        tap("createButton");
    }
    void openKarma()
    {
        tap("karmaButton");
        while (showsText("Got It!")) // The first time, Zodav explains the contest.
            tap(withText("Got It!"));
        waitFor<KarmaScreen>();
    }
    /// From the grow room of another farm.
    void goHomeByButtons()
    {
        tap("returnButton");
        pass(3);
        tap("homeButton");
        waitUntil([] { return !CoreEngine::isVisiting(); });
        pass(3);
    }
    void putAway()
    {
        bool isSaved = false;
        SaveManager::instance()->saveThen(unowned([&] { isSaved = true; }));
        waitUntil([&] { return isSaved; });
    }
};

constexpr std::string_view privateKeys[] = {"coins", "zizazuvi", "stash", "storage", "giftItems", "jobList",
    "questInfo", "followingIds", "purchaseCount", "purchaseManager", "randomSeed", "settings", "viewedMessageIds"};

/// The player's own record comes with their session key.
void expectNoPrivateKeys(const Value& reply)
{
    if (reply.isRecord() && reply.has("sessionKey"))
        return;
    for (const std::string_view key : privateKeys)
        EXPECT_FALSE(reply.isRecord() && reply.has(key)) << key;
    for (const auto& [key, member] : reply.entries())
        expectNoPrivateKeys(member);
}

struct TwoPlayers : testing::Test {
    std::unique_ptr<Game> play(const std::string& device, const std::string& farm = "")
    {
        backend->amend("", [other = device == annasPhone ? bertsPhone : annasPhone](const Value& reply) {
            if (reply.has("staticData"))
                return;
            expectNoPrivateKeys(reply);
            EXPECT_THAT(toJson(reply), Not(HasSubstr(other)));
        });
        return std::make_unique<Game>(ScreenWorld::Options{.farm = farm, .deviceId = device, .backend = backend});
    }

    const std::string annasPhone = "phone of anna", bertsPhone = "phone of bert";
    const Ref<InProcessBackend> backend = make<InProcessBackend>();
};

TEST_F(TwoPlayers, meetHelpTradeWriteAndCompete)
{
    backend->nowMillis += 4.6 * 86400'000; // The contest of the market days is running.
    {
        const auto anna = play(annasPhone,
            "level 18\nbuild dispensary\nbuild stash\nbuild stash\ngive stash bread 13\ngive stash milk 13\n"
            "give currency coins 5000");
        anna->takeName("Anna");
        anna->pressBack();
        anna->tapTile(anna->tile("dispensary"));
        anna->waitFor<DispensaryScreen>();
        anna->sellAll("slot0", "bread/button", true);
        anna->sellAll("slot1", "milk/button", false);
        anna->picture("two_1_shop");
        anna->tap("closeButton");
        anna->enter();
        anna->sow("Bossy Basil");
        anna->putAway();
    }
    {
        const auto bert = play(bertsPhone, "level 12\ngive currency coins 5000\nbuild stash\nbuild stash");
        bert->takeName("Bert");
        bert->tap("followingToggle");
        bert->tap("searchButton");
        bert->type("anna");
        bert->tap("friendCard/portrait");
        bert->tap("actions/followToggle");
        bert->picture("two_2_follow");
        bert->tap("footer/visitButton");
        bert->waitUntil([] { return CoreEngine::isVisiting(); });
        bert->pass(3);
        bert->picture("two_3_visit");
        bert->enter();
        if (bert->tool() == TOOL_SPIDER_MITE)
            bert->useTool();
        bert->useTool();
        bert->waitFor<HelpRewardDialog>();
        bert->tap("confirmButton");
        bert->goHomeByButtons();

        bert->tap("smartPhoneIcon");
        bert->tap("deruvaDazeButton");
        bert->waitFor<DeruvaDazeScreen>();
        bert->tap("refreshButton");
        bert->tap(bert->withText("Anna"));
        bert->waitFor<DispensaryScreen>();
        bert->tap("slot0");
        bert->tap("slot1");
        bert->picture("two_4_bought");
        bert->tap("closeButton");
        bert->pass(3);
        EXPECT_EQ(bert->player()->getNumOfStashItem("bread"), 13);
        EXPECT_EQ(bert->player()->getNumOfStashItem("milk"), 13);
        for (int plants = 0; plants < 7; ++plants) // Helping others as well is enough for a cup.
            globalEvents()->dispatch(Events::PLANT_HELP_OFFERED, Value::record({{"type", "giggle_mint"}}));
        bert->putAway();
    }
    {
        const auto anna = play(annasPhone);
        const double coins = anna->player()->coins();
        anna->tapTile(anna->tile("dispensary"));
        anna->waitFor<DispensaryScreen>();
        EXPECT_EQ(anna->text("slot0/buyerName"), "Bert");
        anna->picture("two_5_sold");
        anna->tap("slot0");
        anna->tap("slot1");
        EXPECT_GT(anna->player()->coins(), coins + 400);
        anna->tap("closeButton");
        anna->keepMitesAway();
        anna->enter();
        anna->useTool();
        EXPECT_EQ(anna->plot()->currentYield(), 1);

        anna->openBudBook();
        anna->tap("followersToggle");
        anna->tap("friendCard/portrait");
        anna->tap("actions/followToggle");
        anna->pressBack();
        anna->putAway();
    }
    {
        const auto bert = play(bertsPhone);
        bert->openBudBook();
        bert->tap("followersToggle");
        bert->tap("friendCard/portrait");
        bert->tap("actions/messageButton");
        bert->tap("typeMessageBox");
        bert->type("Your bread is lovely.");
        bert->pressBack();
        bert->pressBack();
        bert->pressBack();

        bert->openKarma();
        bert->tap("leaderboardTabButton");
        EXPECT_EQ(bert->allShown<LeaderboardPanel>().size(), 2U);
        bert->picture("two_6_leaderboard");
        bert->pressBack();
        bert->putAway();
    }
    {
        const auto anna = play(annasPhone);
        anna->openBudBook();
        anna->tap("messagesToggle");
        anna->tap("messageUserCard/nameField");
        EXPECT_TRUE(anna->showsText("Your bread is lovely."));
        anna->picture("two_7_message");
        anna->tap("blockButton");
        anna->tap("reason0");
        anna->tap("btnYes");
        anna->putAway();
    }
    const auto bert = play(bertsPhone);
    bert->openBudBook();
    bert->tap("followingToggle");
    bert->tap("friendCard/portrait");
    bert->tap("actions/messageButton");
    EXPECT_FALSE(bert->shown<MessageScreen>());
    bert->picture("two_8_blocked");
    bert->pressBack();
    bert->pressBack();
    bert->restart(secondsLeft(KarmaManager::instance()->contestTimer()) + 1);
    const double coins = bert->player()->coins();
    bert->openKarma();
    bert->picture("two_9_result");
    for (int tap = 0; tap < 4 && bert->isShown("FFButton"); ++tap)
        bert->tap("FFButton");
    bert->pass(1);
    bert->tap("claimButton");
    bert->restart();
    EXPECT_EQ(bert->player()->coins(), coins + 400);
    EXPECT_EQ(bert->player()->karmaTrophies["bronze"], 1);
}

} // namespace
