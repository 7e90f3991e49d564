#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/serialization/karma/KarmaRecords.h"

namespace zezuvuro {

using namespace corvex;

/// One line of the leaderboard, or the player's place in the last contest.
///
/// Layouts "goldLeaderboardPanel" and, for the player's own line, "goldPlayerLeaderboardPanel"; likewise for the other
/// tiers. Items: "bg", "rank", "name", "karma", "openProfileButton", "portrait", "rewardButton"; in the player's also
/// "goalText".
class LeaderboardPanel : public SpriteBase {
public:
    /// `onRewardClicked` gets the place of the bag's top on the stage. A tier without rewards has no bag.
    static Ref<LeaderboardPanel> constructPanel(
        const LeaderboardEntryInfo& entry, WeakCallback<void(Point)> onRewardClicked);
    static Ref<LeaderboardPanel> constructPlacement(const LeaderboardEntryInfo& entry);

    /// For the player's own line: what is missing to the next entry of a better tier.
    void showGoal(std::string_view tier, double missingKarma);

private:
    static Ref<LeaderboardPanel> build(const LeaderboardEntryInfo& entry, std::string_view layoutEnding);
    void showPortrait(const LeaderboardEntryInfo& entry);
};

} // namespace zezuvuro
