// What the Farmer does on the home map and on its screens.

#include "tests/support/farmer/Choices.h"
#include "tests/support/farmer/Farmer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/rules/SpeedUp.h"
#include "zezuvuro/rules/UpgradeCosts.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"
#include "zezuvuro/ui/dialog/rewards/SingleAwardDialog.h"
#include "zezuvuro/ui/dialog/sell/TrashItemDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/VodiSpeedUpDialog.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/hud/element/SliderButton.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/GeneratorPanel.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/LandUnlockDialog.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/land/UnlockLandSignTile.h"
#include "zezuvuro/ui/screen/jobsScreen/JobListItem.h"
#include "zezuvuro/ui/screen/jobsScreen/JobsScreen.h"
#include "zezuvuro/ui/screen/questScreen/QuestDialog.h"
#include "zezuvuro/ui/screen/questScreen/QuestSelectScreen.h"
#include "zezuvuro/ui/screen/stashScreen/StashScreen.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"

namespace zezuvuro {

namespace {

constexpr int savedZizazuvi = 60; ///< For what only they can buy.

} // namespace

// Orders

bool Farmer::collectDelivery()
{
    const Ref<JobList> jobs = player()->jobList();
    const bool isBack = jobs->getCollectJob() != nullptr;
    const bool isOnItsWay = jobs->currentlyDoingJob() && jobs->currentJobTime()->finished();
    if (!isBack && !isOnItsWay)
        return false;
    goToMap();
    if (isBack)
        _world.tapVan();
    else
        _world.pass(1); // It drives in only before somebody's eyes.
    return true;
}

bool Farmer::deliverOrder()
{
    const Ref<JobInfo> best = bestOrder(nextUpgrade());
    if (!best)
        return false;
    openOrder(best);
    _world.tap("doJobButton");
    return true;
}

bool Farmer::trashOrder()
{
    const Ref<JobInfo> job = hopelessOrder();
    if (!job)
        return false;
    openOrder(job);
    _world.tap("trashButton");
    return true;
}

void Farmer::openOrder(const Ref<JobInfo>& job)
{
    goToMap();
    reach<JobsScreen>([this] { _world.tapVan(); });
    for (const Ref<JobListItem>& postIt : _world.allShown<JobListItem>())
        if (postIt->jobInfo() == job)
            return _world.tap(postIt);
    throw Error("The job board does not show an order.\n", _world.describe());
}

// Production

bool Farmer::collectGoods()
{
    const Ref<ContraptionInfo> building = finishedBuilding();
    if (!building)
        return false;
    goToMap();
    tapBuilding(building->data()->key());
    _world.pass(1);
    return true;
}

bool Farmer::resupply()
{
    const Ref<ContraptionInfo> building = buildingToResupply();
    if (!building)
        return false;
    goToMap();
    reach<ContraptionSupplyDialog>([&] { tapBuilding(building->data()->key()); });
    _world.tap("maintenanceButton");
    return true;
}

bool Farmer::startProduction()
{
    const Goods lacking = lackingGoods();
    const Ref<IUpgradeIdentifier> next = nextUpgrade();
    for (const std::string& key : productionBuildings()) {
        const std::optional<SlotId> best = bestProduct(*player()->getContraption(key), lacking, next);
        if (!best)
            continue;
        goToMap();
        reach<ContraptionDialog>([&] { tapBuilding(key); });
        for (int page = 3; page <= best->value; ++page)
            _world.tap("productArrowRight");
        _world.tap(concat({"productButton", std::min(best->value, 2)}).c_str());
        _world.tap("completeButton");
        return true;
    }
    return false;
}

void Farmer::openStash()
{
    constexpr const char* button = "stashButton/stashIcon";
    reach<StashScreen>([this] { // For a while the button shows what has come into the storage.
        _world.isShown(button) ? _world.tap(button) : _world.pass(ScreenWorld::settleSeconds);
    });
}

/// Throws away half of what the stash has most of.
bool Farmer::makeRoom()
{
    const std::string most = tooMuchInStash();
    if (most.empty())
        return false;
    openStash();
    reach<TrashItemDialog>([&] { tapInList(most + "/trashButton"); });
    _world.tap("maximum");
    _world.tap("btnYes");
    return true;
}

// Quests

bool Farmer::finishQuest()
{
    const std::vector<ListedQuest> quests = listedQuests();
    const auto ready =
        std::ranges::find_if(quests, [](const ListedQuest& each) { return each.quest->isReadyToClaim(); });
    const Ref<SliderButton> slider = _world.shown<SliderButton>();
    if (ready == quests.end() || !slider || slider->currentButtonId() != SliderButton::QUEST_BUTTON)
        return false;
    reach<QuestSelectScreen>([&] { _world.tap(slider->localToGlobal({0, 0})); });
    reach<QuestDialog>([&] { _world.tap(_world.withText(ready->title)); });
    _world.tap("buttonFinish");
    return true;
}

// Upgrades

bool Farmer::build()
{
    const Ref<IUpgradeIdentifier> upgrade = nextUpgrade();
    if (!upgrade || !canBegin(*upgrade))
        return false;
    openUpgrade(*upgrade);
    _world.tap("confirmButton");
    return true;
}

/// With zizazuvi that were earned, when the next upgrade could begin at once.
bool Farmer::hurryBuilder()
{
    constexpr double shortWait = 120;
    if (!player()->upgradeInfo()->hasCurrentUpgrade() || SpeedUp::ofRunningUpgrade().secondsLeft() < shortWait
        || player()->zizazuvi() < savedZizazuvi + SpeedUp::ofRunningUpgrade().price())
        return false;
    const Ref<IUpgradeIdentifier> next = bestUpgrade();
    if (!next || !canBegin(*next))
        return false;
    openUpgrade(*next);
    reach<VodiSpeedUpDialog>([this] { _world.tap("confirmButton"); });
    _world.tap("speedBuyButton");
    return true;
}

// Land

/// What stands in the way. Vodi does it while there is nothing better for him.
bool Farmer::clearLand()
{
    if (player()->upgradeInfo()->hasCurrentUpgrade())
        return false;
    bool isWanted = false;
    for (const Goal& goal : openGoals())
        isWanted |= goal.is("RemoveObstacleCondition");
    for (const Ref<IsometricTileInfo>& tile : player()->homeIsometricGridInfo()->tileList()) {
        const auto obstacle = as<ObstacleTileInfo>(tile);
        if (!obstacle)
            continue;
        const bool isCleared = obstacle->state() == ObstacleTileInfo::STATE_DESTROYED;
        if (isCleared && !player()->hasRoomInStorage(obstacle->rewardQuantity()))
            continue;
        if (!isCleared) {
            const RemoveObstacleIdentifier removal(tile->row(), tile->column(), obstacle->staticDataKey());
            const Ref<UpgradeData> level = removal.nextLevelData();
            if (!level || level->unlockLevel > player()->level()
                || player()->coins() < level->getUpgradeCost() * (isWanted ? 1 : 4))
                continue;
        }
        goToMap();
        const Ref<ZeIsometricTile> view = _world.tile(tile->row(), tile->column());
        if (isCleared) {
            _world.tapTile(view);
            return true;
        }
        reach<UpgradeDialog>([&] { _world.tapTile(view); });
        _world.tap("confirmButton");
        return true;
    }
    return false;
}

bool Farmer::unlockLand()
{
    const Ref<HomeScreenIsometricGridInfo> map = player()->homeIsometricGridInfo();
    for (const Ref<LandSegmentData>& segment : map->lockedLandSegments()) {
        if (!map->canUnlockLand(*segment, true))
            continue;
        goToMap();
        for (const Ref<UnlockLandSignTile>& sign : _world.allShown<UnlockLandSignTile>())
            if (sign->landSegmentData() == segment) {
                reach<LandUnlockDialog>([&] { _world.tapTile(sign); });
                _world.tap("confirmButton");
                return true;
            }
    }
    return false;
}

void Farmer::openUpgrade(const IUpgradeIdentifier& upgrade)
{
    const std::string& kind = upgrade.subType();
    const auto* equipment = dynamic_cast<const UpgradeEquipmentIdentifier*>(&upgrade);
    const auto openIn = [this]<class Screen>(std::type_identity<Screen>, const auto& openScreen, const char* button) {
        reach<Screen>(openScreen);
        reach<UpgradeDialog>([&] { _world.tap(button); });
    };
    if (equipment && kind == "generator") {
        enterRoom();
        reach<UpgradeDialog>([this] {
            goToPanel(GeneratorPanel::INDEX);
            _world.tap("generator");
        });
    } else if (equipment) {
        enterRoom();
        reach<UpgradeDialog>([&] {
            goToPanel(equipment->plotIndex() + PLOT_PANEL_START_INDEX);
            if (_world.tool() == TOOL_WATER || _world.tool() == TOOL_SPIDER_MITE)
                _world.useTool(); // Vodi does not touch a plant that needs something.
            else if (kind == "plot")
                _world.tap(_world.panel()->plotLock());
            else if (kind == "growLight")
                _world.tap(Point{400, 270});
            else
                _world.tap(_world.panel()->getLayoutItem("waterPump"));
        });
    } else if (kind == "stash") {
        openStash();
        reach<UpgradeDialog>([this] { _world.tap("upgradeButton"); });
    } else if (kind == "vehicle") {
        goToMap();
        openIn(std::type_identity<JobsScreen>(), [this] { _world.tapVan(); }, "moreOrdersButton");
    } else if (kind.ends_with("torage")) {
        goToMap();
        reach<StorageScreen>([this] { tapBuilding("storage"); });
        _world.tap(kind == "storage"      ? "materialsTabButton"
                : kind == "workerStorage" ? "workersTabButton"
                                          : "decorationsTabButton");
        reach<UpgradeDialog>([this] { _world.tap("upgradeButton"); });
    } else if (!upgrade.currentLevelData() || upgrade.currentLevelData()->level == 0) {
        goToMap();
        reach<UpgradeDialog>([&] { tapBuilding(kind); });
    } else if (kind == "dispensary") {
        goToMap();
        openIn(std::type_identity<DispensaryScreen>(), [this] { tapBuilding("dispensary"); }, "upgradeButton");
    } else {
        goToMap();
        const std::string slot = concat({"workerSlot", upgrade.currentLevelData()->level, "/button"});
        openIn(std::type_identity<ContraptionDialog>(), [&] { tapBuilding(kind); }, slot.c_str());
    }
}

} // namespace zezuvuro
