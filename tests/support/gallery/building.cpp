#include "tests/support/gallery/tours.h"

#include "tests/support/gallery/Shot.h"
#include "zezuvuro/data/serialization/dispensary/DispensarySlotInfo.h"
#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/rules/SpeedUp.h"
#include "zezuvuro/ui/dialog/cardCollection/CardInfoDialog.h"
#include "zezuvuro/ui/dialog/cardCollection/CardUpgradeDialog.h"
#include "zezuvuro/ui/dialog/gizmoDialogs/GizmoDialogs.h"
#include "zezuvuro/ui/dialog/sell/CancelSaleDialog.h"
#include "zezuvuro/ui/dialog/sell/RemoveMapItemDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/DynamicSpeedBuyDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/EmeraldPotDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/LandUnlockDialog.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/NewLandDialog.h"
#include "zezuvuro/ui/screen/workshopScreen/WorkshopScreen.h"

namespace zezuvuro::tours {

namespace {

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

bool always()
{
    return true;
}

} // namespace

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
                    MissingItemsOffer::open({.costs = {{"stash", "flour", 9}, {"stash", "butter", 2},
                                                 {"stash", "bread", 14}, {"storage", "brick", 3}},
                        .isOpen = always});
                }},
            {"missing_coins",
                [](auto&) {
                    MissingItemsOffer::open(
                        {.costs = {{"currency", "coins", 99999}, {"storage", "nail", 3}}, .isOpen = always});
                }},
            {"missing_for_card",
                opens<DynamicSpeedBuyDialog>(
                    MissingItemsOffer{.costs = {{"currency", "coins", 99999}}, .isOpen = always})},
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

} // namespace zezuvuro::tours
