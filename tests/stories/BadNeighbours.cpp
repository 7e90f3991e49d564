#include "base/Json.h"
#include "corvex/data/LayoutData.h"
#include "tests/support/KarmaWorld.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeScreen.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

/// What others have typed or saved. The checks of ScreenWorld run on every screen that shows it.
struct Neighbour {
    const char* name; ///< Without one, the farm's name stands in its place.
    std::string text; ///< Their farm's name, status and message.
    const char* record = "{}";
};

const Neighbour neighbours[] = {
    {"wwwwwwwwwwwwwwwwwwww", std::string(1000, 'w')},
    {"", std::string(1000, 'w')},
    {"inserts", "{count} {name} {0} %s %n <b>\\u0041"},
    {"", "\n\n\t\r\n line \n\n\n\n\n\n\n\n\n\n\n\n\n\n\n\n\n\n end"},
    {"letters", "\U0001F469\u200D\U0001F33E \u519C\u573A \u0645\u0632\u0631\u0639\u0629 \u202Eabc"},
    {"numbers", "9",
        R"({"level": 1e300, "population": -2147483648, "friendCount": 2147483647, "karmaTrophies": {"emerald": 1e9},
            "hideRedorovAvatar": "x", "messagingPermission": 77})"},
    {"shapes", "",
        R"({"level": [], "population": {}, "farmName": ["x"], "status": {"a": 1}, "karmaTrophies": 5,
            "blockedUsers": "all", "socialActions": [[]]})"},
};

struct BadNeighbours : testing::Test {
    BadNeighbours()
    {
        for (const char* typed : {"has an unfilled insert", "has a letter that the font lacks"})
            world.log.allow(typed);
        world.player()->setMessagingPermission(PlayerInfo::MESSAGING_PERMISSION_ALL);
        world.restart();
    }

    /// They follow, write, buy, advertise, and win the contest.
    int meet(const Neighbour& neighbour)
    {
        const Ref<DispensarySlotInfo> slot = world.player()->dispensary()->slots().front();
        slot->reset();
        slot->addSaleItem("bread", 1, 1, false);
        Value sale = slot->batch();
        sale.set("slot", 0);
        sale.set("type", "sale");
        world.restart();

        const Value typed = Value::record({{"farmName", neighbour.text}, {"status", neighbour.text}, {"level", 12}});
        OtherPlayer other(world.backend, neighbour.name, toJson(typed));
        other.save(R"({"karmaInfo": {"contest": {"contestId": 0}}, "karma": 2147483647})");
        other.sell("bread", 2147483647, 2147483647, true);
        other.sell("bread", 9999, 9999999, true);
        other.save(neighbour.record);
        other.ask("addFollower", {{"followingId", world.player()->internalId()}});
        other.write(world.player()->internalId(), neighbour.text);
        other.buy(world.player()->internalId(), sale);
        world.kill();
        return other.uid;
    }

    KarmaWorld world;
};

TEST_F(BadNeighbours, areShownOnEveryScreenWithoutHarm)
{
    for (const Neighbour& neighbour : neighbours) {
        SCOPED_TRACE(concat({neighbour.name, ": ", neighbour.text.substr(0, 40)}));
        const int uid = meet(neighbour);
        const auto picture = [&](const char* name) {
            world.picture(concat({"bad_", &neighbour - neighbours, "_", name}));
        };
        world.open<RedOrovScreen>();
        world.tap("followersToggle");
        picture("followers");
        world.tap("friendCard/portrait");
        picture("profile");
        world.pressBack();
        world.tap("messagesToggle");
        picture("messages");
        if (world.isShown("messageUserCard")) {
            world.tap("messageUserCard/nameField");
            world.waitFor<MessageScreen>();
            picture("chat");
            world.pressBack();
        }
        world.pressBack();
        world.open<KarmaScreen>(world.player());
        world.tap("leaderboardTabButton");
        picture("leaderboard");
        world.pressBack();
        world.open<DispensaryScreen>();
        picture("buyer");
        world.pressBack();
        world.open<DeruvaDazeScreen>();
        world.tap("refreshButton");
        picture("list");
        world.pressBack();
        loadAndVisitFriend({.platformId = concat({uid}), .platform = "player"});
        world.pass(3);
        ASSERT_TRUE(CoreEngine::isVisiting()) << world.describe();
        picture("visit");
        world.open<DispensaryScreen>();
        picture("shop");
    }
}

TEST_F(BadNeighbours, aFarmThatCannotBeShownOnlyEndsTheVisit)
{
    const OtherPlayer other(world.backend, "later");
    StaticDataManager::instance()->removeStaticData(
        staticDataClass<LayoutData>, *LayoutData::getLayoutData("shackScreen"));
    loadAndVisitFriend({.platformId = concat({other.uid}), .platform = "player", .arrival = VisitOptions::growOp});
    world.waitUntil([&] { return world.showsText(Localization::translate("DIALOG_VISIT_FAILED_CONTENT")); });
    world.pass(2);
    world.tap("btnYes");
    EXPECT_FALSE(CoreEngine::isVisiting());
    EXPECT_TRUE(ZeScreenManager::isHomeMapBare()) << world.describe();
}

} // namespace
