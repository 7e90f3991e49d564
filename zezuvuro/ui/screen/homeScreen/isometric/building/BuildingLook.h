#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// Shows at a glance how far a building is. It drives these items of the building's button, all optional:
///
/// - "picture": the finished building. An unlocked site shows it as a pale plan. A building that stands from
///   the start is grey while it is locked.
/// - "site": the building site under the plan.
/// - "levelBadge" with the text "level": from level 1 on.
/// - "lockBadge" with the text "level": the player level that unlocks the building.
/// - "buildBubble": it can be built now.
class BuildingLook {
public:
    struct State {
        std::optional<int> level;       ///< 0 is not built. None for a building that has no levels.
        std::optional<int> lockedUntil; ///< A player level.
        bool invitesToBuild = false;
    };

    void bind(const SpriteBase& button);
    void show(const State& state) const;

private:
    Ref<SpriteBase> _picture;
    Ref<SpriteBase> _site;
    Ref<SpriteBase> _levelBadge;
    Ref<SpriteBase> _lockBadge;
    Ref<SpriteBase> _buildBubble;
};

} // namespace zezuvuro
