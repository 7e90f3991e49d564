#pragma once

#include "base/Events.h"

#include <string_view>

namespace corvex {

using namespace base;

struct PlayCenterConstants {
    static constexpr int SCORE_ORDER_LARGER_IS_BETTER = 1;
    static constexpr int SCORE_ORDER_SMALLER_IS_BETTER = 0;
    static constexpr int ACHIEVEMENT_STATE_HIDDEN = 2;
    static constexpr int ACHIEVEMENT_STATE_REVEALED = 1;
    static constexpr int ACHIEVEMENT_STATE_UNLOCKED = 0;
    static constexpr int ACHIEVEMENT_TYPE_INCREMENTAL = 1;
    static constexpr int ACHIEVEMENT_TYPE_STANDARD = 0;
    static constexpr int TIMESPAN_ALL_TIME = 2;
    static constexpr int TIMESPAN_DAILY = 1;
    static constexpr int TIMESPAN_WEEKLY = 0;
    static constexpr int INVALID = -1;
};

/// A bridge to the game service of a platform, with its leaderboards and achievements. This class itself is a platform
/// without one: no player is signed in, and calls have no effect.
class PlayCenterBase : public EventDispatcher {
public:
    virtual void init() {}

    virtual void signIn() {}
    virtual void signOut() {}
    virtual bool isSignedIn() const { return false; }
    virtual void loadAuthToken() {}

    virtual void loadLeaderboard(std::string_view /*leaderboardId*/, bool /*forceReload*/ = false) {}
    virtual void loadAllLeaderboards(bool /*forceReload*/ = false) {}
    virtual void showLeaderboard(std::string_view /*leaderboardId*/) {}
    virtual void showAllLeaderboards() {}

    virtual void loadAchievements(bool /*forceReload*/ = false) {}
    virtual void showAchievements() {}
    virtual void unlockAchievement(std::string_view /*achievementId*/) {}
    virtual void revealAchievement(std::string_view /*achievementId*/) {}
    virtual void incrementAchievement(std::string_view /*achievementId*/, int /*numSteps*/) {}

    virtual void loadScores(std::string_view /*leaderboardId*/,
        int /*timeSpan*/ = PlayCenterConstants::TIMESPAN_ALL_TIME, bool /*playerCentered*/ = false,
        bool /*forceReload*/ = false)
    {
    }
    virtual void submitScore(std::string_view /*leaderboardId*/, int /*score*/, std::string_view /*tag*/) {}
};

} // namespace corvex
