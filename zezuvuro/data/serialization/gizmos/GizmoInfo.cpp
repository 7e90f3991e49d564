#include "zezuvuro/data/serialization/gizmos/GizmoInfo.h"

#include "base/Fields.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/Corvex.h"
#include "zezuvuro/analytics/FeedEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/RecordSigning.h"
#include "zezuvuro/data/serialization/reportResupply.h"
#include "zezuvuro/data/serialization/rewards/grantProduct.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

GizmoInfo::GizmoInfo(std::string_view key, int instanceId)
    : _instanceId(instanceId), _gizmoTime(own(make<Countdown>(method<&GizmoInfo::onGizmoTimeFinished>(this))))
{
    if (key.empty())
        return;
    _data = StaticDataManager::instance()->getStaticData<GizmoData>(key);
    _hash = createSignature();
}

std::string GizmoInfo::subSourceId() const
{
    return concat({"gizmo_", _data->gizmoId(), "_", _level});
}

bool GizmoInfo::getIsPlaced() const
{
    return CoreEngine::playerInfo()->homeIsometricGridInfo()->isGizmoPlaced(*this);
}

// Work

bool GizmoInfo::isWorking() const
{
    return !needsMaintenance() && !_gizmoTime->finished();
}

bool GizmoInfo::hasInputItems() const
{
    return CoreEngine::playerInfo()->hasInputResources(currentLevelData()->inputs);
}

void GizmoInfo::startTimer()
{
    _gizmoTime->setCountdownInSeconds(currentLevelData()->collectDelay);
}

void GizmoInfo::startOnMap()
{
    _gizmoTime->setPaused(false);
    if (isType("repeater") && !_isCollectReady && !needsMaintenance() && _gizmoTime->finished())
        startTimer();
    flagForSave();
}

void GizmoInfo::startContraption()
{
    _isCollectReady = false;
    startTimer();
    flagForSave();
    dispatch(EVENT_GIZMO_CONTRAPTION_STARTED);
    globalEvents()->dispatch(Events::GIZMO_STARTED, _data->key());

    FeedEvents events(subSourceId(), 0);
    for (const InputResourceData& input : currentLevelData()->inputs)
        events.add(input.item, toInt32(input.quantity));
    events.send();
}

void GizmoInfo::onGizmoTimeFinished()
{
    const bool isResupplied = needsMaintenance();
    if (isResupplied) {
        _useCount = 0;
        if (isType("repeater"))
            startTimer();
    } else {
        _isCollectReady = true;
    }
    flagForSave();
    dispatch(isResupplied ? EVENT_GIZMO_SUPPLY_COMPLETE : EVENT_GIZMO_COLLECTION_READY);
}

Ref<AwardData> GizmoInfo::collectGizmoItem()
{
    const SaveManager::Operation operation;
    Ref<AwardData> award = output();
    _isCollectReady = false;
    if (currentLevelData()->hasUseLimit())
        ++_useCount;
    if (isType("repeater") && !needsMaintenance())
        startTimer();
    flagForSave();

    grantProduct(award, {.source = SOURCE_COLLECT_GIZMO, .subSource = subSourceId()}, _data->gizmoType);
    return award;
}

// Resupply

bool GizmoInfo::needsMaintenance() const
{
    Ref<GizmoLevelData> level = currentLevelData();
    return level->hasUseLimit() && _useCount >= level->useLimit;
}

bool GizmoInfo::isInMaintenance() const
{
    return needsMaintenance() && !_gizmoTime->finished();
}

void GizmoInfo::startMaintenance()
{
    _gizmoTime->setCountdownInSeconds(currentLevelData()->maintanceTime);
    flagForSave();
    dispatch(EVENT_GIZMO_SUPPLY_REQUIRED);
    reportResupply(PlayerInfo::POTBUCK_PIPE_ACTION_RESPUPPLY_GIZMO, _data->gizmoId(),
        currentLevelData()->maintenanceInputResources, CoreEngine::instance()->potbuckPipeResupplyGizmo);
}

void GizmoInfo::forceMaintenceState()
{
    _useCount = currentLevelData()->useLimit - 1;
}

// Level

Ref<GizmoLevelData> GizmoInfo::currentLevelData() const
{
    return _data->getServingLevel(_level);
}

void GizmoInfo::upgradeGizmo()
{
    const std::optional<RarityCostData> step = getUpgradeData();
    if (!step)
        throw Error("Gizmo ", _data->key(), " has no level after ", _level, ".");
    static constexpr std::string_view source = "upgrade";
    const std::string subSource = concat({"gizmo_", _data->gizmoId(), "_", _level + 1});
    const SaveManager::Operation operation;
    Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (step->currency) {
        InputResourceData price = *step->currency;
        price.source = source;
        price.subSource = subSource;
        player->removeInputResource(price);
    }
    if (step->cards > 0)
        player->removeCards(_data->gizmoId(), step->cards, {.source = source, .subSource = subSource});
    const bool waitedForSupplies = needsMaintenance() && _gizmoTime->finished();
    if (isInMaintenance()) { // Ends here: by the new level's count it could end as a run.
        _gizmoTime->stop();
        onGizmoTimeFinished();
    } else if (isWorking()) {
        _gizmoTime->fastForward();
    }
    ++_level;
    if (waitedForSupplies && !needsMaintenance() && isType("repeater") && getIsPlaced())
        startTimer();
    flagForSave();
    AnalyticsManager::instance()->sendSimple(
        "gizmo_upgrade", Value::record({{"origin", subSource}, {"level", _level}, {"gizmo", _data->gizmoId()}}));
    globalEvents()->dispatch(Events::GIZMO_INFO_UPDATED, this);
}

