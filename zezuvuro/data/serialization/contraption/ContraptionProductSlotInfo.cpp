#include "zezuvuro/data/serialization/contraption/ContraptionProductSlotInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"

namespace zezuvuro {

namespace {

/// Null if the definition lists no item.
Ref<ContraptionItemInfo> draw(const ContraptionItemData& definition)
{
    if (definition.itemIds.empty())
        return nullptr;
    const std::string& first = definition.itemIds.front();
    if (first == PlayerInfo::CURRENCY_COINS || first == PlayerInfo::CURRENCY_ZIZAZUVI)
        return make<ContraptionItemInfo>(first, definition.quantity(), "currency");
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
    if (_worker)
        _parkedWorker = {};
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

// The saved record

Value ContraptionProductSlotInfo::serialize() const
{
    Value record = Value::record({{"worker", saveValue(_worker)}, {"output", saveValue(_output)}});
    if (!_parkedWorker.isAbsent())
        record.set("worker", _parkedWorker.copy());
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
    reset();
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

void ContraptionProductSlotInfo::restoreWorker(const Value& saved, RestoreContext& context)
{
    if (saved.isNothing())
        return;
    _parkedWorker = saved;
    if (saved["dataId"].isNothing()) {
        const std::string key =
            _data->type == "raccoon" ? "raccoon" : CoreEngine::playerInfo()->getRandomWorker()->key();
        Value(saved).set("dataId", key);
    }
    auto worker = make<WorkerInfo>();
    worker->deserialize(saved, context);
    if (worker->data()) {
        setWorker(worker);
        return;
    }
    worker->dispose();
    context.parked.push_back(concat({"worker ", toText(saved["dataId"]), " of ", _data->key()}));
}

} // namespace zezuvuro
