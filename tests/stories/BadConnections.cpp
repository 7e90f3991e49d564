#include "tests/support/MapWorld.h"
#include "tests/support/OtherPlayer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeItem.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeScreen.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"
#include "zezuvuro/ui/screen/karmaScreen/LeaderboardPanel.h"
#include "zezuvuro/ui/screen/redOrovScreen/LocalUserProfileScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/RemoteUserProfileScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;
using Trouble = InProcessBackend::Trouble;

namespace {

/// "myself", whose neighbour "olga" follows them, sells bread, and has a thirsty plant.
struct Neighbours : MapWorld {
    Neighbours()
        : MapWorld("level 12\ngive currency coins 5000\ngive currency zizazuvi 50\nbuild dispensary\nbuild stash\n"
                   "give stash flour 3\ngive stash milk 2")
    {
        olga.ask("addFollower", {{"followingId", player()->internalId()}});
        olga.save(R"({"messagingPermission": 1, "growOpFloors": [{"plotList": [{"plantId": "giggle_mint"}]}]})");
        olga.sell("bread", 2, 100, true);
        startCoins = player()->coins();
    }

    void enter(const std::string& typed)
    {
        hand().type(typed);
        hand().pressKey(device::Key::enter);
        pass(settleSeconds);
    }
    void openOlgasProfile()
    {
        open<RedOrovScreen>();
        tap("followersToggle");
        tap("friendCard/portrait");
        waitFor<RemoteUserProfileScreen>();
    }
    void visitOlga()
    {
        loadAndVisitFriend({.platformId = concat({olga.uid}), .platform = "player"});
        pass(3);
    }
    void sell(const char* itemButton)
    {
        tap("slot0");
        tap(itemButton);
        tap("advertButton");
        tap("createButton");
    }
    void takeBack()
    {
        if (!isShown("slot0/priceTag"))
            return;
        tap("slot0");
        tap("moveButton");
    }
    int stash(const char* itemId) const { return player()->getNumOfStashItem(itemId); }
    std::size_t olgasFollowers() const { return olga.ask("getFollowers")["followers"].size(); }
    int olgasPendingActions(std::string_view type) const
    {
        int count = 0;
        for (const auto& [id, action] : olga.ask("getPendingActions")["pendingActions"].entries())
            count += action["actionIdentifier"]["type"] == type;
        return count;
    }
    /// By the screens' own buttons or the back key.
    void goToFarm()
    {
        for (int step = 0; step < 12; ++step) {
            const auto isOpen = [](std::string_view layer) {
                return ScreenManager::instance()->getCurrentScreen(layer) != nullptr;
            };
            if (isShown("btnYes") && !isShown("btnNo"))
                tap("btnYes");
            else if (isOpen(SCREEN_LAYER_CONFIRMATION) || isOpen(ScreenManager::SCREEN_LAYER_DIALOG)
                || isOpen(SCREEN_LAYER_SCREENS))
                pressBack();
            else if (CoreEngine::isVisiting())
                tap("homeButton");
            else
                return;
            pass(2);
        }
        ADD_FAILURE() << "There is no way back to the farm.\n" << describe();
    }

