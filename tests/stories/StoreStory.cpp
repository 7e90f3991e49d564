#include "tests/support/ScreenWorld.h"
#include "tests/support/ScriptedAds.h"
#include "tests/support/ScriptedServices.h"
#include "zezuvuro/core/ads/VideoAdManager.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/store/CornerStoreManager.h"
#include "zezuvuro/ui/dialog/offers/BundleDialogs.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/store/OfferScreen.h"

namespace zezuvuro {

namespace {

constexpr const char* richFarm =
    "level 12\nbuild storage\nbuild storage\ngive currency coins 9980\ngive currency zizazuvi 90";

void openAt(ScreenWorld& world, std::string_view element)
{
    CornerStore::openStore(element);
    world.waitFor<CornerStore>();
}

/// The platform's store of a phone, which knows the prices of all products.
struct PhoneStore {
    ScreenWorld::Options options()
    {
        return {
            .farm = "level 2", .beforeStart = [this](ScreenWorld& world) {
                for (const char* id : {"zizazuvi_handful", "zizazuvi_bucket", "zizazuvi_bathtub", "starter_pack"})
                    billing->products.push_back(
                        {.id = id, .price = 1.99, .priceText = "$1.99", .currencyCode = "USD", .currencySymbol = "$"});
                world.device.billing = billing;
                world.device.frame.listen({billing, [this](double) {
                                               if (isAnswering)
                                                   billing->deliver();
                                           }});
            }};
    }

