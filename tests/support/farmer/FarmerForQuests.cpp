// What the Farmer does only because a quest asks for it.

#include "tests/support/farmer/Farmer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/VehicleData.h"
#include "zezuvuro/ui/dialog/sell/TrashItemDialog.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/LocalUserProfileScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/NameEntryScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"
#include "zezuvuro/ui/screen/stashScreen/StashScreen.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleDialogs.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleRentalScreen.h"

namespace zezuvuro {

namespace {

// Counted for each kind of goal, so two goals of the same kind share one pause.
constexpr double secondsBetweenTries = 300;

} // namespace

bool Farmer::workForQuests()
{
    static constexpr std::pair<std::string_view, bool (Farmer::*)()> errands[] = {
        {"MoveObjectCondition", &Farmer::moveMill},
        {"TrashCondition", &Farmer::trashGoods},
        {"TrashJobCondition", &Farmer::trashAnyOrder},
        {"SetUsernameCondition", &Farmer::chooseName},
        {"BuyCondition", &Farmer::buyFromZodav},
        {"VehicleRentalCondition", &Farmer::rentVehicle},
    };
    for (const Goal& goal : openGoals()) {
        // Gives the end of the table for a kind without an errand. Such a goal is skipped below,
        // unless it asks for help with plants.
        const auto* errand =
            std::ranges::find(errands, goal.kind, &std::pair<std::string_view, bool (Farmer::*)()>::first);
        // Told apart by its argument and not by its kind alone, so it cannot stand in the table.
        const bool isHelp = goal.is("ToolCondition") && goal.arg("toolType") == "PLANT_HELP_OFFERED";
        if (errand == std::end(errands) && !isHelp)
            continue;
        // Asked only once an errand is known, since asking already starts the pause. An errand
        // that then returns false also rests for 300 seconds, and the loop goes on to the next
        // goal.
        if (!isTimeFor(goal.kind, secondsBetweenTries))
            continue;
        // Help has to be checked first, because errand then points to the end of the table.
        if (isHelp ? helpZodav() : (this->*errand->second)())
            return true;
    }
    return false;
}

bool Farmer::moveMill()
{
    goToMap();
    const Ref<ZeIsometricTile> mill = _world.tile("mill");
    const std::vector<Ref<IsometricTileInfo>> records = player()->homeIsometricGridInfo()->tileList();
    const Ref<IsometricTileInfo> record =
        *std::ranges::find(records, std::string_view("mill"), [](const auto& each) { return each->staticDataKey(); });
    // Read before the first drag, so that each try is measured from where the mill stands and not
    // from the try before.
    const int row = record->row(), column = record->column();
    // Three tiles along each axis, then four diagonally, then a single one. A mill at row 10,
    // column 12 is tried at 13/12, 7/12, 10/15, 10/9, 14/16, 6/8, 11/12 and 10/13.
    for (const auto& [rows, columns] : {std::pair{3, 0}, {-3, 0}, {0, 3}, {0, -3}, {4, 4}, {-4, -4}, {1, 0}, {0, 1}}) {
        _world.holdTile(mill);
        _world.dragTile(mill, row + rows, column + columns);
        // The button tells whether the mill may stand here, so the farmer needs no rules of the
        // grid.
        if (Hud::current()->moveModeConfirmButton()->enabled()) {
            _world.tap("moveHud/confirmButton");
            return true;
        }
        // Leaves move mode, since the next try begins by holding the tile again.
        _world.tap("moveHud/cancelButton");
    }
    return false;
}

bool Farmer::trashGoods()
{
    const std::vector<std::string> ids = player()->stash().ids();
    // Has to come before the search for the largest, which has no result to give for an empty
    // list.
    if (player()->getNumItemsInStash() == 0)
        return false;
    // Of several with the same number, the first is taken.
    const std::string most =
        *std::ranges::max_element(ids, {}, [this](const std::string& id) { return player()->getNumOfStashItem(id); });
    openStash();
    reach<TrashItemDialog>([&] { tapInList(most + "/trashButton"); });
    _world.tap("btnYes");
    return true;
}

bool Farmer::trashAnyOrder()
{
    // Takes the first open order without weighing its worth. The conditions on the collect job and
    // the van are the same for each order, so if one of them fails, none is trashed.
    for (const Ref<JobInfo>& job : player()->jobList()->list())
        if (job->jobStatus() == JobInfo::JOB_STATUS_OPEN && !job->isTrashed() && !player()->jobList()->getCollectJob()
            && !player()->vehicles()->isUpgradingVan()) {
            openOrder(job);
            _world.tap("trashButton");
            return true;
        }
    return false;
}

bool Farmer::chooseName()
{
    openFriends();
    reach<LocalUserProfileScreen>([this] { _world.tap("redOrovScreen/player"); });
    reach<NameEntryScreen>([this] { _world.tap("editUsernameButton"); });
    // The tap gives the input the focus, which typing needs.
    _world.tap("nameInput");
    _world.hand().type("Farmer of tests");
    _world.tap("sendButton");
    // The name has to be accepted before there is anything to confirm.
    _world.waitUntil([this] { return _world.isShown("accepted/confirmButton"); });
    _world.tap("accepted/confirmButton");
    return true;
}

// Zodav's farm

void Farmer::openFriends()
{
    goToMap();
    // Both taps belong together: reach() repeats them as a pair while the screen it started from
    // is still on top.
    reach<RedOrovScreen>([this] {
        _world.tap("smartPhoneIcon");
        _world.tap("redOrovButton");
    });
}

void Farmer::visitZodav()
{
    openFriends();
    _world.tap("friendCard/visitButton");
    // A visit may have begun while the grid still shows the farm left behind, so the tiles have to
    // be the visited farm's before one is tapped.
    _world.waitUntil(
        [this] { return CoreEngine::isVisiting() && HomeScreen::current() && _world.grid()->showsCurrentFarm(); });
    goToMap();
}

void Farmer::returnFromVisit()
{
    // Each round goes one step outwards. From the grow room, as after helpZodav(), back leads to
    // the map first, and the home button there ends the visit.
    for (int steps = 0; steps < 30 && CoreEngine::isVisiting(); ++steps) {
        if (Hud::isScreenTransitionInProgress() || !topScreen())
            _world.pass(ScreenWorld::settleSeconds);
        else if (as<HomeScreen>(topScreen()))
            _world.tap(Hud::current()->homeButton());
        else
            _world.pressBack();
    }
    _world.waitUntil([this] { return HomeScreen::current() && _world.grid()->showsCurrentFarm(); });
    goToMap();
}

bool Farmer::buyFromZodav()
{
    visitZodav();
    reach<DispensaryScreen>([this] { tapBuilding("dispensary"); });
    const std::vector<Ref<DispensarySlotInfo>>& slots = PlayerInfo::zeziriDispensary()->slots();
    // Buys the first item that costs less than half of the coins: at a price of 100 it takes 201
    // of them. At most one is bought per visit.
    for (std::size_t slot = 0; slot < slots.size(); ++slot)
        if (!slots[slot]->sold() && slots[slot]->isItemUnlocked() && player()->coins() > 2 * slots[slot]->price()) {
            tapInList(concat({"slot", slot}));
            _world.pass(2);
            break;
        }
    returnFromVisit();
    // True even if nothing was bought, since the visit itself was a step. The pause in
    // workForQuests() keeps the farmer from coming back at once.
    return true;
}

bool Farmer::helpZodav()
{
    visitZodav();
    enterRoom();
    // With another tool in the room there is nothing to help with, and the visit ends without a
    // touch.
    if (_world.tool() == TOOL_HELP)
        _world.useTool();
    returnFromVisit();
    return true;
}

bool Farmer::rentVehicle()
{
    if (!player()->vehicles()->isVanFree() || player()->jobList()->currentlyDoingJob())
        return false;
    goToMap();
    tapBuilding("garage");
    _world.pass(1);
    // The dialog is looked for first, since it lies over the list while it is shown. If neither it
    // nor the free ride is there, the errand still counts as done, and is tried again after the
    // pause.
    if (_world.shown<VehicleFTUEDialog>())
        _world.tap("btnYes");
    else if (const std::string free = concat({VehicleData::getFreeVehicleData()->assetName, "/rentButton"});
        _world.isShown(free)) // The free ride was turned down before.
        tapInList(free);
    return true;
}

} // namespace zezuvuro
