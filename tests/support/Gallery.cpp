#include "tests/support/Gallery.h"

#include "base/Json.h"
#include "corvex/Corvex.h"
#include "corvex/purchases/ProductData.h"
#include "device/Folder.h"
#include "tests/support/Beginner.h"
#include "tests/support/inLanguage.h"
#include "tests/support/KarmaWorld.h"
#include "tests/support/OrdersWorld.h"
#include "tests/support/Phone.h"
#include "tests/support/PhoneStore.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/RoomWorld.h"
#include "tests/support/WorkerWorld.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/ErrorCodes.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/quests/AchievementManager.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/core/social/FriendObject.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/dispensary/DispensarySlotInfo.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/rules/PendingReward.h"
#include "zezuvuro/rules/RewardDelivery.h"
#include "zezuvuro/rules/SpeedUp.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteConfirmDialog.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteDoneDialog.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteInProgressDialog.h"
#include "zezuvuro/ui/dialog/cardCollection/CardInfoDialog.h"
#include "zezuvuro/ui/dialog/cardCollection/CardUpgradeDialog.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestAwardDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestBaseInfoDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestClaimInfoDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestPurchaseInfoDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestSummaryDialog.h"
#include "zezuvuro/ui/dialog/gizmoDialogs/GizmoDialogs.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpUnlocksDialog.h"
#include "zezuvuro/ui/dialog/levelUp/PlantUnlockDialog.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxInfoDialog.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxRewardDialog.h"
#include "zezuvuro/ui/dialog/news/MailListDialog.h"
#include "zezuvuro/ui/dialog/news/NewsDialog.h"
#include "zezuvuro/ui/dialog/offers/BundleDialogs.h"
#include "zezuvuro/ui/dialog/offers/CrossPromoDialog.h"
#include "zezuvuro/ui/dialog/offers/PotbuckPipePurchaseDialog.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardSplash.h"
#include "zezuvuro/ui/dialog/rewards/OddsListDialog.h"
#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/SingleAwardDialog.h"
#include "zezuvuro/ui/dialog/rewards/SuitcaseDialog.h"
#include "zezuvuro/ui/dialog/sell/CancelSaleDialog.h"
#include "zezuvuro/ui/dialog/sell/RemoveMapItemDialog.h"
#include "zezuvuro/ui/dialog/sell/SellDecorationDialog.h"
#include "zezuvuro/ui/dialog/sell/TrashItemDialog.h"
#include "zezuvuro/ui/dialog/settings/LanguagePopup.h"
#include "zezuvuro/ui/dialog/settings/PrivacyDialog.h"
#include "zezuvuro/ui/dialog/settings/RatingsDialog.h"
#include "zezuvuro/ui/dialog/settings/SettingsDialog.h"
#include "zezuvuro/ui/dialog/slacker/PurchaseSlackerCapacityDialog.h"
#include "zezuvuro/ui/dialog/slacker/SlackerCapacityIncreaseDialog.h"
#include "zezuvuro/ui/dialog/slacker/SlackerInfoDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/DynamicSpeedBuyDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/EmeraldPotDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/speedBuy/VodiSpeedUpDialog.h"
#include "zezuvuro/ui/dialog/story/CharacterOverlay.h"
#include "zezuvuro/ui/dialog/supplyDialogs/BootWorkerConfirmationDialog.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/dialog/upgrade/NoUpgradeAvailableDialog.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/flow/sendWorkerAway.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementScreen.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CardCollectionScreen.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeItem.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeScreen.h"
#include "zezuvuro/ui/screen/dispensaryScreen/CreateSaleDialog.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/giftBox/GiftBoxScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HarvestPlantDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HelpRewardDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PlantInfoDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchaseMysterySeedDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchasePotUpgradeDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/RaccoonDialog.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/LandUnlockDialog.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/NewLandDialog.h"
#include "zezuvuro/ui/screen/homeScreen/letter/LetterScreen.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"
#include "zezuvuro/ui/screen/questScreen/QuestDialog.h"
#include "zezuvuro/ui/screen/questScreen/QuestSelectScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/BlockReasonPopup.h"
#include "zezuvuro/ui/screen/redOrovScreen/LocalUserProfileScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageBox.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/NameEntryScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/ProfilePopups.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/RemoteUserProfileScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/SearchOverlay.h"
#include "zezuvuro/ui/screen/redOrovScreen/SocialConnectDialog.h"
#include "zezuvuro/ui/screen/stashScreen/StashScreen.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/store/OfferScreen.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleDialogs.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleRentalScreen.h"
#include "zezuvuro/ui/screen/workers/DezoInfoScreen.h"
#include "zezuvuro/ui/screen/workers/JobQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/population/PopulationGrowthScreen.h"
#include "zezuvuro/ui/screen/workers/population/PopulationSignScreen.h"
#include "zezuvuro/ui/screen/workers/RaccoonJobQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerContraptionInfoScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"
#include "zezuvuro/ui/screen/workshopScreen/WorkshopScreen.h"

#include <gtest/gtest.h>