// Shorter waits

void GizmoInfo::reduceCollectDelayTime(double fraction, int minimum, int maximum)
{
    reduceGizmoTime(currentLevelData()->collectDelay, fraction, minimum, maximum);
}

void GizmoInfo::reduceMaintenanceTime(double fraction, int minimum, int maximum)
{
    reduceGizmoTime(currentLevelData()->maintanceTime, fraction, minimum, maximum);
}

void GizmoInfo::reduceAnyGizmoTime(double fraction, int minimum, int maximum)
{
    if (isInMaintenance())
        reduceMaintenanceTime(fraction, minimum, maximum);
    else
        reduceCollectDelayTime(fraction, minimum, maximum);
}

void GizmoInfo::reduceGizmoTime(int fullSeconds, double fraction, int minimum, int maximum)
{
    _gizmoTime->reduceInSeconds(fullSeconds, fraction, minimum, maximum);
}

// The saved record

std::string GizmoInfo::createSignature() const
{
    return sign({_instanceId, _data->key()});
}

Value GizmoInfo::serialize() const
{
    if (!_data)
        throw Error("data is null while attempting to serialize gizmo with id: ", _instanceId);
    Value record = Value::record({{"dataId", _data->key()}});
    for (const auto& [key, value] : writeFields(*this).entries())
        record.set(key, value);
    if (_mergedLevels.size() > 0)
        record.set("gizmoDataTransform", _mergedLevels.copy());
    return record;
}

void GizmoInfo::deserialize(const Value& saved, RestoreContext& context)
{
    _data = StaticDataManager::instance()->getStaticData<GizmoData>(toText(saved["dataId"]));
    readFields(*this, saved);
    if (context.isOwn)
        verify(context);
    _level = std::max(_level, 1);
    if (const Value time = saved["gizmoCollectionTime"]; time.isRecord() && time["pauseTime"].isNumber())
        _gizmoTime->setPaused(true);
    if (_useCount > 0 && !currentLevelData()->hasUseLimit()) {
        _useCount = 0;
        startTimer();
    }
    _mergedLevels = saved["gizmoDataTransform"].copy();
    if (context.isOwn && _mergedLevels.size() > 0)
        offerMergeRefund();
}

void GizmoInfo::verify(const RestoreContext& context)
{
    const bool isUnsignedButAllowed = _hash.empty() && context.areUnsignedAllowed;
    const bool isChecked = !signsInsteadOfChecking() && Corvex::platformProperties().environment != "stage";
    if (isChecked && !isUnsignedButAllowed && _hash != createSignature()) {
        sendAnalytic(make<QuentaErrorEvent>("Rurevaduz Additional Data",
            concat(
                {"GizmoDataId: ", _data->key(), " | GizmoId: ", _instanceId, " | Level: ", _level, " | Hash: ", _hash}),
            "Gizmo"));
        _data = StaticDataManager::instance()->getStaticData<GizmoData>("brochizmo");
        _level = 1;
    }
    _hash = createSignature();
}

/// Offers all cards that were spent on the merged gizmos, in a message. Since queued messages are not saved, the merged
/// levels stay in the record until the reward is granted.
void GizmoInfo::offerMergeRefund()
{
    int cards = 0;
    for (const Value& level : _mergedLevels.items())
        for (int step = 0; step < toInt(level); ++step)
            if (const std::optional<RarityCostData> cost = _data->getUpgradeRequirementsForLevel(step))
                cards += cost->cards;
    globalEvents()->listen(Events::RECEIVED_REWARD, method<&GizmoInfo::onReceivedReward>(this));
    const std::string& gizmoId = _data->gizmoId();
    const Value reward = Value::record({{"type", "card"}, {"item", gizmoId}, {"quantity", cards}});
    MessageManager::instance()->appendMessages(Value::record({{gizmoId,
        Value::record({{"type", MessageManager::GIZMO_DATA_TRANSFORM}, {"priority", 5}, {"messageId", gizmoId},
            {"rewards", reward}})}}));
}

void GizmoInfo::onReceivedReward(Event& event)
{
    if (toText(event.data()["source"]) != MessageManager::GIZMO_DATA_TRANSFORM
        || event.data()["awardData"].as<AwardData>()->item != _data->gizmoId())
        return;
    globalEvents()->unlisten(Events::RECEIVED_REWARD, method<&GizmoInfo::onReceivedReward>(this));
    _mergedLevels = {};
    flagForSave();
}

} // namespace zezuvuro
