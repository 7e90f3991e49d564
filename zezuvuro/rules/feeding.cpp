#include "zezuvuro/rules/feeding.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/gizmos/GizmoInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/event/announceInput.h"
#include "zezuvuro/rules/Producer.h"

namespace zezuvuro {

namespace {

void pay(const std::vector<InputResourceData>& inputs, std::string_view source, std::string_view eaterId)
{
    for (const InputResourceData& input : inputs) {
        CoreEngine::playerInfo()->removeInputResource(input);
        announceInput(source, eaterId, input.item, input.quantity);
    }
}

} // namespace

bool isHungry(const Ref<GizmoInfo>& gizmo)
{
    return Producer::of(gizmo).state == Producer::State::waitsForInputs;
}

void feed(const Ref<GizmoInfo>& gizmo)
{
    if (!isHungry(gizmo))
        return;
    const SaveManager::Operation operation;
    pay(gizmo->currentLevelData()->inputs, "inputGizmo", gizmo->data()->gizmoId());
    gizmo->startContraption();
}

bool isHungry(const Ref<WorkerInfo>& slacker)
{
    return Producer::of(slacker).state == Producer::State::waitsForInputs;
}

void feed(const Ref<WorkerInfo>& slacker, const std::vector<InputResourceData>& inputs)
{
    if (!isHungry(slacker))
        return;
    const SaveManager::Operation operation;
    pay(inputs, "inputWorker", slacker->data()->key());
    slacker->startContraption(inputs);
    flagForSave();
}

std::vector<InputResourceData> drawInputs(const WorkerInfo& slacker)
{
    std::vector<InputResourceData> inputs;
    for (const ContraptionItemData& recipe : slacker.data()->slackerData.inputs) {
        const std::string item = recipe.getItemId();
        InputResourceData& input = inputs.emplace_back(typeOfItem(item), item, recipe.quantity());
        input.source = "feed";
        input.subSource = slacker.subSourceId();
    }
    return inputs;
}

} // namespace zezuvuro
