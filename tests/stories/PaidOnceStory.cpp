// What was paid for arrives exactly once, wherever on its way the game is killed.
#include "tests/support/PhoneStore.h"
#include "tests/support/ScriptedAds.h"
#include "zezuvuro/core/ads/VideoAdManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/static/PotData.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchasePotUpgradeDialog.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/store/OfferScreen.h"

#include <gtest/gtest.h>

#include <random>

namespace zezuvuro {

namespace {

/// A rich player on a phone whose pipe holds 7 zizazuvi, and one purchase of theirs.
struct Shop {
    Shop()
    {
        world.backend->amend("service/openGachaChest", [](Value& reply) {
            reply.set("rewards", parseJson(R"([{"type": "storage", "item": "plank", "quantity": 1}])"));
        });
        VideoAdManager::instance()->addProvider(video);
        for (int i = 0; i < 7; ++i)
            world.player()->addPotbuckPipeAccumulation("resupplyWorker", concat({i}), 1, 1000);
        SaveManager::instance()->save(true);
        world.pass(0.1);
    }

    /// Plays on until the player, the store or the backend has done something. False if that is over.
    bool step()
    {
        const auto progress = [this] {
            return phone.billing->calls.size() + world.backend->requestCount()
                + static_cast<std::size_t>(coins() + zizazuvi());
        };
        const std::size_t before = progress();
        for (int frame = 0; frame < 300; ++frame) {
            if (progress() != before)
                return true;
            if (!isVideoWatched && !video->shownPlacements.empty()) {
                isVideoWatched = true;
                video->watchToEnd();
                return true;
            }
            const bool isReady = frame > 40 && !taps.empty() && world.isShown(taps.front())
                && world.find<ButtonBase>(taps.front())->enabled();
            if (isReady) {
                world.hand().tap(world.pointOf(taps.front()));
                taps.erase(taps.begin());
                return true;
            }
            world.pass(1.0 / 60);
        }
        return false;
    }
    /// The player goes on playing, and takes what the game brings.
    void collect()
    {
        SaveManager::instance()->save(true);
        for (double quietSeconds = 0; quietSeconds < 1.2; quietSeconds += 0.3) {
            world.pass(0.3);
            for (const char* button : {"suitcaseDialog/confirmButton", "btnYes", "skipButton", "collectButton"})
                if (world.isShown(button)) {
                    world.tap(button);
                    quietSeconds = 0;
                }
        }
    }

    double coins() const { return world.player()->coins(); }
    double zizazuvi() const { return world.player()->zizazuvi(); }
    double planks() const { return world.player()->getNumOfStorageItem("plank"); }
    double gifts(std::string_view item) const
    {
        return double(
            std::ranges::count(world.player()->giftItems(), item, [](const auto& gift) { return gift->item(); }));
    }
    Ref<PurchasableItemData> product(std::string_view key) const
    {
        return PurchasableItemManager::instance()->getItemByProductKey(key);
    }

