// A reward arrives exactly once, whichever road it takes and whatever happens to its dialog.
#include "corvex/data/LayoutData.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/SingleAwardDialog.h"
#include "zezuvuro/ui/dialog/rewards/SuitcaseDialog.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/giftBox/GiftBoxScreen.h"

using namespace zezuvuro;

namespace {

struct Kind {
    std::string type;
    std::string item;
    int quantity = 1;

    Value record() const { return Value::record({{"type", type}, {"item", item}, {"quantity", quantity}}); }
    Ref<AwardData> award() const { return make<AwardData>(record()); }
    bool needsPlace() const { return type == "decoration" || type == "slacker" || type == "gizmo"; }
};

const Kind zizazuvi{"currency", "zizazuvi", 7};
const Kind kinds[] = {zizazuvi, {"currency", "coins", 1250}, {"guano", "guano", 2}, {"experience", "xp", 3},
    {"mysterySeed", "mysterySeed"}, {"storage", "plank", 2}, {"stash", "giggle_mint", 2}, {"card", "brochizmo", 2},
    {"decoration", "gnome"}, {"slacker", "5"}, {"mysteryBox", "raccoon_sack"}};

/// What the player has of it, the gift box included.
double holdings(PlayerInfo& player, const Kind& kind)
{
    const std::map<std::string, double> balances = {{"coins", player.coins()}, {"zizazuvi", player.zizazuvi()},
        {"guano", player.guano()}, {"xp", player.experience()}, {"mysterySeed", player.mysterySeedCount()}};
    double count = balances.contains(kind.item) ? balances.at(kind.item) : 0;
    if (kind.type == "storage" || kind.type == "stash")
        count = ItemObject::getOwnedQuantity(kind.item);
    if (kind.type == "card")
        count = player.cardCollection()->getCardQuantityById(kind.item);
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

bool hasGift(PlayerInfo& player, std::string_view item)
{
    return std::ranges::any_of(player.giftItems(), [&](const auto& gift) { return gift->item() == item; });
}

struct Road {
    std::string name;
    std::string layout;
    /// Leads up to the dialog.
    void (*earn)(ScreenWorld& world, const Kind& kind);
    /// Whether the saved game still owes the reward. Null where what earns it is not the player's record.
    bool (*isOwed)(PlayerInfo& player) = nullptr;
};

const Road roads[] = {
    {"singleAward", "singleAwardDialog",
        [](ScreenWorld&, const Kind& kind) {
            const Ref<AwardData> award = kind.award();
            award->sendToGiftBox = kind.needsPlace();
            SingleAwardDialog::open({.award = award});
        }},
    {"rewardList", "rewardDialog",
        [](ScreenWorld&, const Kind& kind) { RewardDialog::open({.message = "For you", .rewards = {kind.award()}}); }},
    {"levelUp", "levelUpRewardsDialog",
        [](ScreenWorld&, const Kind& kind) {
            define<PlayerLevelData>("2", Value::record({{"xp", 30}, {"rewards", Value::list({kind.record()})}}));
            LevelUpRewardsDialog::open({.level = 2});
        }},
    {"suitcase", "suitcaseDialog",
        [](ScreenWorld&, const Kind& kind) {
            SuitcaseDialog::open({.message = "PURCHASE_RECEIVED_PB_DIALOGUE", .rewards = Value::list({kind.record()})});
        }},
    {"daily", "dailyRewardSplash",
        [](ScreenWorld& world, const Kind& kind) {
            fillBox("dailyReward_1-6", kind);
            world.player()->resetDailyRewards();
            world.open<DailyRewardDialog>(Callback<>());
            world.hand().tap(world.pointOf("rewardButton"));
        },
        [](PlayerInfo& player) { return player.dailyRewardPosition() == 1; }},
    {"box", "mysteryBoxRewardDialog",
        [](ScreenWorld& world, const Kind& kind) {
            fillBox("sure_box", kind);
            world.player()->addGiftItem("mysteryBox", "sure_box", 1, {.source = "credit"});
            world.open<GiftBoxScreen>();
            world.hand().tap(world.pointOf("sure_box/claimButton"));
        },
        [](PlayerInfo& player) { return hasGift(player, "sure_box"); }},
    {"chest", "gachaChestAwardDialog",
        [](ScreenWorld& world, const Kind& kind) {
            world.backend->amend(
                "service/openGachaChest", [kind](Value& reply) { reply.set("rewards", Value::list({kind.record()})); });
            world.player()->gachaChest()->addPendingGachaChests("shoebox", 1);
        },
        [](PlayerInfo& player) { return player.gachaChest()->serialize()["pendingChests"].size() > 0; }},
};

struct RewardRoads : testing::TestWithParam<Road> {
    enum class Way { taps, backKey };

    /// Answers whatever shows, until the farm is bare.
    void playThrough(Way way)
    {
        for (int i = 0; i < 20 && !ZeScreenManager::isHomeMapBare(); ++i) {
            const auto buttons = {"skipButton", "collectButton", "btnYes", "confirmButton", "closeButton"};
            const auto shown = std::ranges::find_if(buttons, [&](const char* id) { return world.isShown(id); });
            if (way == Way::backKey)
                world.pressBack();
            else if (shown != buttons.end())
                world.tap(*shown);
            else
                world.pass(0.5);
        }
        ASSERT_TRUE(ZeScreenManager::isHomeMapBare()) << world.describe();
    }

    void earn(const Kind& kind)
    {
        before = holdings(*world.player(), kind);
        GetParam().earn(world, kind);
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

    ScreenWorld world{"level 9"};
    double before = 0;
};

} // namespace

TEST_P(RewardRoads, everyKindArrivesOnce)
{
    for (const Kind& kind : kinds) {
        SCOPED_TRACE(kind.item);
        earn(kind);
        playThrough(Way::taps);
        EXPECT_EQ(gain(kind), kind.quantity);
    }
    expectNothingHeld();
}

TEST_P(RewardRoads, itArrivesOnceUnderAnotherDialogAndByTheBackKey)
{
    earn(zizazuvi);
    DialogUtil::instance()->oneButtonConfirmation({.message = "In between"});
    world.pass(3);
    world.tap("oneButtonDialog/btnYes");
    world.pass(2);
    world.picture("reward_" + GetParam().name);
    playThrough(Way::backKey);
    EXPECT_EQ(gain(zizazuvi), zizazuvi.quantity);
    expectNothingHeld();
}

TEST_P(RewardRoads, afterAKillItHasArrivedOrIsStillOwed)
{
    earn(zizazuvi);
    SaveManager::instance()->flagForSave();
    SaveManager::instance()->save();
    world.pass(0.1);
    world.kill();
    const bool isOwed = !GetParam().isOwed || GetParam().isOwed(*world.player());
    EXPECT_EQ(gain(zizazuvi), isOwed ? 0 : zizazuvi.quantity);
}

TEST_P(RewardRoads, ifItsDialogFailsItArrivesOrIsStillOwed)
{
    const Road& road = GetParam();
    define<LayoutData>(road.layout, parseJson(R"({"layout": {"classType": "ScreenBase", "id": "broken"}})"));
    world.log.allow("");
    before = holdings(*world.player(), zizazuvi);
    guard([&] { road.earn(world, zizazuvi); });
    world.pass(0.3);
    // A message that was not answered comes again at the next start.
    const bool isOwed = road.isOwed ? road.isOwed(*world.player()) : road.name != "singleAward";
    EXPECT_EQ(gain(zizazuvi), isOwed ? 0 : zizazuvi.quantity);
    expectNothingHeld();
}

INSTANTIATE_TEST_SUITE_P(, RewardRoads, testing::ValuesIn(roads), [](const auto& road) { return road.param.name; });
