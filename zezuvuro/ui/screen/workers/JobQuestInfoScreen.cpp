#include "zezuvuro/ui/screen/workers/JobQuestInfoScreen.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/populationGrowth.h"
#include "zezuvuro/rules/WorkerPlacement.h"
#include "zezuvuro/ui/screen/workers/population/PopulationGrowthScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"

namespace zezuvuro {

namespace {

Ref<QuestInfo> jobOf(const WorkerInfo& worker)
{
    return JobChainManager::instance()->getUnfinishedJobChain(worker.data()->key());
}

} // namespace

void JobQuestInfoScreen::open(const Request& request)
{
    if (jobOf(*request.worker))
        openCard("jobQuestInfoScreen", request);
}

void JobQuestInfoScreen::setup()
{
    const Ref<QuestInfo> job = jobOf(*_workerInfo);
    if (!job) // The worker left while the card was loading.
        return closeOnceOpen();
    setupWorkerData();
    setupConditions(CardTask::ofChain(job, _workerInfo->data()->key()));
    if (const Ref<AwardData> award = job->currentStepInfo()->getFirstAward())
        setupAward(*award);

    getLayoutItem("noPlaceNote")->setVisible(!hasPlaceFor(*_workerInfo));
    getLayoutItem("stepCount")->setVisible(job->numSteps() > 1);
    requireLayoutItem<TextField>("stepCount.text")
        ->setTextString(concat({job->currentStepNum() + 1, "/", job->numSteps()}));

    if (_workerInfo->data()->busStopOnly()) {
        setupCountdownTimer(CoreEngine::playerInfo()->busStopWorkerCountdown(), Events::WORKER_STATUS_UPDATED);
        offerTrash("CONFIRM_TRASH_WORKER_TITLE", "CONFIRM_TRASH_WORKER_CONTENT",
            method<&JobQuestInfoScreen::onTrashConfirmed>(this));
    } else {
        const double middle = getLayoutItem("reward.bounds")->getBounds(this).center().x;
        for (const char* id : {"completeButton", "instantCompleteButton"}) // There is no bin beside them.
            getLayoutItem(id)->setX(middle - getLayoutItem(id)->width() / 2);
    }
}

void JobQuestInfoScreen::onContinue()
{
    dismiss();
    if (_task.chain->onLastStep())
        freeWorker();
    else
        presentAward(_task, {});
    announceJobDone(*_workerInfo);
}

void JobQuestInfoScreen::freeWorker()
{
    const Ref<Hold> levelUpBlock = CoreEngine::playerInfo()->blockLevelUps();
    const PopulationGrowth growth = joinPopulation(_workerInfo, *_task.chain);
    WorkerPlacementScreen::open({.worker = _workerInfo, .opener = _openerSprite.lock()});
    PopulationGrowthScreen::open(growth, levelUpBlock);
}

void JobQuestInfoScreen::onTrashConfirmed()
{
    CoreEngine::playerInfo()->removeWorkerInfo(_workerInfo->id(), "jobQuestInfoScreen");
}

} // namespace zezuvuro
