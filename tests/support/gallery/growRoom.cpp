#include "tests/support/gallery/tours.h"

#include "tests/support/gallery/Shot.h"
#include "tests/support/RoomWorld.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HarvestPlantDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HelpRewardDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PlantInfoDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchaseMysterySeedDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchasePotUpgradeDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/RaccoonDialog.h"

namespace zezuvuro::tours {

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
            {"mystery_seed", opens<PurchaseMysterySeedDialog>(Price::zizazuvi(2), Callback<>())},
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

} // namespace zezuvuro::tours
