#include "zezuvuro/data/condition/PlayerStateConditions.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

bool isChestTutorialComplete()
{
    return TutorialManager::instance()->isTutorialComplete("gachaChestTutorial");
}

/// Also one that was unlocked before the game ended, and still has no place.
bool canUnlockOrPlaceSomeGizmo()
{
    return std::ranges::any_of(GizmoData::getAvailableGizmos(), [](const Ref<GizmoData>& gizmo) {
        const Ref<GizmoInfo> owned = CoreEngine::playerInfo()->gizmos()->getByDataId(gizmo->key());
        return owned ? !owned->getIsPlaced() : gizmo->canUnlock();
    });
}

template <class Reward> bool isRewardDue(const Value& params, const OrderedMap<Reward>& drawnRewards)
{
    const Reward* drawn = drawnRewards.find(toText(params["id"]));
    return !drawn || drawn->count < intOr(params, "intervalMax", 0)
        || CoreEngine::currentTime().seconds() - drawn->time > numberOr(params, "intervalSeconds", 0);
}

} // namespace

// Levels

int LevelRangeCondition::minLevel() const
{
    return toInt(_data["minLevel"]);
}

void LevelRangeCondition::activate()
{
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&LevelRangeCondition::onPlayerInfoUpdated>(this));
}

void LevelRangeCondition::deactivate()
{
    globalEvents()->unlisten(Events::PLAYER_INFO_UPDATED, method<&LevelRangeCondition::onPlayerInfoUpdated>(this));
}

bool LevelRangeCondition::isSatisfied()
{
    const int level = CoreEngine::playerInfo()->level(), maxLevel = toInt(_data["maxLevel"]);
    return level >= minLevel() && (maxLevel == 0 || level <= maxLevel);
}

void LevelRangeCondition::onPlayerInfoUpdated(Event& event)
{
    if (event.data().as<PlayerInfoUpdateEventData>()->levelChanged)
        didChangeState();
}

void LevelRangeAndGizmoUpgradeCondition::activate()
{
    LevelRangeCondition::activate();
    globalEvents()->listen(
        Events::TUTORIAL_COMPLETE, method<&LevelRangeAndGizmoUpgradeCondition::notifyAfterChestTutorial>(this));
}

void LevelRangeAndGizmoUpgradeCondition::deactivate()
{
    globalEvents()->unlisten(
        Events::TUTORIAL_COMPLETE, method<&LevelRangeAndGizmoUpgradeCondition::notifyAfterChestTutorial>(this));
    LevelRangeCondition::deactivate();
}

bool LevelRangeAndGizmoUpgradeCondition::isSatisfied()
{
    return isChestTutorialComplete() && LevelRangeCondition::isSatisfied() && canUnlockOrPlaceSomeGizmo();
}

void LevelRangeAndGizmoUpgradeCondition::onPlayerInfoUpdated(Event& event)
{
    const Ref<PlayerInfoUpdateEventData> update = event.data().as<PlayerInfoUpdateEventData>();
    if (update->levelChanged || update->collectionChanged)
        notifyAfterChestTutorial();
}

void LevelRangeAndGizmoUpgradeCondition::notifyAfterChestTutorial()
{
    if (isChestTutorialComplete())
        didChangeState();
}

// Tutorials

void TutorialsCompletedCondition::activate()
{
    globalEvents()->listen(Events::TUTORIAL_COMPLETE, method<&TutorialsCompletedCondition::didChangeState>(this));
}

void TutorialsCompletedCondition::deactivate()
{
    globalEvents()->unlisten(Events::TUTORIAL_COMPLETE, method<&TutorialsCompletedCondition::didChangeState>(this));
}

bool TutorialsCompletedCondition::isSatisfied()
{
    for (const Value& wanted : _data["tutorials"].items())
        if (TutorialManager::instance()->isTutorialComplete(toText(wanted["name"])) != truthy(wanted["isCompleted"]))
            return false;
    return true;
}

// Pool entries

bool ItemUnlockedCondition::isSatisfied()
{
    return ItemData::isUnlocked(toText(_data["item"]));
}

bool StashFullCondition::isSatisfied()
{
    return CoreEngine::playerInfo()->hasRoomInStash();
}

bool StorageFullCondition::isSatisfied()
{
    return CoreEngine::playerInfo()->hasRoomInStorage();
}

bool MysteryBoxRewardIntervalCondition::isSatisfied()
{
    return isRewardDue(_data, CoreEngine::playerInfo()->mysteryBox()->rewards);
}

bool SpiderMiteRewardIntervalCondition::isSatisfied()
{
    return isRewardDue(_data, CoreEngine::playerInfo()->currentFarmSpiderMites()->rewards);
}

} // namespace zezuvuro
