#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"

#include "corvex/analytics/QuentaErrorEvent.h"
#include "zezuvuro/analytics/FeedEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/messages/OneTimeTriggerManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/contraption/ContraptionWorkerSource.h"
#include "zezuvuro/data/serialization/contraption/productCosts.h"
#include "zezuvuro/data/serialization/contraption/SlackerWorkerSource.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/reportResupply.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/event/announceInput.h"
#include "zezuvuro/event/ContraptionEventData.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

ContraptionInfo::ContraptionInfo(std::string_view key, int id)
    : _data(ContraptionData::getContraptionDataById(key))
    , _id(id)
    , _stateTime(own(make<Countdown>(method<&ContraptionInfo::onStateTimeFinished>(this))))
{
    if (!_data)
        sendAnalytic(make<QuentaErrorEvent>(
            concat({"Could not get data with key: ", key}), "ContraptionInfo", "", "", "", "ContraptionInfo"));
}

void ContraptionInfo::initialize()
{
    _slots = {make<ContraptionProductSlotInfo>(_data->getUpgradeDataForLevel(0))};
}

std::string ContraptionInfo::typedId() const
{
    return concat({_data->key(), "_", _id});
}

std::string ContraptionInfo::subSourceId() const
{
    return concat({"contraption_", _data->key(), "_", level()});
}

std::string ContraptionInfo::icon() const
{
    return _data->getIconForLevel(level());
}

int ContraptionInfo::getTimeLeftInSeconds() const
{
    return _stateTime->finished() ? 0 : toInt32(_stateTime->timeLeftInSeconds());
}

int ContraptionInfo::getTotalTimeInSeconds() const
{
    return isRunning() ? getSlotRuntime(activeSlotId()) : isInMaintenance() ? getMaintenanceTime() : 0;
}

void ContraptionInfo::onStateTimeFinished()
{
    flagForSave();
    if (isRunning()) {
        _state = STATE_COMPLETED;
        dispatch(EVENT_PRODUCTION_ENDED);
    } else if (isInMaintenance()) {
        _maintenanceIntervalCount = 0;
        _state = STATE_IDLE;
        dispatch(EVENT_MAINTENANCE_ENDED);
    }
}

// Production

void ContraptionInfo::startProduction(SlotId slot)
{
    const SaveManager::Operation operation;
    Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const auto inputs = getSlotInputs(slot);
    FeedEvents events(subSourceId(), level());
    for (const Ref<ContraptionItemInfo>& input : inputs) {
        if (input->itemType() == "currency")
            player->removeCurrency(
                input->itemId(), input->quantity(), {.source = SOURCE_INPUT, .subSource = typedId()});
        else
            input->itemObject()->removeOwned(SOURCE_INPUT, typedId());
        announceInput("inputContraption", _data->key(), input->itemId(), input->quantity());
        events.add(input->itemId(), input->quantity());
    }

    _activeSlot = SlotPosition(slot);
    _state = STATE_RUNNING;
    _stateTime->setCountdownInSeconds(getSlotRuntime(slot));
    flagForSave();
    dispatch(EVENT_PRODUCTION_STARTED, slot.value);
    globalEvents()->dispatch(Events::CONTRAPTION_STARTED, make<ContraptionEventData>(_data->key(), slot.value));
    events.send();
}

bool ContraptionInfo::canMakeProduct(SlotId slot) const
{
    return slot.value >= level() || slotAt(SlotPosition(slot))->canBeMade();
}

bool ContraptionInfo::hasResourcesToRunProductSlot(SlotId slot)
{
    return CoreEngine::playerInfo()->hasInputResources(productCosts(*this, slot));
}

