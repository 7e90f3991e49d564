#include "zezuvuro/rules/CardTask.h"

#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/condition/quest/PossessionConditions.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/rules/feeding.h"

namespace zezuvuro {

CardTask CardTask::ofChain(const Ref<QuestInfo>& chain, std::string key)
{
    chain->currentStepInfo()->markViewed();
    return {.conditions = chain->currentStepInfo()->completeConditions(),
        .chain = chain,
        .chainKey = std::move(key),
        .stepNumber = chain->currentStepNum(),
        .subSource = chain->questData()->character};
}

CardTask CardTask::ofInputs(const Ref<WorkerInfo>& slacker, const std::vector<InputResourceData>& inputs)
{
    CardTask task{.slacker = slacker, .source = "feedInputBuyout"};
    for (const InputResourceData& input : inputs) {
        const Value params = Value::record({{"itemIds", Value::list({input.item})}, {"count", input.quantity}});
        if (input.type() == "currency")
            task.conditions.push_back(make<HasCurrencyCondition>(params));
        else
            task.conditions.push_back(make<HasItemCondition>(params));
    }
    return task;
}

bool CardTask::isCurrent() const
{
    if (slacker)
        return isHungry(slacker);
    return !chain
        || (JobChainManager::instance()->getActiveJobChain(chainKey) == chain && chain->currentStepNum() == stepNumber);
}

bool CardTask::isMet() const
{
    if (!chain)
        return isCurrent()
            && std::ranges::all_of(conditions, [](const auto& condition) { return condition->isSatisfied(); });
    return isCurrent() && chain->isCurrentStepMet();
}

bool CardTask::canBeBought() const
{
    const auto isMetOrForSale = [this](const Ref<ZeZuvuroCondition>& condition) {
        const auto currency = as<HasCurrencyCondition>(condition);
        return condition->isSatisfied() || as<HasItemCondition>(condition)
            || (currency && (currency->currencyType() == "coins" || !chain));
    };
    // Goods cost at least as many zizazuvi as such a step pays.
    const Ref<AwardData> award = chain ? chain->currentStepInfo()->getFirstAward() : nullptr;
    return isCurrent() && !isMet() && !(award && award->item == "zizazuvi")
        && std::ranges::all_of(conditions, isMetOrForSale);
}

std::vector<InputResourceData> CardTask::costs() const
{
    std::vector<InputResourceData> costs;
    for (const Ref<ZeZuvuroCondition>& condition : conditions) {
        if (const auto item = as<HasItemCondition>(condition))
            costs.emplace_back(item->itemObject()->type(), item->itemObject()->id, item->targetCount());
        else if (const auto currency = as<HasCurrencyCondition>(condition))
            costs.emplace_back(RewardType("currency"), currency->currencyType(), currency->currencyAmount());
    }
    for (InputResourceData& cost : costs) {
        cost.source = "buyout worker contraption input"; // Of coins that are bought.
        cost.subSource = subSource;
    }
    return costs;
}

void CardTask::claimStep(Callback<> onClaimed) const
{
    const SaveManager::Operation operation;
    if (isCurrent() && chain->finishCurrentStep())
        onClaimed.callOnce();
}

} // namespace zezuvuro
