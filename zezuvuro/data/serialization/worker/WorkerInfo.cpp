#include "zezuvuro/data/serialization/worker/WorkerInfo.h"

#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Rndm.h"
#include "zezuvuro/analytics/FeedEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/RecordSigning.h"
#include "zezuvuro/data/serialization/reportResupply.h"
#include "zezuvuro/data/serialization/rewards/grantProduct.h"
#include "zezuvuro/data/static/WorkerTaskData.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

WorkerInfo::WorkerInfo(std::string_view dataId, int id)
    : _id(id), _slackerTime(own(make<Countdown>(method<&WorkerInfo::onSlackerTimeFinished>(this))))
{
    if (dataId.empty())
        return;
    _data = StaticDataManager::instance()->getStaticData<WorkerData>(dataId);
    if (!_data->contraption.empty())
        _bonusValue = rollBonusValue();
    _hash = createSignature();
}

int WorkerInfo::rollBonusValue() const
{
    Ref<WorkerTaskData> task = WorkerTaskData::getData();
    const double xp = Rndm::instance()->real(task->baseXp, task->baseXp + task->baseXp * task->variationMod);
    const double modifier = task->xpModifiers.at(static_cast<std::size_t>(_data->rarity));
    return toInt32(xp * CoreEngine::playerInfo()->level() * task->levelMod * modifier);
}

std::string WorkerInfo::subSourceId() const
{
    return concat({"slacker_", _data->workerId()});
}

// Slackers

void WorkerInfo::startCooldown()
{
    _slackerTime->setCountdownInSeconds(_data->slackerData.cooldown);
}

void WorkerInfo::setAsSlacker(double timeRemainingMillis)
{
    _state = WS_SLACKING_OFF;
    if (isSlackerType("quest"))
        startCooldown();
    else if (isSlackerType("repeater") && !isMaintenanceRequired()) {
        startCooldown();
        if (timeRemainingMillis > 0)
            _slackerTime->setCountdownInMillis(timeRemainingMillis);
    }
    flagForSave();
    if (_source == SUBSOURCE_SLACKER)
        return;
    sendAnalytic(
        make<WorkerEvent>(_data->key(), numberToText(_bonusValue), SUBSOURCE_SLACKER, "", _source, _data->rarity + 1));
    _source = SUBSOURCE_SLACKER;
}

void WorkerInfo::stopSlacking()
{
    if (isSlackerType("quest"))
        JobChainManager::instance()->removeActiveQuestByCharacter(slackerQuestKey());
    else
        _isSlackerCollectReady = false;
    _slackerTime->stop();
    flagForSave();
}

void WorkerInfo::putInStorage()
{
    _state = WS_IN_STORAGE;
    _storedTimeRemainingMillis = -1;
    if (!isSlackerType("repeater") || _slackerTime->finished())
        return;
    _slackerTime->setPaused(true);
    _storedTimeRemainingMillis = _slackerTime->timeLeftInMillis();
}

void WorkerInfo::startContraption(const std::vector<InputResourceData>& inputs)
{
    _isSlackerCollectReady = false;
    _slackerTime->setCountdownInSeconds(_data->slackerData.runTime);
    flagForSave();
    dispatch(EVENT_SLACKER_CONTRAPTION_STARTED);

    FeedEvents events(subSourceId(), 0);
    for (const InputResourceData& input : inputs)
        events.add(input.item, toInt32(input.quantity));
    events.send();
}

void WorkerInfo::onSlackerTimeFinished()
{
    flagForSave();
    if (isSlackerType("quest"))
        offerSlackerQuest();
    else if (isSlackerType("contraption") || isSlackerType("repeater")) {
        _isSlackerCollectReady = true;
        dispatch(EVENT_SLACKER_COLLECTION_READY);
    }
}

void WorkerInfo::offerSlackerQuest()
{
    if (CoreEngine::playerInfo()->getWorkerInfo(_id) != this)
        return; // A slacker on a visited farm has no job for the visitor.
    try {
        const Ref<QuestInfo> job = WorkerTaskData::generateSlackerQuest(*_data, slackerQuestKey());
        JobChainManager::instance()->activateJobChain(job, slackerQuestKey());
    } catch (const Error& error) {
        Debugger::logWarning(this, "No job from worker ", _id, ", who tries again later: ", error.message());
        startCooldown();
        return;
    }
    dispatch(EVENT_SLACKER_QUEST_READY);
}