Ref<AwardData> ContraptionInfo::collect(std::uint32_t quantity)
{
    const SaveManager::Operation operation;
    const SlotId slot = activeSlotId();
    Ref<ContraptionProductSlotInfo> active = slotAt(SlotPosition(slot));
    Ref<ItemObject> product = getSlotOutput(slot, quantity);
    Ref<AwardData> award = product->award(SOURCE_COLLECT_CONTRAPTION, subSourceId());
    const int left = active->output()->quantity() - product->quantity;
    active->output()->setQuantity(left);
    flagForSave();
    sendAnalytic(make<ContraptionEvent>(subSourceId(), CONTRAPTION_EVENT_TYPE_COLLECT, award->item, product->quantity,
        level(), concat({award->item, "_", product->quantity})));
    if (left > 0)
        return award;

    active->reset();
    _activeSlot.reset();
    ++_maintenanceIntervalCount;
    const int interval = maintenanceIntervalTotal();
    _state = interval > 0 && _maintenanceIntervalCount >= interval ? STATE_REQUIRES_MAINTENANCE : STATE_IDLE;
    dispatch(EVENT_COLLECTED, slot.value);
    globalEvents()->dispatch(Events::CONTRAPTION_COLLECTED, make<ContraptionEventData>(_data->key(), slot.value));
    if (hasPendingMaintenance() && getMaintenanceInputResources().empty())
        startMaintenance();
    return award;
}

SlotId ContraptionInfo::activeSlotId() const
{
    if (!_activeSlot)
        throw Error(typedId(), " makes nothing now.");
    return _activeSlot->id();
}

Ref<ItemObject> ContraptionInfo::getSlotOutput(SlotId slot, std::uint32_t quantity)
{
    const Ref<ContraptionItemInfo> output = slotAt(SlotPosition(slot))->output();
    if (!output)
        return nullptr;
    const auto left = static_cast<std::uint32_t>(output->quantity());
    return make<ItemObject>(output->itemId(), static_cast<int>(std::min(quantity, left)));
}

const std::vector<Ref<ContraptionItemInfo>>& ContraptionInfo::getSlotInputs(SlotId slot)
{
    return slotAt(SlotPosition(slot))->inputs();
}

int ContraptionInfo::getSlotRuntime(SlotId slot) const
{
    const Ref<UpgradeData> level =
        isProductSlotUnlocked(slot) ? slotAt(SlotPosition(slot))->data() : _data->getServingLevel(slot.value + 1);
    return level->product ? level->product->runTime : 0;
}

// Resupply

void ContraptionInfo::startMaintenance()
{
    _state = STATE_MAINTENANCE_IN_PROGRESS;
    _stateTime->setCountdownInSeconds(getMaintenanceTime());
    flagForSave();
    dispatch(EVENT_MAINTENANCE_STARTED);
    reportResupply(PlayerInfo::POTBUCK_PIPE_ACTION_RESPUPPLY_CONTRAPTION, _data->key(), getMaintenanceInputResources(),
        CoreEngine::instance()->potbuckPipeResupplyContraption);
}

int ContraptionInfo::getMaintenanceTime() const
{
    return levelData()->product ? levelData()->product->maintenanceTime : 0;
}

std::vector<InputResourceData> ContraptionInfo::getMaintenanceInputResources() const
{
    if (!levelData()->product)
        return {};
    std::vector<InputResourceData> materials = levelData()->product->maintenanceInputResources;
    for (InputResourceData& material : materials) {
        material.source = SOURCE_MAINTENANCE;
        material.subSource = subSourceId();
    }
    return materials;
}

int ContraptionInfo::maintenanceIntervalTotal() const
{
    return levelData()->product ? levelData()->product->maintenanceInterval : 0;
}

void ContraptionInfo::forceMaintenanceState()
{
    if (hasPendingMaintenance() || isInMaintenance())
        return;
    if (isIdle()) {
        _state = STATE_REQUIRES_MAINTENANCE;
        _maintenanceIntervalCount = maintenanceIntervalTotal();
    } else {
        _maintenanceIntervalCount = maintenanceIntervalTotal() - 1;
    }
    if (level() > 0 && !isRunning())
        dispatch(CONTRAPTION_EVENT_FORCED_MAINTENANCE);
}

// Levels

void ContraptionInfo::upgrade()
{
    const SaveManager::Operation operation;
    Ref<PlayerInfo> player = CoreEngine::playerInfo();
    _maintenanceIntervalCount = 0;
    _slots.push_back(make<ContraptionProductSlotInfo>(_data->getServingLevel(level() + 1)));
    flagForSave();
    if (Ref<WorkerInfo> worker = player->getWorkerAwaitingUpgrade(_data->key())) {
        setWorkerForProductSlot(SlotPosition(level()).id(), worker);
        player->removeWorkerInfo(worker->id(), concat({_data->key(), "_upgrade"}));
    }
    if (level() == 1) {
        if (!player->busStopAvailableForUser())
            player->updateBusStopWorkerStatus();
        addInitialWorker();
    }
    dispatch(EVENT_SLOT_UPGRADED, slotCount());
}

