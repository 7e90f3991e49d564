#include "zezuvuro/data/serialization/worker/DezoInfo.h"

#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/data/static/WorkerTaskData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

DezoInfo::DezoInfo()
    : _cooldownSeconds(TweakableData::getTweakableAsInt("dezoCooldownSeconds"))
    , _unlockLevel(TweakableData::getTweakableAsInt("dezoUnlockLevel"))
    , _countdown(own(make<Countdown>(method<&DezoInfo::updateDezoStatus>(this), Countdown::AfterLoad::waits)))
{
    const Ref<WorkerData> definition = WorkerData::getWorkerById(WorkerData::dezoId);
    setData(definition ? definition : make<WorkerData>(std::string(WorkerData::dezoId), Value::record()));
    setState(WS_COOLDOWN);
}

void DezoInfo::activateDezoCountdown()
{
    if (CoreEngine::playerInfo()->level() < _unlockLevel)
        globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&DezoInfo::onPlayerInfoUpdated>(this));
    else if (std::isnan(_countdown->endTimeInMillis()))
        updateDezoStatus();
    else {
        _countdown->activate();
        const bool hasJob = JobChainManager::instance()->getActiveJobChain(data()->key()) != nullptr;
        if (state() == WS_IN_PROGRESS && !hasJob && _countdown->timeLeftInMillis() > 0) {
            setState(WS_COOLDOWN); // His job has been dropped, since it asked for something that was withdrawn.
            startNewDezoTasks();
        }
    }
}

void DezoInfo::onPlayerInfoUpdated(Event& event)
{
    if (!event.data().as<PlayerInfoUpdateEventData>()->levelChanged || CoreEngine::playerInfo()->level() < _unlockLevel)
        return;
    globalEvents()->unlisten(Events::PLAYER_INFO_UPDATED, method<&DezoInfo::onPlayerInfoUpdated>(this));
    updateDezoStatus();
}

void DezoInfo::updateDezoStatus()
{
    if (!_countdown->finished() || _detentions.isHeld())
        return;
    if (state() == WS_COOLDOWN)
        startNewDezoTasks();
    else if (state() == WS_IN_PROGRESS)
        resetDezoCountdown();
}

void DezoInfo::startNewDezoTasks()
{
    try {
        if (!WorkerData::getWorkerById(WorkerData::dezoId))
            throw Error("The content lacks him.");
        std::vector<Ref<UpgradeData>> wantedUpgrades;
        for (const Ref<IUpgradeIdentifier>& upgrade :
            CoreEngine::playerInfo()->upgradeInfo()->getAllUnperformableUpgrades())
            wantedUpgrades.push_back(upgrade->nextLevelData());
        const Ref<QuestInfo> job = WorkerTaskData::generateJobChain(*data(), wantedUpgrades);
        JobChainManager::instance()->activateJobChain(job);
        _countdown->setCountdownInSeconds(data()->busStopActiveTime);
        setState(WS_IN_PROGRESS);
    } catch (const Error& error) {
        Debugger::logWarning(this, "No job from Dezo, who comes again later: ", error.message());
        _countdown->setCountdownInSeconds(std::max(_cooldownSeconds, minRetrySeconds));
    }
    announceStatus();
}

void DezoInfo::resetDezoCountdown()
{
    JobChainManager::instance()->removeActiveQuestByCharacter(data()->key());
    // He may have left while the game was closed. When he had overstayed his time by then, nobody knows since when.
    const double awaySeconds = _countdown->timeSinceEndedInSeconds();
    _countdown->setCountdownInSeconds(
        std::isnan(awaySeconds) ? _cooldownSeconds : std::max(0, toInt32(_cooldownSeconds - awaySeconds)));
    setState(WS_COOLDOWN);
    announceStatus();
}

void DezoInfo::announceStatus()
{
    flagForSave();
    globalEvents()->dispatch(Events::DEZO_STATUS_UPDATED);
}

void DezoInfo::reduceDezoCooldownTime(double percentReduction, int minimumReduction, int maximumReduction)
{
    if (state() == WS_COOLDOWN)
        _countdown->reduceInSeconds(_cooldownSeconds, percentReduction, minimumReduction, maximumReduction);
}

Value DezoInfo::serialize() const
{
    if (!data())
        throw Error("data is null while attempting to serialize dezo");
    return Value::record(
        {{"dataId", data()->key()}, {"id", id()}, {"state", state()}, {"countdown", _countdown->serialize()}});
}

void DezoInfo::deserialize(const Value& saved, RestoreContext&)
{
    // He is always the same worker, so there is no signature to check.
    readFields<WorkerInfo>(*this, saved);
    _countdown->deserialize(saved["countdown"]);
}

} // namespace zezuvuro