namespace zezuvuro {

namespace {

/// Opens one screen from the farm. It names items by their ids, since it runs in every language.
template <class World> struct Shot {
    using Action = std::function<void(World&)>;

    /// `itsClose` is for what has to be answered.
    Shot(const char* itsName, Action itsOpen, Action itsClose = {})
        : name(itsName), open(std::move(itsOpen)), close(std::move(itsClose))
    {
    }

    const char* name;
    Action open;
    Action close;
};

void clearScreens(ScreenWorld& world)
{
    for (const auto& layers :
        {std::vector<std::string_view>{SCREEN_LAYER_CONFIRMATION, ScreenManager::SCREEN_LAYER_DIALOG},
            {SCREEN_LAYER_SCREENS_OVERLAY, SCREEN_LAYER_SCREENS, ScreenManager::SCREEN_LAYER_TUTORIAL}}) {
        for (const std::string_view layer : layers)
            ScreenManager::instance()->popAllScreens(layer);
        world.pass(ScreenWorld::settleSeconds);
    }
}

using Start = std::function<ScreenWorld::Options()>;

Start startsWith(const std::string& farm)
{
    return [=] { return ScreenWorld::Options{.farm = farm}; };
}

template <class World> void openOnce(const Shot<World>& shot, World& world, const Tour::Visit& visit)
{
    SCOPED_TRACE(shot.name);
    if (visit.beforeOpening)
        visit.beforeOpening();
    try {
        shot.open(world);
        world.pass(ScreenWorld::settleSeconds);
        world.picture(concat({shot.name, "-", visit.language}));
        if (visit.whenOpen)
            visit.whenOpen(world);
        if (shot.close)
            shot.close(world);
    } catch (const Error& error) {
        if (visit.times == 1 && visit.rounds == 1)
            ADD_FAILURE() << error.message();
    }
    clearScreens(world);
}

void leaveTheRoom(ScreenWorld& world)
{
    if (GrowOpScreen::current())
        world.pressBack();
}

template <class World>
Tour tour(const char* name, const Start& start, std::vector<Shot<World>> shots, bool isInTheRoom = false)
{
    return {name, [=](const Tour::Visit& visit) {
                ScreenWorld::Options options = inLanguage(visit.language, start());
                if (visit.isOnTallPhone)
                    std::tie(options.width, options.height) = std::pair(720, 1560);
                if (visit.prepare)
                    visit.prepare(options);
                World world(options);
                for (int round = 0; round < visit.rounds; ++round) {
                    for (const Shot<World>& shot : shots)
                        for (int time = 0; time < visit.times; ++time) {
                            openOnce(shot, world, visit);
                            if (!isInTheRoom)
                                leaveTheRoom(world);
                        }
                    leaveTheRoom(world);
                    if (visit.afterRound)
                        visit.afterRound(world);
                }
            }};
}

template <class T, class... Args> auto opens(Args... args)
{
    return [=](auto& world) { world.template open<T>(args...); };
}

auto taps(std::vector<std::string> path)
{
    return [=](auto& world) {
        for (const std::string& item : path)
            world.tap(item.c_str());
    };
}

// Farms

Start startsWithEverything()
{
    return [] { return ScreenWorld::Options{.farm = device::readFile(projectFile("tools/farms/everything.farm"))}; };
}

constexpr const char* busyFarm = R"(
    level 20
    give currency coins 5000
    give currency zizazuvi 90
    build busStop
    build mill
    build bakery
    build bakery
    build dairy
    build dispensary
    gizmo nail_printer 1
    gizmo brochizmo 1
    gizmo compost_o_matic 3
    give card compost_o_matic 70
    give card idea_lamp 9
    give stash flour 3
    give stash bread 12
    give storage plank 4
    plant bragflower 0
    start bakery 0)";

// Services that a desktop lacks

Ref<PurchasableItemData> priced(std::string_view product)
{
    return make<PurchasableItemData>(PurchasableItemManager::instance()->getItemByProductKey(product)->clientData,
        make<ProductData>(Value::record({{"id", product}, {"price", 4.99}, {"currencyCode", "USD"}})));
}

void openChest(ScreenWorld& world)
{
    world.backend->amend("service/openGachaChest", [](Value& reply) {
        reply.set("rewards", parseJson(R"([{"type": "card", "item": "nail_printer", "quantity": 4},
            {"item": "coins", "quantity": 1500}, {"item": "nail", "quantity": 3},
            {"type": "decoration", "item": "gnome", "quantity": 1}])"));
    });
    world.player()->gachaChest()->addPendingGachaChests("pirate_chest", 1, "chest_pirate");
    world.waitFor<GachaChestAwardDialog>();
    world.pass(3);
}

Ref<QuestInfo> activeQuest(std::string_view key)
{
    return QuestManager::instance()->getActiveQuest(key);
}

Tour farm()
{
    return tour<WorkerWorld>("farm", startsWithEverything(),
        {
            {"map", [](auto&) {}},
            {"phone", taps({"smartPhoneIcon"})},
            {"stash", opens<StashScreen>()},
            {"storage", opens<StorageScreen>()},
            {"storage_workers",
                [](auto& world) {
                    for (const char* key : {"13", "2", "9"}) {
                        const Ref<WorkerInfo> worker = world.player()->addWorkerInfoByKey(key);
                        worker->putInStorage();
                        world.player()->addWorkerToStorage(numberToText(worker->id()), 1, "test");
                    }
                    world.template open<StorageScreen>();
                    world.tap("workersTabButton");
                    world.pass(1);
                }},
            {"storage_decorations",
                [](auto& world) {
                    world.player()->addDecorationToStorage("gnome", 4);
                    world.player()->addDecorationToStorage("fountain", 1);
                    world.template open<StorageScreen>();
                    world.tap("decorationsTabButton");
                }},
            {"sell_decoration",
                [](auto& world) {
                    world.template open<SellDecorationDialog>(SellDecorationDialog::Request{
                        .decoration = findDefinition<DecorationData>("fountain"), .totalQuantity = 4});
                }},
            {"trash_item",
                [](auto& world) { world.template open<TrashItemDialog>(ItemData::getItemData("drama_sauce"), 12); }},
            {"workshop_done", opens<WorkshopScreen>()},
            {"cards", opens<CardCollectionScreen>()},
            {"dispensary",
                [](auto& world) {
                    world.player()->dispensary()->slots()[0]->addSaleItem("lavender_ice", 12, 12345, true);
                    world.template open<DispensaryScreen>();
                }},
            {"create_sale",
                [](auto& world) {
                    world.template open<DispensaryScreen>();
                    world.tap("slot1");
                    world.template waitFor<CreateSaleDialog>();
                }},
            {"first_rental",
                [](auto& world) {
                    world.template open<VehicleRentalScreen>();
                    world.template waitFor<VehicleFTUEDialog>();
                }},
            {"vehicles", opens<VehicleRentalScreen>()},
            {"rental_over",
                [](auto& world) {
                    world.template open<VehicleExpiryDialog>(VehicleExpiryDialog::Request{
                        .vehicle = VehicleData::getVehicleById(4), .coinTally = 12345, .expTally = 678});
                }},
            {"orders",
                [](auto& world) {
                    for (const auto& [item, quantity] : world.player()->jobList()->list().at(0)->requirements)
                        world.player()->addBudToStash(item, quantity);
                    world.template open<JobsScreen>();
                }},
            {"production",
                [](auto& world) {
                    world.template open<ContraptionDialog>(
                        ContraptionDialog::Request{world.player()->getContraption("dairy")});
                }},
            {"pasture", [](auto& world) { world.tapTile(world.tile("pasture")); }},
            {"population", opens<PopulationSignScreen>()},
            {"achievements", opens<AchievementScreen>()},
            {"character",
                [](auto& world) {
                    world.template open<CharacterOverlay>(
                        CharacterOverlay::Request{.dialog = Localization::translate("TUTORIAL_karma"),
                            .puppetFile = "assets/animations/shared/tutorial/olgaBig.pup",
                            .animation = "regular_gesture"});
                }},
            {"store", opens<CornerStore>()},
            {"store_money",
                [](auto& world) {
                    world.template open<CornerStore>();
                    world.tap("STORE_TAB_MONEY");
                }},
        });
}

Tour building()
{
    const auto showUpgrade = [](const char* kind) {
        return [=](auto& world) {
            UpgradeDialog::showDialog(kind);
            world.template waitFor<Dialog>();
        };
    };
    return tour<MapWorld>("building", startsWith(busyFarm),
        {
            {"upgrade", showUpgrade("stash")},
            {"upgrade_dispensary", showUpgrade("dispensary")},
            {"upgrade_bakery", showUpgrade("bakery")},
            {"upgrade_obstacle",
                [](auto& world) {
                    UpgradeDialog::showDialog({.identifier = make<RemoveObstacleIdentifier>(-20, 54, "oak1")});
                    world.template waitFor<Dialog>();
                }},
            {"upgrade_missing",
                [=](auto& world) {
                    showUpgrade("decorationStorage")(world);
                    world.tap("confirmButton");
                }},
            {"upgrade_instant",
                [=](auto& world) {
                    showUpgrade("decorationStorage")(world);
                    world.tap("instantUpgradeButton");
                }},
            {"workshop", opens<WorkshopScreen>()},
            {"land",
                [](auto& world) {
                    world.tapTile(world.tile(-20, 36));
                    world.template waitFor<LandUnlockDialog>();
                }},
            {"new_land", [](auto& world) { world.template open<NewLandDialog>(LandSegmentData::getLandSegment("3")); }},
            {"speed_up",
                [](auto& world) {
                    SpeedUpOffer::open(SpeedUp::ofContraption(*world.player()->getContraption("bakery")));
                    world.template waitFor<SpeedBuyDialog>();
                }},
            {"missing_items",
                [](auto&) {
                    MissingItemsOffer::open({.costs = {{"stash", "flour", 9}, {"storage", "brick", 3}}});
                }},
            {"missing_coins",
                [](auto&) {
                    MissingItemsOffer::open({.costs = {{"currency", "coins", 99999}, {"storage", "nail", 3}}});
                }},
            {"missing_for_card",
                opens<DynamicSpeedBuyDialog>(MissingItemsOffer{.costs = {{"currency", "coins", 99999}}})},
            {"resupply_building",
                [](auto& world) {
                    world.player()->getContraption("dairy")->forceMaintenanceState();
                    world.template open<ContraptionSupplyDialog>(world.player()->getContraption("dairy"));
                }},
            {"gizmo",
                [](auto& world) {
                    world.template open<GizmoContraptionDialog>(world.player()->gizmos()->getByDataId("nail_printer"));
                }},
            {"gizmo_repeater",
                [](auto& world) {
                    world.template open<GizmoRepeaterDialog>(world.player()->gizmos()->getByDataId("brochizmo"));
                }},
            {"gizmo_supply",
                [](auto& world) {
                    world.template open<GizmoSupplyDialog>(world.player()->gizmos()->getByDataId("nail_printer"));
                }},
            {"gizmo_info", opens<GizmoInfoDialog>("idea_lamp")},
            {"card_info",
                [](auto& world) { world.template open<CardInfoDialog>(GizmoData::getGizmoById("compost_o_matic")); }},
            {"card_locked",
                [](auto& world) {
                    world.template open<CardInfoDialog>(GizmoData::getGizmoById("unicorn_mower"));
                    world.tap("unlockButton");
                }},
            {"card_upgrade",
                [](auto& world) {
                    world.template open<CardUpgradeDialog>(GizmoData::getGizmoById("compost_o_matic"));
                    world.pass(4);
                }},
            {"remove_map_item",
                opens<RemoveMapItemDialog>(RemoveMapItemDialog::Request{.key = "gnome", .coins = 75, .experience = 3})},
            {"cancel_sale",
                [](auto& world) {
                    const auto slot = make<DispensarySlotInfo>();
                    slot->addSaleItem("lavender_ice", 4, 40, false, false);
                    world.template open<CancelSaleDialog>(CancelSaleDialog::Request{.slot = slot, .moveCost = 3});
                }},
            {"emerald_pot", opens<EmeraldPotDialog>(EmeraldPotDialog::Request{})},
            // From here on an upgrade runs.
            {"builder",
                [=](auto& world) {
                    const auto stash = make<UpgradeBuildingIdentifier>("stash");
                    world.player()->upgradeInfo()->upgrade(*stash->nextLevelData(), stash);
                    showUpgrade("storage")(world);
                    world.tap("confirmButton");
                }},
            {"upgrade_speed_up", [](auto&) { SpeedUpOffer::open(SpeedUp::ofRunningUpgrade()); }},
            {"upgrade_done", [](auto& world) { world.skip(86400); }},
        });
}

Tour locked()
{
    return tour<MapWorld>("locked", startsWith("level 8\nbuild dairy\nbuild dairy\nbuild dairy"),
        {
            {"stash_empty", opens<StashScreen>()},
            {"storage_empty", opens<StorageScreen>()},
            {"upgrade_locked",
                [](auto& world) {
                    UpgradeDialog::showDialog("decorationStorage");
                    world.template waitFor<NoUpgradeAvailableDialog>();
                }},
            {"upgrade_last", [](auto&) { UpgradeDialog::showDialog("dairy"); }},
            {"dispensary_empty", opens<DispensaryScreen>()},
            {"cards_empty", opens<CardCollectionScreen>()},
            {"vehicles_locked", opens<VehicleRentalScreen>()},
            {"store_locked", opens<CornerStore>()},
            {"achievements_new", opens<AchievementScreen>()},
            {"news", opens<NewsDialog>()},
        });
}

Tour workers()
{
    return tour<WorkerWorld>("workers",
        startsWith("level 16\ngive currency zizazuvi 490\nbuild busStop\nbuild mill\nbuild mill\nbuild bakery"),
        {
            {"next_bus",
                [](auto& world) {
                    world.player()->clearCurrentBusStopWorker();
                    world.tapTile(world.tile("busStop"));
                }},
            {"job_card",
                [](auto& world) {
                    world.arrive("17");
                    world.tapTile(world.tile("busStop"));
                    world.template waitFor<JobQuestInfoScreen>();
                }},
            {"job_trash",
                [](auto& world) {
                    world.tapTile(world.tile("busStop"));
                    world.tap("trashButton");
                }},
            {"placement",
                [](auto& world) {
                    world.arriveReady("9");
                    world.tapTile(world.tile("busStop"));
                    world.template waitFor<WorkerPlacementScreen>();
                }},
            {"slacker_feed",
                [](auto& world) {
                    const Ref<WorkerInfo> slacker = world.addSlacker("14", -14, 55);
                    slacker->setUseCount(3);
                    world.template open<SlackerContraptionInfoScreen>(WorkerCard::Request{slacker});
                }},
            {"slacker_placement",
                [](auto& world) {
                    world.template open<SlackerContraptionInfoScreen>(
                        WorkerCard::Request{world.player()->getSlackers().front()});
                    world.tap("placementButton");
                }},
            {"slacker_treat",
                [](auto& world) {
                    const Ref<WorkerInfo> worker = world.player()->getSlackers().front();
                    worker->setUseCount(worker->data()->slackerData.maintenanceCount);
                    world.template open<WorkerSupplyDialog>(worker);
                }},
            {"slacker_dreamer",
                [](auto& world) {
                    const Ref<WorkerInfo> slacker = world.addSlacker("20", -15, 55);
                    world.skip(8 * 3600);
                    world.template open<SlackerQuestInfoScreen>(WorkerCard::Request{slacker});
                }},
            {"every_worker",
                [](auto& world) {
                    for (const Ref<WorkerData>& data : allDefinitions<WorkerData>()) {
                        const Ref<WorkerInfo> worker = world.player()->addWorkerInfoByKey(data->key());
                        world.template open<WorkerPlacementScreen>(WorkerPlacementScreen::Request{worker});
                        world.pressBack();
                        world.player()->removeWorkerInfo(worker->id(), "test");
                    }
                }},
            {"slackers_full", opens<PurchaseSlackerCapacityDialog>()},
            {"slackers_more",
                [](auto& world) {
                    world.player()->setPopulation(5);
                    world.template open<SlackerCapacityIncreaseDialog>();
                    world.pass(1.5);
                }},
            {"slacker_info", opens<SlackerInfoDialog>("21")},
            {"boot_worker",
                [](auto& world) {
                    world.template open<BootWorkerConfirmationDialog>(
                        BootWorkerConfirmationDialog::Request{.worker = WorkerData::getWorkerById("28")});
                }},
            {"dezo",
                [](auto& world) {
                    world.player()->dezoInfo()->startNewDezoTasks();
                    world.pass(1);
                    world.template open<DezoInfoScreen>(WorkerCard::Request{world.player()->dezoInfo()});
                }},
            {"raccoon_job",
                [](auto& world) {
                    world.template open<RaccoonJobQuestInfoScreen>(RaccoonJobQuestInfoScreen::Request{
                        .chain = JobChainManager::instance()->getActiveJobChain(WorkerData::raccoonId),
                        .head = Point{560, 900}});
                }},
            {"production_workers",
                [](auto& world) {
                    world.tapTile(world.tile("mill"));
                    world.tap("workerSlot1/button");
                }},
            {"population_growth",
                [](auto& world) {
                    world.template open<PopulationGrowthScreen>(
                        PopulationGrowth{.from = 5, .to = 6, .xpReward = 12}, world.player()->blockLevelUps());
                    world.pass(3);
                }},
            {"letter",
                [](auto& world) {
                    sendWorkerAway(world.addSlacker("5", -16, 55), "test");
                    world.template waitFor<LetterScreen>();
                    world.waitUntil([&] { return world.isShown("envelope"); });
                    world.tap("envelope");
                    world.pass(4);
                }},
        });
}

Tour growRoom()
{
    return tour<RoomWorld>("growRoom",
        startsWith("level 12\ngive currency coins 500\nplot\nplot\nplant bragflower 0\nplant giggle_mint 1\nwait 2m"),
        {
            {"room",
                [](auto& world) {
                    world.keepMitesAway();
                    world.enter();
                }},
            {"plant_info", [](auto& world) { world.template open<PlantInfoDialog>(world.plot()); }},
            {"harvest",
                [](auto& world) {
                    HarvestPlantDialog::open(world.plot(), {});
                    world.template waitFor<HarvestPlantDialog>();
                    world.tap(Point{400, 640});
                    world.pass(3);
                }},
            {"mystery_seed", opens<PurchaseMysterySeedDialog>(2, Callback<>())},
            {"golden_pot",
                [](auto& world) {
                    world.template open<PurchasePotUpgradeDialog>(priced("plantpot.gold"), WeakCallback<>());
                }},
            {"help_thanks",
                [](auto& world) {
                    world.template open<HelpRewardDialog>(
                        make<PendingSpiderMiteRewardData>("crumbs", make<AwardData>("wheatever", 2), false),
                        HelpRewardDialog::STATE_HELP_PLANT);
                }},
            {"help_no_room",
                [](auto& world) {
                    HelpRewardDialog::openNoRoom(
                        make<PendingSpiderMiteRewardData>("crumbs", make<AwardData>("wheatever", 2), false), {});
                    world.template waitFor<HelpRewardDialog>();
                }},
            {"room_raccoon", [](auto& world) { world.goTo(0); }},
            {"room_generator", [](auto& world) { world.goTo(1); }},
            {"raccoon_errand",
                [](auto& world) {
                    world.player()->award(
                        make<AwardData>(RewardType("raccoonContraption"), "31", 1), {.source = "test"});
                    world.template open<RaccoonDialog>();
                }},
            {"room_seeds",
                [](auto& world) {
                    world.goTo(4);
                    world.tapPot();
                    world.pass(1);
                }},
        },
        true);
}

Tour quests()
{
    const auto duringTheTeaParty = [] {
        const auto backend = make<InProcessBackend>();
        backend->nowMillis += 27.5 * 86400 * 1000;
        return ScreenWorld::Options{.farm = "level 6", .backend = backend};
    };
    return tour<MapWorld>("quests", duringTheTeaParty,
        {
            {"quests", opens<QuestSelectScreen>()},
            {"quest",
                [](auto& world) {
                    world.template open<QuestSelectScreen>();
                    world.template open<QuestDialog>(activeQuest("flour_power"));
                }},
            {"quest_hint",
                [](auto& world) {
                    world.template open<QuestSelectScreen>();
                    world.template open<QuestDialog>(activeQuest("flour_power"));
                    world.tap("questConditionPanelSimple");
                }},
            {"quest_chain",
                [](auto& world) {
                    world.template open<QuestSelectScreen>();
                    world.template open<QuestChainDialog>(
                        LimitedTimeQuestManager::instance()->activeQuestChainList().front());
                }},
        });
}

Tour rewards()
{
    return tour<MapWorld>("rewards", startsWith("level 14"),
        {
            {"level_up", opens<LevelUpRewardsDialog>(LevelUpRewardsDialog::Request{.level = 15})},
            {"level_unlocks", opens<LevelUpUnlocksDialog>(10)},
            {"plant_unlock",
                [](auto& world) {
                    world.template open<PlantUnlockDialog>(findDefinition<PlantData>("piggybank_sage"));
                    world.pass(1.5);
                }},
            {"single_award",
                [](auto& world) {
                    world.template open<SingleAwardDialog>(
                        SingleAwardDialog::Request{.award = make<AwardData>("copper_pipe", 12)});
                    world.pass(1);
                }},
            {"reward",
                [](auto& world) {
                    world.template open<RewardDialog>(RewardDialog::Request{.title = "PURCHASE_SUCCESS_TITLE",
                        .message = "PURCHASE_ITEM_DELIVERED",
                        .delivery = RewardDelivery::of(
                            {.rewards = {make<AwardData>("coins", 1200), make<AwardData>("lavender_ice", 2)}})});
                }},
            {"suitcase",
                [](auto& world) {
                    world.template open<SuitcaseDialog>(PopupDialogs::Gift{.message = "MAIL_LIST_REWARD_CONTENT",
                        .rewards = parseJson(R"([{"type": "currency", "item": "zizazuvi", "quantity": 105}])")});
                    world.pass(2);
                }},
            {"daily_rewards", opens<DailyRewardDialog>(Callback<>())},
            {"daily_reward",
                [](auto& world) {
                    world.template open<DailyRewardSplash>(
                        make<PendingReward>(make<AwardData>("coins", 500), RewardRoad::dailySplash, "", ""),
                        Callback<>());
                }},
            {"chest",
                [](auto& world) {
                    world.template open<GachaChestPurchaseInfoDialog>(GachaChestPurchaseInfoDialog::Request{
                        "pirate_chest", PurchasableItemManager::instance()->getItemByProductKey("chest_pirate"), {}});
                }},
            {"chest_claim", opens<GachaChestClaimInfoDialog>("grandmas_trunk", Callback<>())},
            {"chest_odds",
                [](auto& world) {
                    GachaChestBaseInfoDialog::open("grandmas_trunk");
                    world.template waitFor<GachaChestBaseInfoDialog>();
                    world.tap("oddsButton");
                    world.template waitFor<OddsListDialog>();
                }},
            {"chest_free",
                [](auto& world) {
                    const Ref<PurchasableItemData> product =
                        PurchasableItemManager::instance()->getItemByProductKey("chest_shoebox_free");
                    world.player()->gachaChest()->claimFreeGachaChest(product);
                    world.template open<GachaChestPurchaseInfoDialog>(
                        GachaChestPurchaseInfoDialog::Request{"shoebox", product, {}});
                }},
            {"chest_award", openChest},
            {"chest_summary",
                [](auto& world) {
                    openChest(world);
                    for (int i = 0; i < 30 && !world.template shown<GachaChestSummaryDialog>(); ++i)
                        world.tap(Point{400, 640});
                    world.pass(1);
                }},
            {"box", opens<MysteryBoxInfoDialog>("dailyReward_7")},
            {"box_reward",
                [](auto& world) {
                    world.template open<MysteryBoxRewardDialog>(MysteryBoxRewardDialog::Request{
                        .boxId = "raccoon_sack", .award = make<AwardData>("good_idea", 3)});
                    world.pass(3);
                }},
            {"gift_box",
                [](auto& world) {
                    world.player()->addGiftItem("slacker", "5", 1, {.source = "credit"});
                    world.player()->addGiftItem("decoration", "fountain", 1, {.source = "purchase"});
                    world.player()->addGiftItem("storage", "duct_tape", 12, {.source = "dailyRewards"});
                    world.player()->addGiftItem("gizmo", "nail_printer", 1, {.source = "gachaChest"});
                    world.template open<GiftBoxScreen>();
                }},
        });
}

/// A phone, which has prices in real money.
ScreenWorld::Options onPhone(const std::string& farm)
{
    const auto phone = std::make_shared<PhoneStore>();
    ScreenWorld::Options options = phone->options(farm);
    options.beforeStart = [phone, start = options.beforeStart](ScreenWorld& world) { start(world); };
    return options;
}

Tour store()
{
    const auto opensAt = [](const char* element) {
        return [=](auto& world) {
            CornerStore::openStore(element);
            world.template waitFor<CornerStore>();
        };
    };
    return tour<MapWorld>("store",
        [] { return onPhone("level 12\ngive currency coins 9980\ngive currency zizazuvi 90"); },
        {
            {"store_bundles", opensAt("STORE_ELEMENT_BUNDLES")},
            {"store_prices", opensAt("STORE_ELEMENT_ZIZAZUVI")},
            {"store_chests", opensAt("STORE_ELEMENT_GACHA_CHESTS")},
            {"store_decorations", opensAt("STORE_ELEMENT_DECORATIONS")},
            {"store_sale", opensAt("STORE_ELEMENT_LIMITED_TIME")},
            {"store_confirm",
                [=](auto& world) {
                    opensAt("STORE_ELEMENT_DECORATIONS")(world);
                    world.tap("buy_gnome/buyButton");
                }},
            {"offers", opens<OfferScreen>()},
            {"promotion",
                [](auto& world) {
                    world.template open<PromoDialog>(
                        PurchasableItemManager::instance()->getItemByProductKey("promo_builder"), Callback<>());
                }},
            {"starter_pack",
                [](auto& world) {
                    world.template open<StarterPackPopup>(priced("starter_pack"), Callback<void(bool)>());
                }},
            {"zizazuvi_pipe",
                [](auto& world) {
                    for (int i = 0; i < 7; ++i)
                        world.player()->addPotbuckPipeAccumulation("resupplyWorker", concat({i}), 1, 1000);
                    world.template open<PotbuckPipePurchaseDialog>(priced("potbuck_pipe"), Callback<void(bool)>());
                }},
            {"other_game", opens<CrossPromoDialog>()},
            {"no_zizazuvi", [](auto&) { DialogUtil::instance()->notEnoughZizazuvi(1234, false); }},
            {"no_coins", [](auto&) { DialogUtil::instance()->notEnoughCoins(123456); }},
            {"no_guano", [](auto&) { DialogUtil::instance()->notEnoughGuano(false); }},
        });
}

/// Restarts the game, as meetRivals() does: only then it knows the player's name.
void meetOlga(ScreenWorld& world)
{
    Backend::instance()->request("service/addProfileName", Value::record({{"profileName", "myself"}}));
    world.restart();
    world.player()->setMessagingPermission(PlayerInfo::MESSAGING_PERMISSION_ALL);
    SaveManager::instance()->save(true);
    world.pass(0.1);
    OtherPlayer olga(world.backend, "olga", R"({"level": 12, "messagingPermission": 1})");
    olga.ask("addFollower", {{"followingId", world.player()->internalId()}});
    olga.write(world.player()->internalId(), "Hello! Do you have any planks to spare?");
    olga.sell("bread", 2, 100, true);
}

Tour friends()
{
    const auto openProfile = [](auto& world) {
        world.template open<RedOrovScreen>();
        world.tap("followersToggle");
        world.tap("friendCard/portrait");
        world.template waitFor<RemoteUserProfileScreen>();
    };
    return tour<MapWorld>("friends", startsWith("level 8"),
        {
            {"bud_book", opens<RedOrovScreen>()},
            {"bud_book_messages_empty",
                [](auto& world) {
                    world.template open<RedOrovScreen>();
                    world.tap("messagesToggle");
                }},
            {"profile_own", opens<LocalUserProfileScreen>()},
            {"name_entry", opens<NameEntryScreen>()},
            {"name_refused",
                [](auto& world) {
                    world.template open<NameEntryScreen>();
                    world.tap("nameInput");
                    world.hand().type("a!b");
                    world.hand().pressKey(device::Key::enter);
                }},
            {"profile_zodav",
                [](auto& world) {
                    world.template open<RedOrovScreen>();
                    world.tap("friendCard/portrait");
                }},
            {"bud_book_followers",
                [](auto& world) {
                    if (world.player()->profileName.empty())
                        meetOlga(world);
                    world.template open<RedOrovScreen>();
                    world.tap("followersToggle");
                }},
            {"bud_book_messages",
                [](auto& world) {
                    world.template open<RedOrovScreen>();
                    world.tap("messagesToggle");
                }},
            {"chat",
                [](auto& world) {
                    world.template open<RedOrovScreen>();
                    world.tap("messagesToggle");
                    world.tap("messageUserCard/nameField");
                    world.template waitFor<MessageScreen>();
                }},
            {"message", [](auto& world) { world.template open<MessageBox>(MessageBox::OnSend()); }},
            {"search", [](auto& world) { world.template open<SearchOverlay>(SearchOverlay::OnFound()); }},
            {"profile", openProfile},
            {"block",
                [=](auto& world) {
                    openProfile(world);
                    world.tap("blockButton");
                    world.tap("btnYes");
                }},
            {"portrait", opens<PortraitPopup>()},
            {"status", opens<UpdateStatusScreen>()},
            {"connect",
                [](auto&) {
                    openScreen<SocialConnectDialog>("socialConnectDialog", ScreenManager::SCREEN_LAYER_DIALOG,
                        [](SocialConnectDialog& dialog) { dialog.setCallbacks({}, {}); });
                }},
            {"connect_gift",
                [](auto&) {
                    openScreen<FancySocialConnectDialog>("fancySocialConnectDialog", ScreenManager::SCREEN_LAYER_DIALOG,
                        [](FancySocialConnectDialog& dialog) { dialog.setCallbacks({}, {}); });
                }},
            {"adverts",
                [](auto& world) {
                    world.template open<DeruvaDazeScreen>();
                    world.tap("refreshButton");
                }},
            {"shop",
                [](auto& world) {
                    world.template open<DeruvaDazeScreen>();
                    world.tap(world.template allShown<DeruvaDazeItem>().at(1));
                    world.template waitFor<DispensaryScreen>();
                }},
            {"visit",
                [=](auto& world) {
                    openProfile(world);
                    world.tap("footer/visitButton");
                    world.pass(4);
                }},
        });
}

void meetRivals(ScreenWorld& world)
{
    Backend::instance()->request("service/addProfileName", Value::record({{"profileName", "myself"}}));
    for (int i = 0; i < 5; ++i)
        OtherPlayer(world.backend, concat({"rival", i}), R"({"level": 12})")
            .save(concat({R"({"karmaInfo": {"contest": {"contestId": 0}}, "karma": )", 2400 - 400 * i, "}"}));
    world.restart();
}

Tour karma()
{
    const auto tab = [](const char* button) {
        return [=](auto& world) {
            world.template open<KarmaScreen>(CoreEngine::currentFarmPlayerInfo());
            world.tap(button);
        };
    };
    const auto result = [](int taps) {
        return [=](auto& world) {
            world.template open<KarmaScreen>(CoreEngine::currentFarmPlayerInfo());
            const Value entry = parseJson(R"({"contestId": 8, "tier": "gold", "rank": 1, "karma": 1200, "actions": [
                {"id": 1, "icon": "HarvestTool", "karmaEarned": 480}, {"id": 2, "icon": "WaterTool", "karmaEarned": 240},
                {"id": 3, "icon": "SpiderMiteTool", "karmaEarned": 120}, {"id": 4, "icon": "water", "karmaEarned": 360}], "rewards": [
                {"type": "currency", "item": "coins", "quantity": 1500}, {"type": "storage", "item": "brick", "quantity": 5}]})");
            KarmaManager::instance()->updateContest(Value::record({{"lastContestEntry", entry}, {"result", entry}}));
            world.pass(3);
            for (int i = 0; i < taps; ++i)
                world.tap("FFButton");
        };
    };
    return tour<MapWorld>("karma", startsWith("level 12"),
        {
            {"karma_actions", tab("karmaTabButton")},
            {"karma_rewards",
                [](auto& world) {
                    if (world.player()->profileName.empty())
                        meetRivals(world);
                    world.template open<KarmaScreen>(CoreEngine::currentFarmPlayerInfo());
                }},
            {"karma_leaderboard", tab("leaderboardTabButton")},
            {"karma_trophies", tab("trophyTabButton")},
            {"karma_result", result(0)},
            {"karma_result_rewards", result(2)},
            {"karma_result_trophy", result(3)},
        });
}