void ContraptionInfo::addInitialWorker()
{
    if (initialWorkerId().empty() || hasWorkerInProductSlot(SlotId{0}))
        return;
    if (!WorkerData::getWorkerById(initialWorkerId()))
        return slotAt(SlotPosition(SlotId{0}))->awaitFounder(initialWorkerId());
    auto worker = make<WorkerInfo>(initialWorkerId(), CoreEngine::playerInfo()->nextWorkerId());
    worker->setSource("initial");
    setWorkerForProductSlot(SlotId{0}, worker);
    OneTimeTriggerManager::instance()->setTrigger(
        concat({_data->key(), "_", OneTimeTriggerManager::FIRST_VISIT_POPUP}));
}

bool ContraptionInfo::canUpgrade() const
{
    Ref<UpgradeData> next = _data->getUpgradeDataForLevel(level() + 1);
    return next && next->unlockLevel <= CoreEngine::playerInfo()->level();
}

const Ref<ContraptionProductSlotInfo>& ContraptionInfo::slotAt(SlotPosition position) const
{
    if (position.value < 0 || position.value > level())
        throw Error(typedId(), " has no slot ", position.id().value, ".");
    return _slots[static_cast<std::size_t>(position.value)];
}

Ref<ContraptionProductSlotInfo> ContraptionInfo::getProductSlotInfo(SlotPosition position) const
{
    return slotAt(position);
}

// Workers

void ContraptionInfo::setWorkerForProductSlot(SlotId slot, const Ref<WorkerInfo>& worker)
{
    Ref<ContraptionProductSlotInfo> place = slotAt(SlotPosition(slot));
    const std::string source = worker->source();
    const std::string replacedBonus = place->worker() ? numberToText(place->worker()->bonusValue()) : "";
    place->setWorker(worker);
    worker->setSource(_data->key());
    flagForSave();
    dispatch(EVENT_WORKERS_CHANGED, slot.value);
    if (source != _data->key())
        sendAnalytic(make<WorkerEvent>(worker->data()->key(), numberToText(worker->bonusValue()), _data->key(),
            replacedBonus, source, worker->data()->rarity + 1));
}

void ContraptionInfo::removeWorkerFromProductSlot(SlotId slot)
{
    slotAt(SlotPosition(slot))->setWorker(nullptr);
    flagForSave();
    dispatch(EVENT_WORKERS_CHANGED, slot.value);
}

Ref<WorkerInfo> ContraptionInfo::getWorkerInProductSlot(SlotId slot) const
{
    return slot.value >= 0 && slot.value < level() ? slotAt(SlotPosition(slot))->worker() : nullptr;
}

int ContraptionInfo::numWorkers() const
{
    return static_cast<int>(
        std::ranges::count_if(_slots, [](const Ref<ContraptionProductSlotInfo>& slot) { return slot->isEnabled(); }));
}

bool ContraptionInfo::hasEmptyProductSlot() const
{
    return numWorkers() < level();
}

SlotPosition ContraptionInfo::getFirstEmptyProductSlot() const
{
    for (SlotPosition position{1}; position.value <= level(); ++position.value)
        if (!slotAt(position)->isEnabled())
            return position;
    return SlotPosition{0};
}

bool ContraptionInfo::isEmpty() const
{
    return level() > 0 && numWorkers() == 0;
}

bool ContraptionInfo::isProductSlotEnabledForLevel(SlotPosition position) const
{
    return hasWorkerInProductSlot(position.id());
}

void ContraptionInfo::receiveFromContraptionSource(const Ref<ContraptionWorkerSource>& source, SlotId slot)
{
    Ref<ContraptionProductSlotInfo> here = slotAt(SlotPosition(slot));
    Ref<ContraptionProductSlotInfo> there = source->contraption()->slotAt(SlotPosition(source->slotIndex()));
    Ref<WorkerInfo> leaving = here->worker();
    here->setWorker(there->worker());
    there->setWorker(leaving);
    flagForSave();
    dispatch(EVENT_WORKERS_CHANGED, slot.value);
}