void WorkerInfo::renewLostSlackerQuest()
{
    if (isSlackerType("quest") && _state == WS_SLACKING_OFF && _slackerTime->finished()
        && !JobChainManager::instance()->getUnfinishedJobChain(slackerQuestKey()))
        offerSlackerQuest();
}

std::string WorkerInfo::slackerQuestKey() const
{
    return concat({_data->key(), "_", _id});
}

void WorkerInfo::completeSlackerQuest()
{
    JobChainManager::instance()->removeActiveQuestByCharacter(slackerQuestKey());
    startCooldown();
    flagForSave();
}

Ref<AwardData> WorkerInfo::collectSlackerItem()
{
    const SaveManager::Operation operation;
    const SlackerData& slacker = _data->slackerData;
    _isSlackerCollectReady = false;
    if (slacker.hasUseLimit())
        ++_useCount;
    if (isSlackerType("repeater") && !isMaintenanceRequired())
        startCooldown();
    flagForSave();

    auto award = make<AwardData>(slacker.itemType, slacker.itemId, slacker.itemAmount);
    grantProduct(award, {.source = SOURCE_SLACKER_COLLECT, .subSource = subSourceId()}, slacker.slackerType);
    return award;
}

void WorkerInfo::reduceSlackerWorkingTime(double percentReduction, int minimumReduction, int maximumReduction)
{
    if (_state != WS_IN_STORAGE)
        _slackerTime->reduceInSeconds(
            _data->slackerData.cooldown, percentReduction, minimumReduction, maximumReduction);
}

// Resupply

bool WorkerInfo::isMaintenanceRequired() const
{
    const SlackerData& slacker = _data->slackerData;
    return slacker.hasUseLimit() && _useCount >= slacker.maintenanceCount;
}

std::vector<InputResourceData> WorkerInfo::getMaintenanceInputResources() const
{
    std::vector<InputResourceData> materials = _data->slackerData.maintenanceInputResources;
    for (InputResourceData& material : materials) {
        material.source = ContraptionInfo::SOURCE_MAINTENANCE;
        material.subSource = subSourceId();
    }
    return materials;
}

void WorkerInfo::doMaintenance()
{
    _useCount = 0;
    if (isSlackerType("repeater"))
        startCooldown();
    flagForSave();
    dispatch(EVENT_MAINTENANCE_COMPLETE);
    reportResupply(PlayerInfo::POTBUCK_PIPE_ACTION_RESPUPPLY_WORKER, _data->workerId(),
        _data->slackerData.maintenanceInputResources, CoreEngine::instance()->potbuckPipeResupplyWorker);
}

// The saved record

std::string WorkerInfo::createSignature() const
{
    return sign({_id, _data->key(), _bonusValue});
}

Value WorkerInfo::serialize() const
{
    if (!_data)
        throw Error("data is null while attempting to serialize worker with id: ", _id);
    Value record = Value::record({{"dataId", _data->key()}});
    for (const auto& [key, value] : writeFields(*this).entries())
        record.set(key, value);
    return record;
}

void WorkerInfo::deserialize(const Value& saved, RestoreContext& context)
{
    _data = WorkerData::getWorkerById(toText(saved["dataId"]));
    if (!_data)
        return;
    readFields(*this, saved);
    verify(context);
    if (!_data)
        return;
    _source = SUBSOURCE_SLACKER;
    if (_state == WS_IN_STORAGE && isSlackerType("repeater") && _storedTimeRemainingMillis > 0)
        _slackerTime->setCountdownInMillis(_storedTimeRemainingMillis)->setPaused(true);
    if (_useCount > 0 && !_data->slackerData.hasUseLimit()) {
        _useCount = 0;
        startCooldown();
    }
}

void WorkerInfo::verify(const RestoreContext& context)
{
    if (!context.isOwn)
        return;
    const bool isUnsignedButAllowed = _hash.empty() && context.areUnsignedAllowed;
    if (!isUnsignedButAllowed && !signsInsteadOfChecking() && _hash != createSignature()) {
        sendAnalytic(make<QuentaErrorEvent>("Rurevaduz Additional Data",
            concat(
                {"WorkerDataID: ", _data->key(), " | BusStopID: ", _id, " | value: ", _bonusValue, " | Hash: ", _hash}),
            "Worker"));
        _bonusValue = 1;
        _data = WorkerData::getWorkerById("22");
    }
    if (_data)
        _hash = createSignature();
}

} // namespace zezuvuro
