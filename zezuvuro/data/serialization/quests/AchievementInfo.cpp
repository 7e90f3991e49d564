#include "zezuvuro/data/serialization/quests/AchievementInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

Ref<ZeZuvuroCondition> AchievementInfo::createCondition(const AchievementData& achievement, int tier)
{
    const Value requirement = achievement.baseRequirement.copy();
    Value params = requirement["args"][0];
    for (const auto& [key, value] : achievement.getTierInfo(tier).entries())
        params.set(key, value.copy());
    if (params.has("bud_count")) { // A job condition has its target in the list of buds.
        params["bud_types"][0].set("count", params["bud_count"]);
        params.remove("bud_count");
    }
    return ObjectConstructor::instance()->create<ZeZuvuroCondition>(requirement);
}

AchievementInfo::AchievementInfo(Ref<AchievementData> achievementData) : _achievementData(std::move(achievementData)) {}

void AchievementInfo::onDispose()
{
    if (_currentCondition)
        _currentCondition->deactivate();
    Object::onDispose();
}

std::string AchievementInfo::currentTierName() const
{
    return concat({"achievement_", _achievementData->key(), "_", _tierNumber});
}

// Tiers

void AchievementInfo::activateNewTier(int tierNumber)
{
    const Ref<ZeZuvuroCondition> condition = createCondition(*_achievementData, tierNumber);
    if (_currentCondition)
        _currentCondition->deactivate();
    _currentCondition = condition;
    condition->setOnChangeHandler(method<&AchievementInfo::checkCompletion>(this));
    condition->activate();
}

void AchievementInfo::checkCompletion()
{
    while (!achievementComplete() && _currentCondition->isSatisfied())
        finishCurrentTier();
}

void AchievementInfo::finishCurrentTier()
{
    const Value analytics = Value::record({{"name", currentTierName()}, {"points", _tierNumber}});
    if (_tierNumber + 1 < _achievementData->numOfTiers)
        activateNewTier(_tierNumber + 1);
    else
        _currentCondition->deactivate();
    ++_tierNumber;
    _progress.clear();
    AnalyticsManager::instance()->sendSimple("achievement", analytics);
    flagForSave();
    globalEvents()->dispatch(
        Events::ACHIEVEMENT_TIER_COMPLETE, Value::record({{"achievementInfo", this}, {"tierNumber", _tierNumber}}));
}

// Rewards

Ref<AwardData> AchievementInfo::pendingReward() const
{
    return hasPendingReward() ? _achievementData->getTierAwardData(_rewardIndex) : nullptr;
}

void AchievementInfo::claimReward()
{
    const Ref<AwardData> award = pendingReward();
    if (!award || isDisposed())
        return;
    const Ref<AchievementInfo> self = this;
    const SaveManager::Operation operation;
    ++_rewardIndex;
    const std::string tierName = currentTierName();
    CoreEngine::playerInfo()->award(
        award, {.source = "achievementReward", .subSource = tierName}, {.sendToGiftBox = goesToGiftBox(*award)});
    flagForSave();
    globalEvents()->dispatch(Events::ACHIEVEMENT_REWARD_CLAIMED);
    if (areAllRewardsClaimed())
        globalEvents()->dispatch(Events::ACHIEVEMENT_ALL_REWARDS_CLAIMED, Value::record({{"achievementInfo", this}}));
}

// The saved record

Value AchievementInfo::serialize() const
{
    Value kept = _progress.serialize({_currentCondition});
    const Value progress = kept[0];
    kept.removeAt(0);
    return Value::record({{"tierNumber", _tierNumber}, {"key", _achievementData->key()}, {"rewardIndex", _rewardIndex},
        {"achievementComplete", achievementComplete()}, {"condition", progress}, {"formerConditions", kept}});
}

void AchievementInfo::deserialize(const Value& saved)
{
    const int reached = toInt(saved["tierNumber"]);
    if (reached > _achievementData->numOfTiers && toInt(saved["rewardIndex"]) < reached)
        throw Error("It has fewer tiers than the player has reached.");
    _tierNumber = std::clamp(reached, 0, _achievementData->numOfTiers);
    _rewardIndex = std::clamp(toInt(saved["rewardIndex"]), 0, _tierNumber);
    activateNewTier(_tierNumber);
    Value progress = Value::list({saved["condition"]});
    for (const Value& former : saved["formerConditions"].items())
        progress.push(former);
    _progress.deserialize(progress, {_currentCondition});
}

} // namespace zezuvuro
