// A reward arrives exactly once, whichever road it takes and whatever happens to its dialog. A new way to hand one over
// is a line in the table of roads.
#include "corvex/data/LayoutData.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/rules/RewardDelivery.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/SingleAwardDialog.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/giftBox/GiftBoxScreen.h"
#include "zezuvuro/ui/screen/homeScreen/letter/LetterScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct Kind {
    std::string type;
    std::string item;
    int quantity = 1;

    Value record() const { return Value::record({{"type", type}, {"item", item}, {"quantity", quantity}}); }
    Ref<AwardData> award() const { return make<AwardData>(record()); }
};

const Kind kinds[] = {{"currency", "zizazuvi", 7}, {"currency", "coins", 1250}, {"guano", "guano", 2},
    {"experience", "xp", 3}, {"mysterySeed", "mysterySeed"}, {"storage", "plank", 2}, {"stash", "giggle_mint", 2},
    {"card", "brochizmo", 2}, {"decoration", "gnome"}, {"slacker", "5"}, {"gizmo", "idea_lamp"},
    {"mysteryBox", "raccoon_sack"}, {"vehicle", "3"}};

/// What the player has of it, the gift box included. A second gizmo of a kind counts as its card.
double holdings(PlayerInfo& player, const Kind& kind)
{
    const std::map<std::string, double> balances = {{"coins", player.coins()}, {"zizazuvi", player.zizazuvi()},
        {"guano", player.guano()}, {"xp", player.experience()}, {"mysterySeed", player.mysterySeedCount()}};
    double count = balances.contains(kind.item) ? balances.at(kind.item) : 0;
    if (kind.type == "storage" || kind.type == "stash")
        count = ItemObject::getOwnedQuantity(kind.item);
    else if (kind.type == "card" || kind.type == "gizmo")
        count = player.cardCollection()->getCardQuantityById(kind.item) + !!player.gizmos()->getByDataId(kind.item);
    else if (kind.type == "decoration")
        count = player.homeIsometricGridInfo()->getTileCountByKey(kind.item);
    else if (kind.type == "slacker")
        count = player.getNumWorkersByKey(kind.item);
    else if (kind.type == "vehicle")
        count = player.vehicles()->getStockCount(toInt(kind.item));
    for (const Ref<GiftItemInfo>& gift : player.giftItems())
        count += gift->item() == kind.item ? gift->quantity() : 0;
    return count;
}

template <class T> void define(const std::string& key, const Value& record)
{
    StaticDataManager::instance()->addParsedStaticData(make<T>(key, record));
}

void fillBox(const std::string& box, const Kind& kind)
{
    const Value entries = Value::list({Value::record({{"id", "sure"}})});
    define<MysteryBoxRewardData>("sure",
        Value::record({{"type", kind.type}, {"item", kind.item}, {"minQuantity", kind.quantity},
            {"maxQuantity", kind.quantity}}));
    define<MysteryBoxRewardPoolData>("sure", Value::record({{"entries", entries}}));
    define<MysteryBoxPoolData>(
        box, Value::record({{"title", "raccoon_sack"}, {"style", "77748C"}, {"entries", entries}}));
}

/// A message of the backend, which sends it again until the player's record says that it was viewed.
void sendMessage(const char* type, const Kind& kind)
{
    static int lastId = 1000;
    const Value message = Value::record({{"messageId", ++lastId}, {"type", type}, {"messageText", "For you"},
        {"rewards", Value::list({kind.record()})}});
    MessageManager::instance()->appendMessages(Value::record({{numberToText(lastId), message}}), true);
}

struct Road {
    std::string name;
    std::string layout;
    /// Leads up to the dialog.
    void (*earn)(ScreenWorld& world, const Kind& kind);
    /// Whoever gives the reward does so again if the game ends before it is collected.
    bool isRepeated = false;
    bool (*carries)(const Kind& kind) = [](const Kind&) { return true; };
};

bool needsPlace(const Kind& kind)
{
    return kind.type == "decoration" || kind.type == "slacker";
}