    const Ref<device::ScriptedBilling> billing = make<device::ScriptedBilling>();
    bool isAnswering = true;
};

} // namespace

TEST(StoreStory, goodsCostTheirPriceOnceAndSurviveAKill)
{
    ScreenWorld world(richFarm);
    world.tap("cornerStoreButton");
    world.waitFor<CornerStore>();
    world.picture("store_first");
    EXPECT_FALSE(world.isShown("starter_pack")) << "A desktop has no price for it.";

    openAt(world, "STORE_ELEMENT_DECORATIONS");
    world.picture("store_decorations");
    world.tap("buy_gnome/buyButton");
    world.picture("store_confirm");
    world.pressBack();
    EXPECT_EQ(world.player()->coins(), 10000);
    world.tap("buy_gnome/buyButton");
    world.hand().doubleTap(world.pointOf("btnYes"));
    world.pass(1);
    EXPECT_EQ(world.player()->coins(), 9850);

    world.tap("STORE_TAB_MONEY");
    world.picture("store_money");
    world.tap("coins_pocketful/premiumButton");
    world.tap("btnYes");
    world.kill();
    EXPECT_EQ(world.player()->coins(), 10350);
    EXPECT_EQ(world.player()->zizazuvi(), 95);
    EXPECT_NE(toJson(world.player()->serialize()["giftItems"]).find("gnome"), std::string::npos);
}

TEST(StoreStory, aShortageLeadsToHowZizazuviAreEarned)
{
    ScreenWorld world;
    openAt(world, "STORE_ELEMENT_GACHA_CHESTS");
    world.picture("store_locked");
    openAt(world, "STORE_ELEMENT_COINS");
    world.tap("coins_bucket/premiumButton");
    world.tap("btnYes");
    EXPECT_EQ(world.allShown<CornerStore>().size(), 1U);
    EXPECT_EQ(world.player()->zizazuvi(), 10);
    world.tap("freeZizazuvi/freeButton");
    world.waitFor<OfferScreen>();
    world.picture("store_offers_none");
    EXPECT_TRUE(world.isShown("none"));
}

TEST(StoreStory, aPromotionEndsAtItsLimitAndIsFreshInItsNextRound)
{
    ScreenWorld world(richFarm);
    openAt(world, "STORE_ELEMENT_BUNDLES");
    const auto buyUntilThanks = [&] {
        world.tap("promo_builder/infoButton");
        world.picture("store_promo");
        world.tap("promoDialog/buyButton");
        world.tap("btnYes");
    };
    buyUntilThanks();
    world.kill();
    EXPECT_EQ(world.player()->coins(), 10000) << "Neither price nor goods were saved.";

    openAt(world, "STORE_ELEMENT_BUNDLES");
    for (int bought = 1; bought <= 2; ++bought) {
        buyUntilThanks();
        world.tap("btnYes");
        EXPECT_EQ(world.player()->getNumOfStorageItem("plank"), 4 * bought);
    }
    world.restart();
    openAt(world, "STORE_ELEMENT_BUNDLES");
    EXPECT_EQ(world.text("promo_builder/status"), "Sold Out");
    world.skip(2 * 86400);
    EXPECT_FALSE(world.isShown("promo_builder"));
    world.skip(4 * 86400);
    EXPECT_TRUE(world.isShown("promo_builder/buyButton"));
}

TEST(StoreStory, theSaleKeepsItsOffersUntilTheyAreRefreshed)
{
    ScreenWorld world(richFarm);
    openAt(world, "STORE_ELEMENT_LIMITED_TIME");
    const auto offers = [] { return CornerStoreManager::instance()->sale()->offers(); };
    ASSERT_EQ(offers().size(), 3U);
    const std::string key = offers()[offers()[0].key == "sale_idea"].key;
    world.tap((key + "/buyButton").c_str());
    world.tap("btnYes");
    world.restart();
    openAt(world, "STORE_ELEMENT_LIMITED_TIME");
    world.picture("store_sale");
    EXPECT_EQ(world.text(key + "/status"), "Sold Out");

    for (const int left : {99, 97}) {
        world.tap("refreshButton");
        world.tap("btnYes");
        EXPECT_EQ(world.player()->zizazuvi(), left);
    }
    EXPECT_FALSE(world.showsText("Sold Out"));
    world.skip(86400);
    EXPECT_EQ(world.text("refreshButton"), "Now 1");
}

TEST(StoreStory, aWatchedVideoPaysOnTheOfferScreen)
{
    ScreenWorld world;
    const auto video = make<device::ScriptedRewardedVideo>();
    VideoAdManager::instance()->addProvider(video);
    world.open<OfferScreen>();
    world.picture("store_offers");
    world.tap("video/button");
    video->watchToEnd();
    world.pass(1);
    world.tap("btnYes");
    EXPECT_EQ(world.player()->zizazuvi(), 11);
}

TEST(StoreStory, theStarterPackReportsOnceAlsoWhenItIsClosedDuringItsPurchase)
{
    PhoneStore phone;
    ScreenWorld world(phone.options());
    openAt(world, "STORE_ELEMENT_ZIZAZUVI");
    world.picture("store_phone");
    std::vector<bool> reports;
    DialogUtil::instance()->showStarterPackPopup(unowned([&](bool isBought) { reports.push_back(isBought); }));
    const Ref<StarterPackPopup> popup = world.waitFor<StarterPackPopup>();
    world.picture("store_starter_pack");
    phone.isAnswering = false;
    world.tap("starterPackPopup/buyButton");
    world.picture("store_waiting");
    popup->simulateTap("closeButton");
    EXPECT_TRUE(reports.empty());

    phone.isAnswering = true;
    world.pass(2);
    world.pressBack(); // No second try: this backend cannot check the receipt.
    EXPECT_EQ(reports, std::vector{false});
    EXPECT_FALSE(PurchasableItemManager::instance()->isStarterPackBought());
    EXPECT_FALSE(world.isShown("purchaseScreen"));
}

TEST(StoreStory, thePlayerMayStopWaitingForASilentStore)
{
    PhoneStore phone;
    ScreenWorld world(phone.options());
    openAt(world, "STORE_ELEMENT_ZIZAZUVI");
    phone.isAnswering = false;
    world.tap("zizazuvi_handful/buyButton");
    EXPECT_FALSE(world.isShown("waitLaterButton"));
    world.pass(31);
    world.tap("waitLaterButton");
    EXPECT_FALSE(world.isShown("purchaseScreen"));
}

} // namespace zezuvuro
