#pragma once

#include "zezuvuro/data/static/GizmoData.h"

namespace zezuvuro {

class GizmoInfo;

/// How far the player is with a gizmo's card.
struct CardProgress {
    int level = 0;
    int maxLevel = 0;
    int cards = 0;
    int requiredCards = 0; ///< For the next level.
};

/// The player's next step with a gizmo card: its unlock, or its next level. Make a new one after each change.
class CardStep {
public:
    static constexpr std::size_t MAX_STAT_CHANGES = 3;

    explicit CardStep(const Ref<GizmoData>& gizmo);

    const Ref<GizmoData>& gizmo() const { return _gizmo; }
    /// Null before the unlock.
    const Ref<GizmoInfo>& owned() const { return _owned; }
    /// 0 before the unlock.
    int level() const { return _level; }
    bool isAtMaxLevel() const { return _owned && _level >= _gizmo->getMaxLevel(); }
    bool isLevelLocked() const { return !_owned && !_gizmo->isInPlayerLevelRange(); }

    /// Whether the player has the level and the cards for it.
    bool isPossible() const { return _owned ? _gizmo->canUpgrade(_level) : _gizmo->canUnlock(); }
    /// Nothing for a step that costs only cards.
    std::optional<InputResourceData> price() const;
    bool isAffordable() const { return _gizmo->hasCurrencyToUpgrade(_level); }

    CardProgress progressBefore() const;
    CardProgress progressAfter() const;
    /// What the next level changes, at most MAX_STAT_CHANGES. An unlock changes nothing.
    std::vector<LevelDataStatChange> statChanges() const;

    /// Takes cards and price and raises the level. An unlocked gizmo comes into being only here, so that no save can
    /// hold one that is unpaid. Does nothing if the step is not possible or not affordable.
    void take() const;

private:
    int cardsFor(int level) const;

    Ref<GizmoData> _gizmo;
    Ref<GizmoInfo> _owned;
    int _level;
};

} // namespace zezuvuro