const Road dialogs[] = {
    {"singleAward", "singleAwardDialog",
        [](ScreenWorld&, const Kind& kind) { SingleAwardDialog::open({.award = kind.award()}); }},
    {"purchase", "rewardDialog",
        [](ScreenWorld&, const Kind& kind) {
            RewardDialog::open(
                {.message = "For you", .delivery = RewardDelivery::of({.rewards = {kind.award()}, .isEarned = true})});
        }},
    {"message", "rewardDialog", [](ScreenWorld&, const Kind& kind) { sendMessage("tapjoy", kind); }, true},
    {"suitcase", "suitcaseDialog",
        [](ScreenWorld& world, const Kind& kind) {
            world.player()->setMailListStatus(PlayerInfo::MAIL_STATUS_SHOW);
            sendMessage("mailListReward", kind);
        },
        true},
    {"levelUp", "levelUpRewardsDialog",
        [](ScreenWorld& world, const Kind& kind) {
            define<PlayerLevelData>("2", Value::record({{"xp", 1000}, {"rewards", Value::list({kind.record()})}}));
            world.player()->resetLevel();
            world.player()->addExperience(1000, "test");
        },
        true, [](const Kind& kind) { return kind.type != "experience"; }},
    {"daily", "dailyRewardSplash",
        [](ScreenWorld& world, const Kind& kind) {
            fillBox("dailyReward_1-6", kind);
            world.player()->resetDailyRewards();
            world.open<DailyRewardDialog>(Callback<>());
            world.hand().tap(world.pointOf("rewardButton"));
        }},
    {"box", "mysteryBoxRewardDialog",
        [](ScreenWorld& world, const Kind& kind) {
            fillBox("sure_box", kind);
            world.player()->addGiftItem("mysteryBox", "sure_box", 1, {.source = "credit"});
            world.open<GiftBoxScreen>();
            world.hand().tap(world.pointOf("sure_box/claimButton"));
        }},
    {"chest", "gachaChestAwardDialog",
        [](ScreenWorld& world, const Kind& kind) {
            world.backend->amend(
                "service/openGachaChest", [kind](Value& reply) { reply.set("rewards", Value::list({kind.record()})); });
            world.player()->gachaChest()->addPendingGachaChests("shoebox", 1);
        }},
    {"letter", "letterScreen",
        [](ScreenWorld&, const Kind& kind) {
            fillBox("letterReward", kind);
            LetterScreen::open(WorkerData::getWorkerById("5"));
        }},
};

const Road placements[] = {
    {"map", "moveHud",
        [](ScreenWorld& world, const Kind& kind) { world.player()->award(kind.award(), {.source = "test"}); }, false,
        needsPlace},
    {"giftForMap", "moveHud",
        [](ScreenWorld& world, const Kind& kind) {
            world.player()->addGiftItem(kind.type, kind.item, 1, {.source = "credit"});
            world.open<GiftBoxScreen>();
            world.hand().tap(world.pointOf(concat({kind.item, "/claimButton"}).c_str()));
        },
        false, needsPlace},
};

/// Over every road, every kind of reward arrives exactly once.
struct RewardRoads : testing::TestWithParam<Road> {
    enum class Way { taps, backKey };

    /// Answers whatever shows, until nothing has come for a second.
    void playThrough(Way way)
    {
        const auto buttons = {"moveHud/confirmButton", "skipButton", "collectButton", "btnYes", "confirmButton",
            "closeButton", "touchQuad"};
        const auto isOver = [&] { return ZeScreenManager::isHomeMapBare() && !world.isShown("moveHud"); };
        for (int i = 0, quiet = 0; i < 40 && quiet < 2; ++i) {
            quiet = isOver() ? quiet + 1 : 0;
            const auto shown = std::ranges::find_if(buttons, [&](const char* id) { return world.isShown(id); });
            if (isOver() || (way == Way::taps && shown == buttons.end()))
                world.pass(0.5);
            else if (way == Way::backKey)
                world.pressBack();
            else
                world.tap(*shown);
        }
        ASSERT_TRUE(isOver()) << world.describe();
    }

