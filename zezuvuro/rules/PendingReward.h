#pragma once

#include "base/Hold.h"
#include "zezuvuro/rules/giveRewards.h"

namespace zezuvuro {

/// A reward that a screen shows before it grants it, while what earned it is spent already. It is given once: by
/// give(), or without a show when the last Ref goes, as when the screen fails to load or is taken away. Until then it
/// is promised to the player, so that it survives the end of the game.
///
/// Held only by the screen and the function that fills it.
class PendingReward : public Object {
public:
    PendingReward(const Ref<AwardData>& award, RewardRoad road, std::string_view source, std::string_view subSource);
    ~PendingReward() override;

    /// A card instead of a gizmo that the player has. Null once it is given.
    const Ref<AwardData>& award() const { return _award; }
    /// `onLanded` runs exactly once, also if the reward was given before.
    void give(std::optional<stage::Point> from = {}, Callback<> onLanded = {});

private:
    Ref<AwardData> _award;
    RewardRoad _road;
    std::string _source;
    std::string _subSource;
    Ref<Hold> _promise;
};

} // namespace zezuvuro
