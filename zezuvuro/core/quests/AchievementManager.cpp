#include "zezuvuro/core/quests/AchievementManager.h"

#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

void AchievementManager::onConstruct()
{
    globalEvents()->listen(
        Events::ACHIEVEMENT_ALL_REWARDS_CLAIMED, method<&AchievementManager::onAchievementComplete>(this));
}

std::vector<Ref<AchievementInfo>> AchievementManager::activeAchievements() const
{
    std::vector<Ref<AchievementInfo>> achievements;
    for (const auto& [key, achievement] : _active.entries())
        achievements.push_back(achievement);
    return achievements;
}

std::vector<Ref<AchievementData>> AchievementManager::completedAchievements() const
{
    return allDefinitions<AchievementData>([&](const AchievementData& each) { return isComplete(each.key()); });
}

bool AchievementManager::hasPendingRewards() const
{
    return std::ranges::any_of(_active.entries(), [](const auto& entry) { return entry.value->hasPendingReward(); });
}

void AchievementManager::activateAchievements()
{
    for (const Ref<AchievementData>& definition : allDefinitions<AchievementData>()) {
        const std::string& key = definition->key();
        if (definition->hidden || isComplete(key) || _active.find(key) || _unread.has(key))
            continue;
        const auto achievement = make<AchievementInfo>(definition);
        if (logFailure(this, [&] { achievement->activateNewTier(0); }))
            _active.set(key, achievement);
    }
    for (const Ref<AchievementInfo>& achievement : activeAchievements()) {
        if (achievement->areAllRewardsClaimed())
            complete(achievement); // Its definition has lost tiers.
        else
            logFailure(this, [&] { achievement->checkCompletion(); });
    }
}

void AchievementManager::onAchievementComplete(Event& event)
{
    complete(event.data()["achievementInfo"].as<AchievementInfo>());
}

void AchievementManager::complete(const Ref<AchievementInfo>& achievement)
{
    _completed.add(achievement->achievementData()->key());
    _active.remove(achievement->achievementData()->key());
    achievement->dispose();
    flagForSave();
}

// The saved record

Value AchievementManager::serialize() const
{
    Value active = _unread.serialize();
    for (const auto& [key, achievement] : _active.entries())
        active.set(key, achievement->serialize());
    return Value::record({{"completed", _completed.serialize()}, {"activeAchievements", active}});
}

void AchievementManager::deserialize(const Value& saved)
{
    reset();
    if (saved.isRecord()) {
        _completed.deserialize(saved["completed"]);
        _unread.restoreEach(saved["activeAchievements"],
            [&](std::string_view key, const Value& achievement) { restoreAchievement(key, achievement); });
    }
    activateAchievements();
}

void AchievementManager::restoreAchievement(std::string_view key, const Value& saved)
{
    const Ref<AchievementData> definition = AchievementData::getData(key);
    if (!definition)
        throw Error("There is no such achievement.");
    const auto achievement = make<AchievementInfo>(definition);
    achievement->deserialize(saved);
    _active.set(key, achievement);
}

void AchievementManager::reset()
{
    for (const Ref<AchievementInfo>& achievement : activeAchievements())
        achievement->dispose();
    _active = {};
    _unread = {};
    _completed = {};
}

} // namespace zezuvuro
