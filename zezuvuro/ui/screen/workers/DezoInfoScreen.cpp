#include "zezuvuro/ui/screen/workers/DezoInfoScreen.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "zezuvuro/data/static/WorkerTaskData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/workers/WorkerProfile.h"

namespace zezuvuro {

namespace {

Ref<DezoInfo> dezo()
{
    return CoreEngine::playerInfo()->dezoInfo();
}

Ref<QuestInfo> dezosJob()
{
    return JobChainManager::instance()->getUnfinishedJobChain(WorkerData::dezoId);
}

} // namespace

void DezoInfoScreen::open(const Request& request)
{
    if (!dezosJob())
        JobChainManager::instance()->activateJobChain(WorkerTaskData::generateJobChain(*dezo()->data()));
    openCard("dezoInfoScreen", request);
}

void DezoInfoScreen::setup()
{
    const Ref<QuestInfo> job = dezosJob();
    if (!job) // He left while the card was loading.
        return closeOnceOpen();
    _profile->showCharacter(dezo()->data());
    setupConditions(CardTask::ofChain(job, std::string(WorkerData::dezoId)));
    if (const Ref<AwardData> award = job->currentStepInfo()->getFirstAward()) {
        setupAward(*award);
        sayAboutAward(*award);
    }
    setupCountdownTimer(dezo()->countdown(), Events::DEZO_STATUS_UPDATED);
    offerTrash("CONFIRM_TRASH_DEZO_TITLE", "CONFIRM_TRASH_DEZO_CONTENT", method<&DezoInfo::resetDezoCountdown>(dezo()));
}

void DezoInfoScreen::onContinue()
{
    const auto leave = [stay = dezo()->detain()] {
        dezo()->resetDezoCountdown();
        stay->dispose();
        announceJobDone(*dezo());
    };
    dismiss();
    presentAward(_task, {.title = "GIFT_SOURCE_DEZO", .onClaimed = unowned(leave)});
}

} // namespace zezuvuro
