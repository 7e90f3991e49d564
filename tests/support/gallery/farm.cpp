#include "tests/support/gallery/tours.h"

#include "device/Folder.h"
#include "tests/support/gallery/Shot.h"
#include "tests/support/OrdersWorld.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/WorkerWorld.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"
#include "zezuvuro/ui/dialog/sell/SellDecorationDialog.h"
#include "zezuvuro/ui/dialog/sell/TrashItemDialog.h"
#include "zezuvuro/ui/dialog/story/CharacterOverlay.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementScreen.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CardCollectionScreen.h"
#include "zezuvuro/ui/screen/dispensaryScreen/CreateSaleDialog.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/stashScreen/StashScreen.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleDialogs.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleRentalScreen.h"
#include "zezuvuro/ui/screen/workers/population/PopulationSignScreen.h"
#include "zezuvuro/ui/screen/workshopScreen/WorkshopScreen.h"

namespace zezuvuro::tours {

namespace {

Start startsWithEverything()
{
    return [] { return ScreenWorld::Options{.farm = device::readFile(projectFile("tools/farms/everything.farm"))}; };
}

} // namespace

Tour farm()
{
    return tour<WorkerWorld>("farm", startsWithEverything(),
        {
            {"map", [](auto&) {}},
            {"phone", [](auto& world) { world.tap("smartPhoneIcon"); }},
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

} // namespace zezuvuro::tours
