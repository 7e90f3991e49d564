#include "zezuvuro/core/quests/JobChainManager.h"

#include "corvex/utils/Debugger.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/WorkerData.h"

namespace zezuvuro {

namespace {

/// His last job brings the raccoon himself. If his place had no definition then, he comes with it.
void bringRaccoonHome(const QuestData& lastJob)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const Ref<ContraptionInfo> home = player->getContraption("raccoon");
    if (!home || home->numWorkers() > 0 || lastJob.numSteps() == 0)
        return;
    for (const Value& award : lastJob.getStep(lastJob.numSteps() - 1)["awards"].items())
        if (award["type"] == Value("raccoonContraption"))
            player->award(make<AwardData>(award), {.source = "raccoonQuestReward"});
}

} // namespace

Ref<QuestInfo> JobChainManager::getUnfinishedJobChain(std::string_view key) const
{
    const Ref<QuestInfo> chain = getActiveJobChain(key);
    return chain && !chain->isFinished() ? chain : nullptr;
}

bool JobChainManager::hasJobChainPendingCompletion(std::string_view key) const
{
    return anyQuest(key, [](const QuestInfo& chain) { return chain.isCurrentStepMet(); });
}

bool JobChainManager::hasQuestsPendingCompletion(std::string_view) const
{
    throw Error("JobChainManager doesnt manage quests, call hasJobChainPendingCompletion instead");
}

void JobChainManager::activateJobChain(const Ref<QuestInfo>& jobChain, std::string_view questKey)
{
    start(jobChain, questKey.empty() ? std::string_view(jobChain->questData()->character) : questKey);
    jobChain->checkCompletion();
}

void JobChainManager::activateJobChainByCharacter(std::string_view characterId)
{
    const int level = CoreEngine::playerInfo()->level();
    for (const Ref<QuestData>& definition : std::vector(questDataList()))
        if (definition->character == characterId && definition->playerLevel <= level
            && canStart(*definition, characterId))
            logFailure(this, [&] { start(make<QuestInfo>(definition), characterId); });
    checkAllForComplete();
}

void JobChainManager::removeActiveQuestByCharacter(std::string_view key)
{
    remove(key);
}

void JobChainManager::restoreQuest(std::string_view key, const Value& saved)
{
    if (flagOr(saved, "generated", false))
        return restoreGeneratedJob(key, saved);
    const Ref<QuestData> definition = findDefinition<QuestData>(toText(saved["dataKey"]));
    if (!definition)
        throw Error("There is no such job.");
    if (!takesDefinition(*definition))
        throw Error("Its kind has changed.");
    const auto chain = make<QuestInfo>();
    chain->deserialize(saved);
    file(chain, key);
}

/// A job that asks for something withdrawn, or pays it, is dropped. Its owner then thinks of another one.
void JobChainManager::restoreGeneratedJob(std::string_view key, const Value& saved)
{
    const auto job = make<QuestInfo>();
    try {
        job->deserialize(saved);
        if (const Ref<AwardData> award = job->currentStepInfo()->getFirstAward(); award && award->simpleName().empty())
            throw Error("There is no ", award->item, ".");
    } catch (const Error& error) {
        Debugger::logWarning(this, "The job of ", key, " is dropped: ", error.message());
        job->dispose();
        return;
    }
    file(job, key);
}

void JobChainManager::onRestored()
{
    activateJobChainByCharacter(WorkerData::raccoonId);
    for (const Ref<QuestData>& job : questDataList())
        if (job->character == WorkerData::raccoonId && isComplete(job->key()))
            bringRaccoonHome(*job);
}

void JobChainManager::onLevelChanged()
{
    activateJobChainByCharacter(WorkerData::raccoonId);
    activateAvalibleQuests();
}

} // namespace zezuvuro
