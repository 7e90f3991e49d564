#include "zezuvuro/rules/CardStep.h"

#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

CardStep::CardStep(const Ref<GizmoData>& gizmo)
    : _gizmo(gizmo)
    , _owned(CoreEngine::playerInfo()->gizmos()->getByDataId(gizmo->gizmoId()))
    , _level(_owned ? _owned->gizmoLevel() : 0)
{
}

std::optional<InputResourceData> CardStep::price() const
{
    const std::optional<RarityCostData> cost = _gizmo->getUpgradeRequirementsForLevel(_level);
    return cost ? cost->currency : std::nullopt;
}

int CardStep::cardsFor(int level) const
{
    const std::optional<RarityCostData> cost = _gizmo->getUpgradeRequirementsForLevel(level);
    return cost ? cost->cards : 0;
}

CardProgress CardStep::progressBefore() const
{
    return {.level = _level,
        .maxLevel = _gizmo->getMaxLevel(),
        .cards = CoreEngine::playerInfo()->cardCollection()->getCardQuantityById(_gizmo->gizmoId()),
        .requiredCards = cardsFor(_level)};
}

CardProgress CardStep::progressAfter() const
{
    const CardProgress before = progressBefore();
    return {.level = _level + 1,
        .maxLevel = before.maxLevel,
        .cards = before.cards - before.requiredCards,
        .requiredCards = cardsFor(_level + 1)};
}

std::vector<LevelDataStatChange> CardStep::statChanges() const
{
    if (!_owned || isAtMaxLevel())
        return {};
    std::vector<LevelDataStatChange> changes =
        _owned->currentLevelData()->getUpgradeStatChangeList(_owned->nextLevelData());
    if (changes.size() > MAX_STAT_CHANGES) {
        Debugger::logWarning(
            "CardStep", "Level ", _level + 1, " of ", _gizmo->key(), " changes more than can be shown.");
        changes.resize(MAX_STAT_CHANGES);
    }
    return changes;
}

void CardStep::take() const
{
    if (!isPossible() || !isAffordable())
        return;
    const SaveManager::Operation operation;
    (_owned ? _owned : CoreEngine::playerInfo()->addGizmoInfoByKey(_gizmo->key()))->upgradeGizmo();
}

} // namespace zezuvuro