    std::vector<const char*> taps;
    bool isVideoWatched = false;
    const Ref<device::ScriptedRewardedVideo> video = make<device::ScriptedRewardedVideo>();
    PhoneStore phone;
    ScreenWorld world{phone.options("level 12\nbuild storage\ngive currency coins 9980\ngive currency zizazuvi 90")};
};

struct Kind {
    std::string name;
    void (*open)(Shop& shop);
    std::vector<const char*> taps; ///< From there to the goods.
    // How often that purchase was made, and how often its goods have arrived.
    double (*paid)(const Shop& shop);
    double (*received)(const Shop& shop);
};

template <const char* element> void openStoreAt(Shop& shop)
{
    CornerStore::openStore(element);
    shop.world.waitFor<CornerStore>();
}

double sold(const Shop& shop)
{
    return shop.phone.billing->soldCount;
}

constexpr char decorations[] = "STORE_ELEMENT_DECORATIONS", money[] = "STORE_ELEMENT_COINS",
               gems[] = "STORE_ELEMENT_ZIZAZUVI", chests[] = "STORE_ELEMENT_GACHA_CHESTS",
               bundles[] = "STORE_ELEMENT_BUNDLES";

const Kind kinds[] = {
    {"coins", openStoreAt<decorations>, {"buy_gnome/buyButton", "btnYes"},
        [](const Shop& shop) { return (10000 - shop.coins()) / 150; },
        [](const Shop& shop) { return shop.gifts("gnome"); }},
    {"zizazuvi", openStoreAt<money>, {"coins_cart/premiumButton", "btnYes"},
        [](const Shop& shop) { return (100 - shop.zizazuvi()) / 20; },
        [](const Shop& shop) { return (shop.coins() - 10000) / 3000; }},
    {"promotedBundle", openStoreAt<bundles>, {"promo_builder/buyButton", "btnYes", "rewardDialog/btnYes"},
        [](const Shop& shop) { return (10000 - shop.coins()) / 600; },
        [](const Shop& shop) { return shop.planks() / 4 + shop.gifts("plank"); }},
    {"freeChest", openStoreAt<chests>, {"chest_shoebox_free/freeButton", "claimButton"},
        [](const Shop& shop) {
            return double(
                !shop.world.player()->gachaChest()->canClaimFreeGachaChest(shop.product("chest_shoebox_free")));
        },
        [](const Shop& shop) { return shop.planks(); }},
    {"realMoney", openStoreAt<gems>, {"zizazuvi_handful/buyButton", "suitcaseDialog/confirmButton"}, sold,
        [](const Shop& shop) { return (shop.zizazuvi() - 100) / 60; }},
    {"starterPack", openStoreAt<bundles>,
        {"starter_pack/buyButton", "starterPackPopup/buyButton", "rewardDialog/btnYes"}, sold,
        [](const Shop& shop) { return (shop.zizazuvi() - 100) / 80 * shop.gifts("golden_gnome"); }},
    {"pipe", openStoreAt<gems>, {"potbuck_pipe/buyButton", "confirmButton"}, sold,
        [](const Shop& shop) { return (shop.zizazuvi() - 100) / 7; }},
    {"goldenPot",
        [](Shop& shop) {
            PurchasableItemManager::instance()->loadItems();
            shop.world.pass(1);
            shop.world.open<PurchasePotUpgradeDialog>(shop.product("plantpot.gold"), WeakCallback<>());
        },
        {"confirmButton", "rewardDialog/btnYes"}, sold,
        [](const Shop& shop) {
            return double(shop.world.player()->getPlotInfo(FloorIndex(0), 0)->potData()->key() == "gold");
        }},
    {"video", [](Shop& shop) { shop.world.open<OfferScreen>(); }, {"video/button", "btnYes"},
        [](const Shop& shop) { return double(shop.world.player()->videoAdViews); },
        [](const Shop& shop) { return shop.zizazuvi() - 100; }},
};

struct PaidOnceStory : testing::TestWithParam<Kind> {};

} // namespace

TEST_P(PaidOnceStory, whereverTheGameIsKilled)
{
    const Kind& kind = GetParam();
    bool isComplete = false;
    int steps = 0;
    for (; !isComplete; ++steps) {
        Shop shop;
        SCOPED_TRACE(concat({"killed after ", steps, " steps"}));
        shop.taps = kind.taps;
        kind.open(shop);
        for (int step = 0; step < steps && !isComplete; ++step)
            isComplete = !shop.step();
        shop.world.kill();
        shop.collect();
        shop.world.restart();
        shop.collect();
        EXPECT_EQ(kind.received(shop), kind.paid(shop));
        EXPECT_TRUE(!isComplete || kind.paid(shop) == 1) << shop.world.describe();
    }
    EXPECT_GT(steps, int(kind.taps.size()));
}

TEST(PaidOnce, alsoIfTheGameSavesWhileTheSuitcaseEmpties)
{
    Shop shop;
    openStoreAt<gems>(shop);
    shop.taps = {"zizazuvi_handful/buyButton", "suitcaseDialog/confirmButton"};
    while (shop.zizazuvi() == 100)
        ASSERT_TRUE(shop.step());
    SaveManager::instance()->save(true);
    shop.world.pass(0.1);
    shop.world.kill();
    shop.collect();
    EXPECT_EQ(shop.zizazuvi(), 160);
}

TEST(PaidOnce, alsoIfTheBackendCouldNotBeAskedAtFirst)
{
    Shop shop;
    openStoreAt<gems>(shop);
    shop.taps = {"zizazuvi_handful/buyButton"};
    shop.world.backend->setTrouble("purchases/verify", InProcessBackend::Trouble::noConnection);
    while (shop.step()) {
    }
    EXPECT_EQ(shop.zizazuvi(), 100);
    shop.world.backend->setTrouble("purchases/verify", InProcessBackend::Trouble::none);
    shop.world.device.manualClock->advance(60'000); // The order is sent again once a minute.
    shop.collect();                                 // The save that sends it.
    shop.collect();                                 // The save whose reply brings the goods.
    EXPECT_EQ(shop.zizazuvi(), 160);
}

TEST(PaidOnce, alsoIfManyPurchasesMixWithKillsAndLostReplies)
{
    using Trouble = InProcessBackend::Trouble;
    const std::pair<void (*)(Shop&), std::vector<const char*>> purchases[] = {
        {openStoreAt<decorations>, {"buy_gnome/buyButton", "btnYes"}},
        {openStoreAt<money>, {"coins_cart/premiumButton", "btnYes"}},
        {openStoreAt<gems>, {"zizazuvi_handful/buyButton", "suitcaseDialog/confirmButton"}}};
    const std::array services = {"service/saveUserData", "purchases/verify", "purchases/claim"};
    const std::array troubles = {Trouble::none, Trouble::noConnection, Trouble::replyLost};
    std::mt19937 random(2);
    Shop shop;
    for (int round = 0; round < 15; ++round) {
        const auto& [open, taps] = purchases[random() % 3];
        const char* service = services[random() % 3];
        open(shop);
        shop.taps = taps;
        shop.world.backend->setTrouble(service, troubles[random() % 3]);
        for (auto steps = random() % 12; steps > 0 && shop.step(); --steps) {
        }
        shop.world.backend->setTrouble(service, Trouble::none);
        if (random() % 2)
            shop.world.kill();
        shop.collect();
    }
    shop.world.device.manualClock->advance(60'000); // Now the last orders may be sent again.
    for (int starts = 0; starts < 2; ++starts) {
        shop.collect();
        shop.world.restart();
    }
    shop.collect();
    const double coinPacks = (shop.coins() - 10000 + 150 * shop.gifts("gnome")) / 3000;
    EXPECT_EQ(coinPacks, std::floor(coinPacks));
    EXPECT_EQ(shop.zizazuvi(), 100 + 60 * sold(shop) - 20 * coinPacks);
    EXPECT_GT(sold(shop), 2);
}

INSTANTIATE_TEST_SUITE_P(, PaidOnceStory, testing::ValuesIn(kinds), [](const auto& kind) { return kind.param.name; });

} // namespace zezuvuro
