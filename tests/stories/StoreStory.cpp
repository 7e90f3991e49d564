#include "base/Random.h"
#include "tests/support/MapWorld.h"
#include "tests/support/PhoneStore.h"
#include "tests/support/ScriptedAds.h"
#include "zezuvuro/core/ads/VideoAdManager.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/store/CornerStoreManager.h"
#include "zezuvuro/data/serialization/reportResupply.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/ui/dialog/offers/BundleDialogs.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/store/OfferScreen.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"

#include <gtest/gtest.h>

#include <set>

namespace zezuvuro {

namespace {

constexpr const char* richFarm =
    "level 12\nbuild storage\nbuild storage\ngive currency coins 9980\ngive currency zizazuvi 90";

void openAt(ScreenWorld& world, std::string_view element)
{
    CornerStore::openStore(element);
    world.waitFor<CornerStore>();
}

void scrollTo(ScreenWorld& world, const char* card)
{
    while (world.pointOf(card).y > 1000)
        world.drag(Point{400, 1000}, Point{400, 700});
}

} // namespace

TEST(StoreStory, anEveningOfShoppingAndThenGoodbye)
{
    PhoneStore phone;
    ScreenWorld world(phone.options(richFarm));
    const auto video = make<device::ScriptedRewardedVideo>();
    VideoAdManager::instance()->addProvider(video);

    world.tap("cornerStoreButton");
    world.waitFor<CornerStore>();
    world.tap("STORE_TAB_MONEY");
    world.tap("zizazuvi_handful/buyButton");
    world.waitUntil([&] { return world.isShown("suitcaseDialog"); });
    world.pass(2);
    world.picture("store_paid");
    world.tap("suitcaseDialog/confirmButton");
    world.pass(4);
    EXPECT_EQ(world.player()->zizazuvi(), 160);

    world.tap("STORE_TAB_STUFF");
    scrollTo(world, "chest_shoebox_free");
    world.tap("chest_shoebox_free/freeButton");
    world.pass(1);
    world.tap("claimButton");
    world.waitUntil([&] { return world.isShown("gachaChestAwardDialog"); });
    while (!world.isShown("collectButton"))
        world.tap(Point{400, 640});
    world.tap("collectButton");
    EXPECT_TRUE(world.isShown("chest_shoebox_free/timer"));

    world.tap("STORE_TAB_MONEY");
    scrollTo(world, "freeZizazuvi");
    world.tap("freeZizazuvi/freeButton");
    world.tap("video/button");
    video->watchToEnd();
    world.pass(1);
    world.picture("store_video_paid");
    world.tap("btnYes");
    EXPECT_EQ(world.player()->zizazuvi(), 161);
    world.pressBack();
    world.pressBack();

    const auto openSettings = [&] {
        world.tap("smartPhoneIcon");
        world.tap("smartPhonePopOut/settingsButton");
    };
    const auto confirmRestart = [&] {
        world.hand().tap(world.pointOf("btnYes"));
        world.waitUntil([] { return CoreEngine::startupInProgress(); });
        world.waitUntil([] { return !CoreEngine::startupInProgress(); });
        world.pass(1);
    };
    openSettings();
    world.tap("soundButton");
    world.tap("graphicsToggle");
    confirmRestart();
    openSettings();
    world.tap("languageButton");
    world.tap("languagePopup/de");
    confirmRestart();
    openSettings();
    EXPECT_EQ(world.text("soundButton"), "Geräusche Aus");
    EXPECT_TRUE(world.isShown("lowGraphicsOnText"));
    EXPECT_EQ(world.player()->zizazuvi(), 161);

    world.tap("deleteAccountButton");
    world.picture("delete_confirm");
    world.tap("deleteInput");
    world.hand().type("entfernen");
    world.pass(0.1);
    world.tap("deleteButton");
    world.picture("delete_progress");
    world.device.manualClock->advance(300'000); // Then the game asks how the deletion stands.
    world.pass(2);
    world.picture("delete_done");
    confirmRestart();
    EXPECT_EQ(world.player()->level(), 1);
    EXPECT_EQ(world.player()->zizazuvi(), 10);
}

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
    EXPECT_TRUE(world.showsText("He has seen things."));
    world.picture("store_confirm");
    world.pressBack();
    EXPECT_EQ(world.player()->coins(), 10000);
    world.tap("buy_gnome/buyButton");
    world.hand().doubleTap(world.pointOf("btnYes"));
    world.pass(1);
    EXPECT_EQ(world.player()->coins(), 9850);

    world.tap("STORE_TAB_MONEY");
    world.picture("store_money");
    EXPECT_FALSE(world.isShown("coins_pocketful")) << "At this level, a better pack takes its place.";
    world.tap("coins_cart/premiumButton");
    world.tap("btnYes");
    world.kill();
    EXPECT_EQ(world.player()->coins(), 12850);
    EXPECT_EQ(world.player()->zizazuvi(), 80);
    EXPECT_NE(toJson(world.player()->serialize()["giftItems"]).find("gnome"), std::string::npos);
}

TEST(StoreStory, aShowpieceIsSeenWhereItIsBoughtAndSold)
{
    MapWorld world("level 20\ngive currency coins 4999980\nplace ferris_wheel -16 55");
    const auto expectLargeAndMoving = [&] {
        const Ref<Puppet> wheel = world.shown<MapItemFigure>()->puppet();
        const Rectangle seen = wheel->getBounds(world.stage()),
                        room = world.find("stage/bounds")->getBounds(world.stage());
        EXPECT_EQ(seen.intersection(room), seen);
        EXPECT_GT(seen.height, 0.85 * room.height);
        EXPECT_GT(wheel->loopEnd(), wheel->loopStart()) << "It stands still.";
    };
    openAt(world, "STORE_ELEMENT_DECORATIONS");
    scrollTo(world, "buy_ferris_wheel");
    world.tap("buy_ferris_wheel/buyButton");
    world.picture("store_showpiece");
    expectLargeAndMoving();
    world.tap("btnYes");
    EXPECT_EQ(world.player()->coins(), 0);

    world.pressBack();
    world.holdTile(world.tile("ferris_wheel"));
    world.tap("moveHud/sellButton");
    world.picture("map_sell_showpiece");
    expectLargeAndMoving();
}

TEST(StoreStory, aShortageLeadsToHowZizazuviAreEarned)
{
    ScreenWorld world;
    openAt(world, "STORE_ELEMENT_GACHA_CHESTS");
    world.picture("store_locked");
    openAt(world, "STORE_ELEMENT_COINS");
    world.player()->removeCurrency("zizazuvi", 10, {.source = "test"});
    world.tap("coins_pocketful/premiumButton");
    world.tap("btnYes");
    EXPECT_EQ(world.allShown<CornerStore>().size(), 1U);
    EXPECT_EQ(world.player()->coins(), 20);
    world.picture("store_no_offers");
    EXPECT_TRUE(world.isShown("storeNote") && !world.isShown("freeZizazuvi")) << "A desktop has no offers.";

    const auto survey = make<device::ScriptedOfferView>();
    world.device.surveys = survey;
    openAt(world, "STORE_ELEMENT_ZIZAZUVI");
    world.tap("freeZizazuvi/freeButton");
    world.waitFor<OfferScreen>();
    EXPECT_TRUE(world.isShown("survey/button"));
}

TEST(StoreStory, whoLacksGuanoSeesWhatItCosts)
{
    ScreenWorld world("level 5");
    openAt(world, "STORE_ELEMENT_GUANO");
    const Rectangle view = world.find("scroller")->getBounds(world.stage());
    EXPECT_LE(world.find("guano_bag/premiumButton")->getBounds(world.stage()).bottom(), view.bottom());
}

TEST(StoreStory, whoLacksOnlyCoinsIsLedToThePackOfTheirLevel)
{
    ScreenWorld world("level 12\ngive storage plank 20\ngive storage nail 20\ngive storage duct_tape 20");
    UpgradeDialog::showDialog("stash");
    world.waitFor<UpgradeDialog>();
    world.tap("confirmButton");
    world.tap("btnYes");
    world.waitFor<CornerStore>();
    EXPECT_TRUE(world.isShown("coins_cart/premiumButton")) << world.describe();
    world.picture("store_pack_of_the_level");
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

TEST(StoreStory, aPromotionOfAnUnknownKindTakesNoOtherAlong)
{
    ScreenWorld world(richFarm);
    world.log.allow("product");
    world.backend->amend("service/getUserData", [](Value& reply) {
        Value promos = Value::list({Value::record({{"id", "raffle"}, {"tickets", 5}})});
        for (const Value& promo : reply["promoData"].items())
            promos.push(promo);
        reply.set("promoData", promos);
    });
    world.restart();
    openAt(world, "STORE_ELEMENT_BUNDLES");
    EXPECT_TRUE(world.isShown("promo_builder/buyButton"));
}

TEST(StoreStory, aPromotionCountsAsSoonAsItIsPaid)
{
    ScreenWorld world(richFarm);
    for (int bought = 0; bought < 2; ++bought) {
        openAt(world, "STORE_ELEMENT_BUNDLES");
        world.tap("promo_builder/buyButton");
        world.tap("btnYes");
        EXPECT_TRUE(world.isShown("rewardDialog"));
        world.restart(); // The thanks are not answered.
    }
    openAt(world, "STORE_ELEMENT_BUNDLES");
    EXPECT_EQ(world.text("promo_builder/status"), "Sold Out");
}

TEST(StoreStory, theStoreComesBeforeTheDialogThatLedToIt)
{
    ScreenWorld world("level 12");
    const auto stash = make<UpgradeBuildingIdentifier>("stash");
    world.player()->upgradeInfo()->upgrade(*stash->nextLevelData(), stash);
    world.player()->removeCurrency("zizazuvi", world.player()->zizazuvi(), {.source = "test"});
    UpgradeDialog::showDialog("storage");
    world.waitFor<UpgradeDialog>();
    world.tap("confirmButton");
    world.tap("speedBuyButton");
    world.tap("btnYes");
    world.waitFor<CornerStore>();
    EXPECT_TRUE(as<CornerStore>(topScreen())) << world.describe();
}

TEST(StoreStory, itsMarkWaitsUntilSomethingCanBeBought)
{
    ScreenWorld world;
    const char* mark = "cornerStoreButton/notification";
    EXPECT_FALSE(world.isShown(mark));
    CornerStore::open();
    world.waitFor<CornerStore>();
    world.pressBack();
    world.player()->setLevel(3);
    world.pass(0.1);
    EXPECT_FALSE(world.isShown(mark)) << "Nothing is cheap enough for a beginner.";
    world.player()->addCurrency("coins", 1000, {.source = "test"});
    world.pass(0.1);
    EXPECT_TRUE(world.isShown(mark)) << "What was locked has not been seen.";
    CornerStore::open();
    world.waitFor<CornerStore>();
    world.pressBack();
    EXPECT_FALSE(world.isShown(mark));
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

    for (const char* button : {"refreshButton", "btnYes", "refreshButton"})
        world.tap(button);
    EXPECT_EQ(world.text("btnYes"), "2");
    world.skip(86400);
    world.tap("btnYes");
    EXPECT_EQ(world.player()->zizazuvi(), 95) << "It has become cheaper while the question was open.";
}

TEST(StoreStory, newDealsAreNeverTheOldOnes)
{
    const FixedRandom<PlainRandom> luck{0.0};
    ScreenWorld world("level 4\ngive currency zizazuvi 90");
    openAt(world, "STORE_ELEMENT_LIMITED_TIME");
    const auto offers = [] {
        std::set<std::string> keys;
        for (const LimitedTimeSale::Offer& offer : CornerStoreManager::instance()->sale()->offers())
            keys.insert(offer.key);
        return keys;
    };
    for (int refresh = 0; refresh < 3; ++refresh) {
        const std::set<std::string> before = offers();
        world.tap("refreshButton");
        world.tap("btnYes");
        EXPECT_EQ(offers().size(), 3U);
        EXPECT_NE(offers(), before);
    }
}

TEST(StoreStory, newDealsAreSoldOnlyWhereThereAreOthers)
{
    ScreenWorld world("level 3");
    openAt(world, "STORE_ELEMENT_LIMITED_TIME");
    world.picture("store_sale_without_others");
    EXPECT_EQ(CornerStoreManager::instance()->sale()->offers().size(), 3U);
    EXPECT_FALSE(world.isShown("refreshButton"));
}

TEST(StoreStory, whatAnOfferPaysHasArrivedWhenItsDialogOpens)
{
    const auto survey = make<device::ScriptedOfferView>(), wall = make<device::ScriptedOfferView>();
    ScreenWorld world({.beforeStart = [&](ScreenWorld& starting) {
        starting.device.surveys = survey;
        starting.device.offerWall = wall;
    }});
    const auto video = make<device::ScriptedRewardedVideo>();
    VideoAdManager::instance()->addProvider(video);
    world.open<OfferScreen>();
    world.picture("store_offers");
    world.tap("video/button");
    video->watchToEnd();
    EXPECT_EQ(world.player()->zizazuvi(), 11);
    world.pass(1);
    world.tap("btnYes");
    EXPECT_EQ(world.player()->zizazuvi(), 11);

    world.tap("survey/button");
    world.tap("offerWall/button");
    world.pressBack(); // The credit may come much later.
    survey->credit(parseJson(R"([{"type": "currency", "item": "zizazuvi", "quantity": 4}])"));
    world.pass(0.1);
    world.kill();
    EXPECT_EQ(world.player()->zizazuvi(), 15);
}

TEST(StoreStory, withoutAPlatformNobodyIsPromisedWhatOnlyMoneyBuys)
{
    PhoneStore phone;
    for (const auto& [isPhone, hasPipe] : {std::pair{false, false}, {true, false}, {true, true}}) {
        phone.isTrusted = hasPipe;
        ScreenWorld world(isPhone ? phone.options() : ScreenWorld::Options{});
        reportResupply("resupplyWorker", "1", {}, 1);
        EXPECT_EQ(world.player()->getPotbuckPipeBalance(), hasPipe);
        DialogUtil::instance()->notEnoughZizazuvi(5, false);
        world.pass(1);
        EXPECT_EQ(world.showsText("has more"), isPhone);
        world.picture(isPhone ? "store_out_of_zizazuvi_phone" : "store_out_of_zizazuvi");
    }
}

TEST(StoreStory, realPricesReadAsThePlatformWritesThem)
{
    PhoneStore phone;
    std::vector<device::BillingProduct>& products = phone.billing->products;
    products[0].priceText = "£1.99";
    products[0].currencyCode = "GBP";
    products[1].priceText = ""; // Then the code has to do.
    products[2].priceText = "";
    products[2].price = 0;
    ScreenWorld world(phone.options());
    openAt(world, "STORE_ELEMENT_ZIZAZUVI");
    world.picture("store_real_prices");
    EXPECT_EQ(world.text("zizazuvi_handful/buyButton"), "£1.99");
    EXPECT_EQ(world.text("zizazuvi_bucket/buyButton"), "$1.99 USD");
    EXPECT_FALSE(world.isShown("zizazuvi_bathtub")) << "Nobody knows what it costs.";
}

TEST(StoreStory, thePipeIsSoldWhileSomethingIsInIt)
{
    PhoneStore phone;
    ScreenWorld world(phone.options());
    openAt(world, "STORE_ELEMENT_ZIZAZUVI");
    world.tap("potbuck_pipe/buyButton");
    EXPECT_FALSE(world.isShown("potbuckPipePurchaseDialog")) << "It is empty.";
    for (int i = 0; i < 12; ++i)
        world.player()->addPotbuckPipeAccumulation("resupplyGizmo", concat({i}), 1, 1000);
    world.pass(0.1);
    world.picture("store_pipe");
    world.tap("potbuck_pipe/buyButton");
    world.picture("store_pipe_dialog");
    world.tap("potbuckPipePurchaseDialog/confirmButton");
    world.waitUntil([&] { return !world.shown<CornerStore>(); });
    EXPECT_EQ(world.player()->zizazuvi(), 22);
    EXPECT_EQ(world.player()->getPotbuckPipeBalance(), 0);
}

TEST(StoreStory, theStoreStandsInTheMiddleOfAWideStage)
{
    ScreenWorld world({.width = 960});
    CornerStore::open();
    world.waitFor<CornerStore>();
    EXPECT_GT(world.stage()->stageWidth(), 800);
    EXPECT_NEAR(world.pointOf("cornerStore/page").x, world.stage()->stageWidth() / 2, 1);
}

TEST(StoreStory, anEmptyStoreCanBeLeft)
{
    for (const char* contents : {R"({"tabs": []})", R"({"contentsId": 7, "tabs": []})", R"({"contentsId": 7})"}) {
        SCOPED_TRACE(contents);
        ScreenWorld world({.beforeStart = [=](ScreenWorld& starting) {
            starting.backend->amend(
                "service/getGameSettings", [=](Value& reply) { reply.set("cornerStore", parseJson(contents)); });
        }});
        EXPECT_FALSE(world.isShown("cornerStoreButton/notification"));
        CornerStore::open();
        world.waitFor<CornerStore>();
        world.picture("store_empty");
        world.tap("closeButton");
        EXPECT_FALSE(world.shown<CornerStore>());
    }
}

TEST(StoreStory, theStarterPackReportsOnceAlsoWhenItIsClosedDuringItsPurchase)
{
    PhoneStore phone;
    phone.isTrusted = false;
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

TEST(StoreStory, aSecondCheckOfAPaidPurchaseMayTakeItsTime)
{
    PhoneStore phone;
    phone.isTrusted = false;
    ScreenWorld world(phone.options());
    openAt(world, "STORE_ELEMENT_ZIZAZUVI");
    world.tap("zizazuvi_handful/buyButton");
    world.waitUntil([&] { return world.isShown("btnYes"); });
    world.pass(1);
    world.backend->setTrouble("purchases/verify", InProcessBackend::Trouble::silence);
    world.tap("btnYes");
    world.pass(10);
    EXPECT_TRUE(world.isShown("purchaseScreen"));
    world.backend->setTrouble("purchases/verify", InProcessBackend::Trouble::none);
    world.pass(10);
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