Tour settings()
{
    const auto linked = [] {
        return ScreenWorld::Options{.farm = "level 5", .beforeStart = [](ScreenWorld& starting) {
                                        starting.backend->amend("service/getGameSettings", Phone::addOffers);
                                    }};
    };
    const auto settingsAnd = [](const char* button) {
        return [=](auto& world) {
            world.template open<SettingsDialog>();
            world.tap(button);
        };
    };
    return tour<MapWorld>("settings", linked,
        {
            {"settings", opens<SettingsDialog>()},
            {"settings_graphics", settingsAnd("graphicsToggle")},
            {"settings_cache", settingsAnd("clearCacheButton")},
            {"languages", opens<LanguagePopup>()},
            {"language",
                [](auto& world) {
                    world.template open<LanguagePopup>();
                    world.tap("languagePopup/de");
                }},
            {"delete_account", opens<AccountDeleteConfirmDialog>()},
            {"privacy", opens<PrivacyDialog>(Callback<>())},
            {"ratings",
                [](auto& world) {
                    world.template open<RatingsDialog>("RATINGS_DIALOG_CONTENT", Callback<>());
                    world.tap("star4");
                }},
            {"ratings_later",
                [](auto& world) {
                    world.template open<RatingsDialog>("RATINGS_DIALOG_CONTENT", Callback<>());
                    world.pressBack();
                }},
            {"mail_list", opens<MailListDialog>(Callback<>())},
            {"deletion_runs", opens<AccountDeleteInProgressDialog>(Callback<>())},
            {"deletion_done", opens<AccountDeleteDoneDialog>(Callback<>())},
            {"quit", [](auto& world) { world.pressBack(); }},
            {"which_farm",
                [](auto&) {
                    PopupDialogs::instance()->chooseAccountDialog(
                        Value::record({{"deviceLevel", 12}, {"remoteLevel", 9},
                            {"deviceLastPlayed", Localization::translate("DIALOG_CHOOSE_ACCOUNT_NOW")},
                            {"remoteLastPlayed", Localization::translate("DIALOG_CHOOSE_ACCOUNT_UNKNOWN")}}),
                        {}, {});
                }},
            {"full_stash", [](auto&) { DialogUtil::instance()->showGiftBoxOverflowDialog("stash"); }},
        });
}

