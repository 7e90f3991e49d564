#include "zezuvuro/data/serialization/contraption/ContraptionProductSlotInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/data/static/ContraptionData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

bool isMoney(std::string_view itemId)
{
    return itemId == PlayerInfo::CURRENCY_COINS || itemId == PlayerInfo::CURRENCY_ZIZAZUVI;
}

bool isItem(std::string_view itemId)
{
    return !ItemObject(itemId).type().empty();
}

bool exists(const Ref<ContraptionItemInfo>& item)
{
    return item && (isMoney(item->itemId()) || isItem(item->itemId()));
}

bool canBeDrawn(const ContraptionItemData& definition)
{
    return definition.itemIds.empty()
        || std::ranges::any_of(definition.itemIds, [](const std::string& id) { return isMoney(id) || isItem(id); });
}

/// Null if the definition lists no item.
Ref<ContraptionItemInfo> draw(const ContraptionItemData& definition)
{
    if (definition.itemIds.empty())
        return nullptr;
    const std::string& first = definition.itemIds.front();
    if (isMoney(first))
        return make<ContraptionItemInfo>(first, definition.quantity(), RewardType("currency"));
    const std::string item = definition.getItemId();
    return make<ContraptionItemInfo>(item, definition.quantity());
}

template <class Read> void readOrReport(const Value& saved, Read&& read)
{
    try {
        read();
    } catch (const Error& error) {
        std::string missing = saved.isRecord() ? "" : " data";
        for (std::string_view key : {"worker", "output", "inputs"})
            if (saved.isRecord() && saved[key].isNothing())
                missing += concat({" data.", key});
        sendAnalytic(make<QuentaErrorEvent>(concat({"nullVars:", missing, ", ", error.message()}), error.trace(),
            "ContraptionProductSlotInfo", "", error.kind(), "", "deserialize"));
    }
}

} // namespace

void ContraptionProductSlotInfo::setWorker(Ref<WorkerInfo> worker)
{
    _worker = std::move(worker);
    if (_worker && !_unreadWorker.isAbsent())
        CoreEngine::playerInfo()->storeMissingWorker(std::exchange(_unreadWorker, {}));
}

// The recipe

const std::vector<Ref<ContraptionItemInfo>>& ContraptionProductSlotInfo::inputs()
{
    if (!_inputs)
        drawRecipe();
    return *_inputs;
}

const Ref<ContraptionItemInfo>& ContraptionProductSlotInfo::output()
{
    if (!_output)
        drawRecipe();
    return _output;
}

void ContraptionProductSlotInfo::drawRecipe()
{
    std::vector<Ref<ContraptionItemInfo>> inputs;
    Ref<ContraptionItemInfo> output;
    if (const auto& product = _data->product) {
        for (const ContraptionItemData& definition : product->inputs)
            if (Ref<ContraptionItemInfo> input = draw(definition))
                inputs.push_back(input);
        output = draw(product->output);
    }
    _inputs = std::move(inputs);
    _output = output;
}

void ContraptionProductSlotInfo::reset()
{
    _inputs.reset();
    _output = nullptr;
}

bool ContraptionProductSlotInfo::canBeMade() const
{
    const auto& product = _data->product;
    return product && std::ranges::all_of(product->inputs, canBeDrawn) && canBeDrawn(product->output);
}

void ContraptionProductSlotInfo::dropWithdrawnRecipe()
{
    const bool isOutputGone = _output && !exists(_output);
    if (isOutputGone || (_inputs && !std::ranges::all_of(*_inputs, exists)))
        reset();
}

bool ContraptionProductSlotInfo::replaceWithdrawnProduct()
{
    if (!exists(_output))
        _output = _data->product && canBeDrawn(_data->product->output) ? draw(_data->product->output) : nullptr;
    return exists(_output);
}

std::vector<Ref<ContraptionItemInfo>> ContraptionProductSlotInfo::takeOutInputs()
{
    const auto putIn = std::exchange(_inputs, {}).value_or(std::vector<Ref<ContraptionItemInfo>>());
    reset();
    return putIn;
}

// The saved record

Value ContraptionProductSlotInfo::serialize() const
{
    Value record = Value::record({{"worker", saveValue(_worker)}, {"output", saveValue(_output)}});
    if (!_unreadWorker.isAbsent())
        record.set("worker", _unreadWorker.copy());
    if (_inputs)
        record.set("inputs", saveValue(*_inputs));
    return record;
}

void ContraptionProductSlotInfo::deserialize(const Value& saved, RestoreContext& context)
{
    // Restored separately, so that a fault in one does not lose the other.
    readOrReport(saved, [&] { restoreRecipe(saved); });
    if (saved.isRecord())
        readOrReport(saved, [&] { restoreWorker(saved["worker"], context); });
}

void ContraptionProductSlotInfo::restoreRecipe(const Value& saved)
{
    if (const Value output = saved["output"]; !output.isNothing()) {
        _output = make<ContraptionItemInfo>();
        _output->deserialize(output);
    }
    if (const Value inputs = saved["inputs"]; !inputs.isNothing()) {
        _inputs.emplace();
        for (const Value& record : inputs.items())
            if (!record.isNothing()) {
                auto input = make<ContraptionItemInfo>();
                input->deserialize(record);
                _inputs->push_back(input);
            }
    }
}

/// Nobody else comes without an id: that would need no signature.
bool ContraptionProductSlotInfo::isAwaitedFounder(const Value& saved) const
{
    const Ref<ContraptionData> building = ContraptionData::getContraptionDataById(_data->type);
    return saved["id"].isNothing() && building && saved["dataId"] == Value(building->initialWorkerId)
        && WorkerData::getWorkerById(building->initialWorkerId);
}

void ContraptionProductSlotInfo::restoreWorker(const Value& saved, RestoreContext& context)
{
    if (saved.isNothing())
        return;
    _unreadWorker = saved;
    if (saved["dataId"].isNothing()) {
        const std::string key =
            _data->type == "raccoon" ? "raccoon" : CoreEngine::playerInfo()->getRandomWorker()->key();
        Value(saved).set("dataId", key);
    }
    auto worker = context.isOwn && isAwaitedFounder(saved)
        ? make<WorkerInfo>(toText(saved["dataId"]), CoreEngine::playerInfo()->nextWorkerId())
        : make<WorkerInfo>();
    if (!worker->data())
        worker->deserialize(saved, context);
    if (worker->data()) {
        _unreadWorker = {};
        _worker = worker;
        return;
    }
    worker->dispose();
    Debugger::logWarning(this, "Worker ", toText(saved["dataId"]), " of ", _data->key(), " is kept as it was saved.");
}

} // namespace zezuvuro