void ContraptionInfo::receivePendingWorker(const Ref<SlackerWorkerSource>& source, SlotId slot)
{
    if (hasWorkerInProductSlot(slot))
        throw Error("Slot ", slot.value, " of ", typedId(), " has a worker, who would be lost.");
    const SaveManager::Operation operation;
    slotAt(SlotPosition(slot))->setWorker(source->worker());
    source->removeSlacker();
    flagForSave();
    dispatch(EVENT_WORKERS_CHANGED, slot.value);
}

bool ContraptionInfo::hasInitialWorker() const
{
    return std::ranges::any_of(_slots, [&](const Ref<ContraptionProductSlotInfo>& slot) {
        return slot->worker() && slot->worker()->data()->workerId() == initialWorkerId();
    });
}

void ContraptionInfo::onDispose()
{
    for (const Ref<ContraptionProductSlotInfo>& slot : _slots)
        if (slot->worker())
            slot->worker()->dispose();
    EventDispatcher::onDispose();
}

// The saved record

Value ContraptionInfo::serialize() const
{
    Value record = writeFields(*this);
    record.set("id", _id);
    record.set("dataKey", _data->key());
    record.set("level", level());
    record.set("activeSlot", _activeSlot ? _activeSlot->value : noActiveSlot);
    record.set("productSlots", saveValue(_slots));
    return record;
}

/// Replaces an unknown state with STATE_IDLE.
static Value withValidState(const Value& saved)
{
    const int state = toInt(saved["state"]);
    if (state >= ContraptionInfo::STATE_IDLE && state <= ContraptionInfo::STATE_MAINTENANCE_IN_PROGRESS)
        return saved;
    Value repaired = saved.copy();
    repaired.set("state", toValue(ContraptionInfo::STATE_IDLE));
    return repaired;
}

void ContraptionInfo::deserialize(const Value& saved, RestoreContext& context)
{
    try {
        restoreSlots(saved, context);
        readFields(*this, withValidState(saved));
        if (const SlotPosition active{intOr(saved, "activeSlot", noActiveSlot)};
            active.value > 0 && active.value <= level())
            _activeSlot = active;
        else if (isRunning() || isCompleted())
            _state = STATE_IDLE; // Without the slot, the product could never be collected.
        replaceWithdrawnItems(context);
    } catch (const Error& error) {
        const char* missing = saved.isNothing()                     ? "data, "
            : saved.isRecord() && saved["productSlots"].isNothing() ? "data.productSlots, "
                                                                    : "";
        sendAnalytic(make<QuentaErrorEvent>(concat({error.message(), " Null variables: ", missing}), error.trace(),
            "ContraptionInfo", "", error.kind(), "", "deserialize"));
    }
}

void ContraptionInfo::replaceWithdrawnItems(RestoreContext& context)
{
    for (const Ref<ContraptionProductSlotInfo>& slot : _slots)
        if (!_activeSlot || slot != slotAt(*_activeSlot))
            slot->dropWithdrawnRecipe();
    if (!_activeSlot || slotAt(*_activeSlot)->replaceWithdrawnProduct())
        return;
    for (const Ref<ContraptionItemInfo>& input : slotAt(*_activeSlot)->takeOutInputs())
        context.returnedGoods.push_back(make<AwardData>(input->itemType(), input->itemId(), input->quantity()));
    _activeSlot.reset();
    _state = STATE_IDLE;
    _stateTime->stop();
}

void ContraptionInfo::restoreSlots(const Value& saved, RestoreContext& context)
{
    initialize();
    const Value slots = saved["productSlots"];
    const int highest = std::max(static_cast<int>(slots.size()), _data->getTotalSlotCount()) - 1;
    const int savedLevel = std::min(toInt(saved["level"]), highest);
    for (int level = 0; level <= savedLevel; ++level) {
        if (level > 0)
            _slots.push_back(make<ContraptionProductSlotInfo>(_data->getServingLevel(level)));
        if (slots.isList() && static_cast<std::size_t>(level) < slots.size())
            _slots.back()->deserialize(slots[level], context);
        if (Ref<WorkerInfo> worker = _slots.back()->worker())
            worker->setSource(_data->key());
    }
}

} // namespace zezuvuro