/// The fatal ones as the cheats preview them, so that nothing restarts.
Tour errors()
{
    std::vector<Shot<MapWorld>> shots;
    for (const ErrorInfo& error : ErrorCodes::all())
        shots.push_back({error.id.data(),
            [id = error.id](auto& world) {
                world.log.allow("shows the error");
                DialogUtil::instance()->errorDialog(id, DialogUtil::Purpose::cheatScreenOverride);
            },
            [](auto& world) { world.tap("btnYes"); }});
    return tour<MapWorld>("errors", startsWith(""), shots);
}

/// The first lessons, as a beginner plays them.
Tour lessons()
{
    const auto withTutorials = [] { return ScreenWorld::Options{.hasTutorials = true}; };
    return tour<MapWorld>("lessons", withTutorials,
        {
            {"lessons_done",
                [](auto& world) {
                    Beginner beginner(world, concat({"lesson-", Corvex::properties().language}));
                    beginner.playUntil([] { return TutorialManager::instance()->isTutorialComplete("startTutorial"); });
                }},
        });
}

} // namespace

std::vector<Tour> allTours()
{
    return {lessons(), farm(), building(), locked(), workers(), growRoom(), quests(), rewards(), store(), friends(),
        karma(), settings(), errors()};
}

} // namespace zezuvuro
