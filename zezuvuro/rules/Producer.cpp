#include "zezuvuro/rules/Producer.h"

#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/gizmos/GizmoInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/rules/shownInputs.h"

namespace zezuvuro {

namespace {

struct Facts {
    std::string_view type;
    bool isReady;
    bool isUsedUp;
    bool isCountingDown;
};

Producer::State stateOf(const Facts& facts)
{
    using enum Producer::State;
    const bool isFed = facts.type == "contraption";
    if (facts.isReady && (isFed || facts.type == "repeater"))
        return ready;
    if (facts.isUsedUp)
        return facts.isCountingDown ? resupplying : needsResupply;
    if (isFed)
        return facts.isCountingDown ? producing : waitsForInputs;
    return resting;
}

} // namespace

Producer Producer::of(const Ref<WorkerInfo>& slacker)
{
    const SlackerData& data = slacker->data()->slackerData;
    const bool isUsedUp = slacker->isMaintenanceRequired();
    return {.state = stateOf({.type = data.slackerType,
                .isReady = slacker->isSlackerCollectReady(),
                .isUsedUp = isUsedUp,
                .isCountingDown = !isUsedUp && !slacker->slackerTime()->finished()}), // Their resupply takes no time.
        .output = make<AwardData>(data.itemType, data.itemId, data.itemAmount),
        .needs = isUsedUp ? data.maintenanceInputResources : shownInputs(data),
        .countdown = slacker->slackerTime(),
        .totalSeconds = data.runTime,
        .collect = unowned([slacker] { slacker->collectSlackerItem(); }),
        .source = WorkerInfo::SOURCE_SLACKER_COLLECT,
        .crateSubSource = concat({slacker->subSourceId(), "_", WorkerInfo::SUBSOURCE_CRATE})};
}

Producer Producer::of(const Ref<GizmoInfo>& gizmo)
{
    const Ref<GizmoLevelData> level = gizmo->currentLevelData();
    const bool isUsedUp = gizmo->needsMaintenance();
    return {.state = stateOf({.type = gizmo->data()->gizmoType,
                .isReady = gizmo->isGizmoCollectReady(),
                .isUsedUp = isUsedUp,
                .isCountingDown = !gizmo->gizmoTime()->finished()}),
        .output = gizmo->output(),
        .needs = isUsedUp ? level->maintenanceInputResources : level->inputs,
        .countdown = gizmo->gizmoTime(),
        .totalSeconds = isUsedUp ? level->maintanceTime : level->collectDelay,
        .collect = unowned([gizmo] { gizmo->collectGizmoItem(); }),
        .source = GizmoInfo::SOURCE_COLLECT_GIZMO,
        .crateSubSource = gizmo->subSourceId()};
}

Ref<AwardData> Producer::drawPrize() const
{
    Ref<AwardData> prize;
    logFailure("Producer", [&] { prize = CoreEngine::playerInfo()->mysteryBox()->getMysteryBoxReward(output->item); });
    return prize;
}

void Producer::grantPrize(const Ref<AwardData>& prize, bool sendToGiftBox) const
{
    const SaveManager::Operation operation;
    collect();
    CoreEngine::playerInfo()->award(
        prize, {.source = source, .subSource = crateSubSource}, {.sendToGiftBox = sendToGiftBox});
}

} // namespace zezuvuro