    void earn(const Kind& kind)
    {
        if (kind.item == "xp")
            world.player()->resetExperience();
        before = holdings(*world.player(), kind);
        GetParam().earn(world, kind);
    }
    void waitForDialog()
    {
        world.waitUntil([&] { return world.isShown(GetParam().layout); });
        world.pass(0.5);
    }
    double gain(const Kind& kind) { return holdings(*world.player(), kind) - before; }

    void expectNothingHeld()
    {
        EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());
        const int level = world.player()->level();
        world.player()->addExperience(PlayerLevelData::getLevelDataForLevel(level + 1)->xp, "test");
        EXPECT_GT(world.player()->level(), level) << "Level-ups are held.";
    }

    static int roadNumber()
    {
        return static_cast<int>(std::ranges::find(dialogs, GetParam().name, &Road::name) - std::begin(dialogs));
    }
    std::vector<Kind> carriedKinds() const
    {
        std::vector<Kind> carried(std::begin(kinds), std::end(kinds));
        std::erase_if(carried, [](const Kind& kind) { return !GetParam().carries(kind); });
        return carried;
    }

    ScreenWorld world{"level 9"};
    double before = 0;
};

struct RewardDialogs : RewardRoads {};

} // namespace

TEST_P(RewardRoads, byTapsAndByTheBackKeyAndUnderAnotherDialog)
{
    int turn = roadNumber(); // The roads take turns with the ways.
    for (const Kind& kind : carriedKinds()) {
        const Way way = ++turn % 2 == 0 ? Way::taps : Way::backKey;
        SCOPED_TRACE(kind.type + (way == Way::taps ? " by taps" : " by the back key"));
        earn(kind);
        waitForDialog();
        if (way == Way::backKey) {
            DialogUtil::instance()->oneButtonConfirmation({.message = "In between"});
            world.pass(1);
            world.tap("oneButtonDialog/btnYes");
        }
        world.picture(concat({"reward_", GetParam().name, "_", kind.type}));
        playThrough(way);
        EXPECT_EQ(gain(kind), kind.quantity);
    }
    expectNothingHeld();
}

TEST_P(RewardRoads, whenTheGameEndsOrStartsAnewWhileItShows)
{
    int turn = roadNumber(), ends = 0; // Starting the game takes time, so each road has every third kind.
    for (const Kind& kind : carriedKinds()) {
        if (++turn % 3 != 0 && !needsPlace(kind))
            continue;
        SCOPED_TRACE(kind.type);
        earn(kind);
        waitForDialog();
        if (++ends % 2 == 0) {
            SaveManager::instance()->saveThen([] { CoreEngine::requestRestart(CoreEngine::Restart::partial); });
            world.waitUntil([] { return CoreEngine::isRestarting(); });
            world.waitUntil([] { return !CoreEngine::startupInProgress(); });
        } else {
            SaveManager::instance()->save(true);
            world.pass(0.1);
            world.kill();
        }
        EXPECT_EQ(gain(kind), GetParam().isRepeated ? 0 : kind.quantity);
    }
}

TEST_P(RewardDialogs, mayFail)
{
    define<LayoutData>(GetParam().layout, parseJson(R"({"layout": {"classType": "ScreenBase", "id": "broken"}})"));
    world.log.allow("");
    guard([&] { earn(kinds[0]); });
    world.pass(5);
    const bool isStillInBox = holdings(*world.player(), {"mysteryBox", "sure_box"}) > 0;
    EXPECT_EQ(gain(kinds[0]), isStillInBox ? 0 : kinds[0].quantity);
    expectNothingHeld();
}

const auto nameOf = [](const auto& road) { return road.param.name; };
INSTANTIATE_TEST_SUITE_P(, RewardDialogs, testing::ValuesIn(dialogs), nameOf);
INSTANTIATE_TEST_SUITE_P(Dialog, RewardRoads, testing::ValuesIn(dialogs), nameOf);
INSTANTIATE_TEST_SUITE_P(Map, RewardRoads, testing::ValuesIn(placements), nameOf);
