#include "tests/support/gallery/tours.h"

#include "tests/support/gallery/Shot.h"
#include "tests/support/WorkerWorld.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/ui/dialog/slacker/PurchaseSlackerCapacityDialog.h"
#include "zezuvuro/ui/dialog/slacker/SlackerCapacityIncreaseDialog.h"
#include "zezuvuro/ui/dialog/slacker/SlackerInfoDialog.h"
#include "zezuvuro/ui/dialog/supplyDialogs/BootWorkerConfirmationDialog.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/flow/sendWorkerAway.h"
#include "zezuvuro/ui/screen/homeScreen/letter/LetterScreen.h"
#include "zezuvuro/ui/screen/workers/DezoInfoScreen.h"
#include "zezuvuro/ui/screen/workers/JobQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/population/PopulationGrowthScreen.h"
#include "zezuvuro/ui/screen/workers/RaccoonJobQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerContraptionInfoScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"

namespace zezuvuro::tours {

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

} // namespace zezuvuro::tours
