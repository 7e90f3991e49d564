#include "zezuvuro/ui/screen/workers/SlackerQuestInfoScreen.h"

#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"

namespace zezuvuro {

namespace {

Ref<QuestInfo> questOf(const WorkerInfo& slacker)
{
    return JobChainManager::instance()->getUnfinishedJobChain(slacker.slackerQuestKey());
}

} // namespace

void SlackerQuestInfoScreen::open(const Request& request)
{
    if (questOf(*request.worker))
        openCard("slackerQuestInfoScreen", request);
}

void SlackerQuestInfoScreen::setup()
{
    const Ref<QuestInfo> quest = questOf(*_workerInfo);
    if (!quest)
        return closeOnceOpen();
    setupWorkerData();
    CardTask task = CardTask::ofChain(quest, _workerInfo->slackerQuestKey());
    task.source = "buy out worker quest";
    task.subSource = _workerInfo->data()->key();
    setupConditions(std::move(task));
    if (const Ref<AwardData> award = quest->currentStepInfo()->getFirstAward()) {
        setupAward(*award);
        sayAboutAward(*award);
    }
    onAction("placementButton", {this, [this] { goToPlacement(open); }});
}

void SlackerQuestInfoScreen::onContinue()
{
    dismiss();
    presentAward(_task, {.onClaimed = method<&WorkerInfo::completeSlackerQuest>(_workerInfo)});
}

} // namespace zezuvuro