    OtherPlayer olga{backend, "olga", R"({"level": 12})"};
    double startCoins = 0;
};

/// Something that players do with each other, and the services that it needs. `act` is tried on a bad connection, where
/// no screen may wait for ever, and again on a good one. Then it has happened exactly once.
struct Deed {
    std::vector<std::string> services;
    void (*act)(Neighbours& world);
    bool (*isDoneOnce)(Neighbours& world);
};

const Deed deeds[] = {
    {{"addProfileName"},
        [](Neighbours& world) {
            world.open<LocalUserProfileScreen>();
            world.tap("editUsernameButton");
            world.tap("nameInput");
            world.enter("myself");
            world.tap("confirmButton");
        },
        [](Neighbours& world) { return world.player()->profileName == "myself"; }},
    {{"getFriendsData", "getFollowers"},
        [](Neighbours& world) {
            world.open<RedOrovScreen>();
            world.tap("followersToggle");
        },
        [](Neighbours& world) { return world.text("friendCard/nameField") == "Olga"; }},
    {{"getUserByName"},
        [](Neighbours& world) {
            world.open<RedOrovScreen>();
            world.tap("followingToggle");
            world.tap("searchButton");
            world.enter("olga");
        },
        [](Neighbours& world) { return world.showsText("Olga"); }},
    {{"addFollower"},
        [](Neighbours& world) {
            world.openOlgasProfile();
            world.tap("actions/followToggle");
        },
        [](Neighbours& world) { return world.player()->following.size() == 1 && world.olgasFollowers() == 1; }},
    {{"getFriendsData", "getFollowing"},
        [](Neighbours& world) {
            world.open<RedOrovScreen>();
            world.tap("followingToggle");
        },
        [](Neighbours& world) { return world.text("friendCard/nameField") == "Olga"; }},
    {{"removeFollower"},
        [](Neighbours& world) {
            world.openOlgasProfile();
            world.tap("actions/followToggle");
        },
        [](Neighbours& world) { return world.player()->following.empty() && world.olgasFollowers() == 0; }},
    {{"updateConversations"},
        [](Neighbours& world) {
            world.openOlgasProfile();
            world.tap("actions/messageButton");
            if (world.shown<MessageItem>() || world.isShown("unsentText"))
                return; // The game sends it again by itself.
            world.tap("typeMessageBox");
            world.enter("hi");
        },
        [](Neighbours& world) { return world.olga.mailWith(world.player()->internalId()) == "hi"; }},
    {{"getFriendData"}, [](Neighbours& world) { world.visitOlga(); },
        [](Neighbours&) { return CoreEngine::isVisiting(); }},
    {{"getDeruvaDaze"},
        [](Neighbours& world) {
            world.open<DeruvaDazeScreen>();
            if (world.find<ButtonBase>("refreshButton")->enabled())
                world.tap("refreshButton");
            world.pass(4);                              // It tries a failed refresh again by itself.
            world.startCoins = world.player()->coins(); // Only the first refresh of a day is free.
        },
        [](Neighbours& world) { return world.allShown<DeruvaDazeItem>().size() == 2; }},
    {{"setPendingAction"},
        [](Neighbours& world) {
            world.visitOlga();
            world.open<DispensaryScreen>();
            if (world.isShown("slot0/priceTag"))
                world.tap("slot0");
        },
        [](Neighbours& world) {
            const double cost = Trade::priceWithTax(*ItemData::getItemData("bread"), 100);
            return world.stash("bread") == 2 && world.player()->coins() == world.startCoins - cost
                && world.olgasPendingActions("sale") == 1;
        }},
    {{"setPendingAction"},
        [](Neighbours& world) {
            world.visitOlga();
            CoreEngine::visitingFriendInfo()->getPlotInfo(FloorIndex(0), 0)->offerHelp();
            world.pass(0.1);
        },
        [](Neighbours& world) { return world.olgasPendingActions("helpPlant") == 1; }},
    {{"createAd"},
        [](Neighbours& world) {
            world.open<DispensaryScreen>();
            if (!world.isShown("slot0/priceTag"))
                world.sell("flour/button");
        },
        [](Neighbours& world) { return world.stash("flour") == 2 && world.text("slot0/amount") == "x1"; }},
    {{"getPendingActions"},
        [](Neighbours& world) {
            world.open<DispensaryScreen>();
            world.takeBack();
        },
        [](Neighbours& world) { return world.stash("flour") == 3 && !world.isShown("slot0/priceTag"); }},
    {{"deleteAd"},
        [](Neighbours& world) {
            world.open<DispensaryScreen>();
            world.player()->dispensary()->adCooldown()->fastForward();
            world.sell("milk/button");
            world.takeBack();
        },
        [](Neighbours& world) {
            return world.stash("milk") == 2 && world.olga.ask("getDeruvaDaze")["list"].size() == 0;
        }},
    {{"retrieveLeaderboard"},
        [](Neighbours& world) {
            world.open<KarmaScreen>(world.player());
            world.tap("leaderboardTabButton");
        },
        [](Neighbours& world) { return world.allShown<LeaderboardPanel>().size() == 2; }},
    {{"getUserSummaries"},
        [](Neighbours& world) {
            world.open<KarmaScreen>(world.player());
            world.tap("leaderboardTabButton");
            world.tap("noneLeaderboardPanel/portrait");
        },
        [](Neighbours& world) { return world.shown<RemoteUserProfileScreen>() != nullptr; }},
    {{"blockReason"},
        [](Neighbours& world) {
            world.openOlgasProfile();
            if (world.player()->userIsBlocked(world.olga.uid))
                return;
            world.tap("footer/blockButton");
            world.tap("reason1");
            world.tap("btnYes");
        },
        [](Neighbours& world) {
            world.skip(10); // The next save repeats what the request has not told.
            world.pass(1);
            return world.olga.ask("getUserByName", {{"profileName", "myself"}})["user"]["blockedUsers"].size() == 1;
        }},
    {{"saveUserData"},
        [](Neighbours& world) {
            world.player()->setFarmName("Mint Hill");
            SaveManager::instance()->save(true);
            world.pass(1);
        },
        [](Neighbours& world) {
            return world.olga.ask("getUserByName", {{"profileName", "myself"}})["user"]["farmName"] == "Mint Hill";
        }},
};

struct BadConnections : testing::TestWithParam<Trouble> {};

TEST_P(BadConnections, loseAndDoubleNothingAndLetNoScreenWait)
{
    Neighbours world;
    for (const char* error : {"Error loading friend data", "Error buying item from friend", "BUY_FROM_FRIEND_ERROR"})
        world.log.allow(error);
    for (const Deed& deed : deeds) {
        SCOPED_TRACE(deed.services.back());
        const auto setTrouble = [&](Trouble trouble) {
            for (const std::string& service : deed.services)
                world.backend->setTrouble("service/" + service, trouble);
        };
        setTrouble(GetParam());
        deed.act(world);
        world.pass(16);
        for (const char* sign : {"waitingOverlay", "waiting", "spinner"})
            EXPECT_FALSE(world.isShown(sign)) << sign;
        world.goToFarm();
        setTrouble(Trouble::none);
        deed.act(world);
        EXPECT_TRUE(deed.isDoneOnce(world)) << world.describe();
        world.goToFarm();
    }
}

INSTANTIATE_TEST_SUITE_P(Both, BadConnections, testing::Values(Trouble::noConnection, Trouble::replyLost));

} // namespace
