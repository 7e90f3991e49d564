#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/core/jobs/IJobBoardEffector.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/karma/KarmaRecords.h"
#include "zezuvuro/data/serialization/UnreadEntries.h"

#include <optional>
#include <vector>

namespace zezuvuro {

using namespace corvex;

class KarmaActionInfo;

/// The player's part in karma contests: timed competitions that the backend runs.
///
/// The replies to every load and save say which contest runs, and bring the results of those that have ended. While one
/// runs, its actions pay karma, and the backend ranks the players by the karma in their saves. Saved as "karmaInfo".
class KarmaManager : public EventDispatcher, public IJobBoardEffector {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<KarmaManager> instance() { return Runtime::current().service<KarmaManager>(); }

    // Dispatched on the manager itself.
    /// Data: {"newContest", "contestEnded", "tier"}, each only when it applies.
    static constexpr std::string_view KARMA_CONTEST_UPDATED = "KARMA_CONTEST_UPDATED";
    static constexpr std::string_view KARMA_CONTEST_BUSY = "KARMA_CONTEST_BUSY";
    static constexpr std::string_view KARMA_LEADERBOARD_UPDATED = "KARMA_LEADERBOARD_UPDATED";
    static constexpr std::string_view KARMA_LEADERBOARD_FAILED = "KARMA_LEADERBOARD_FAILED";

    static constexpr std::string_view TIER_EMERALD = "emerald"; ///< Its trophy gives the crown.
    static constexpr std::string_view TIER_GOLD = "gold";
    static constexpr std::string_view TIER_SILVER = "silver";
    static constexpr std::string_view TIER_BRONZE = "bronze";
    static constexpr std::string_view TIER_NONE = "none";
    static constexpr std::string_view TIERS[] = {TIER_EMERALD, TIER_GOLD, TIER_SILVER, TIER_BRONZE};

    // From where the karma screen was opened, for analytics.
    static constexpr const char* OPEN_WINDOW_SOURCE_TRAILER = "karmaTrailer";
    static constexpr const char* OPEN_WINDOW_SOURCE_SLIDER = "karmaSlider";
    static constexpr const char* OPEN_WINDOW_SOURCE_BUTTON = "karmaButton";

    KarmaManager();

    // The contest

    /// With a reply's "contestData".
    void updateContest(const Value& contestData);
    /// Its ids are -1 while none runs.
    const KarmaContestInfo& contest() const { return _contest; }
    int contestId() const { return _contest.contestId; }
    /// False for one whose end is unknown, since the backend has no calendar. It goes on when that is back.
    bool isContestRunning() const { return contestId() != -1 && (_isBusy || !_contestTimer->finished()); }
    const std::vector<Ref<KarmaActionInfo>>& actions() const { return _actions; }
    /// Runs to the end of the contest, or to the start of the next one.
    Ref<Countdown> contestTimer() const { return _contestTimer; }
    /// A list of {"type", "item", "quantity"}.
    Value getRewardsForTier(std::string_view tier) const;
    /// The least karma with which the tier can be reached; 0 if the backend has not said.
    int getMinKarmaForTier(std::string_view tier) const;
    bool leaderboardValid() const { return _isLeaderboardValid; }
    bool signupAvailable() const { return _isSignupAvailable; }
    /// True if the player has the karma trailer's level and a profile name.
    static bool playerIsEligible();
    /// True while contest data is awaited.
    bool isBusy() const { return _isBusy; }
    /// Becoming busy flags a save, whose reply ends it.
    void setBusy(bool isBusy);
    /// Calls this with the next contest data.
    void whenReady(Callback<> then) { _onReady = std::move(then); }

    bool isNewContest = false; ///< The next save asks for a place on the leaderboard.
    bool playAttract = false;  ///< A contest or a result has come that the player has not looked at.
    bool isFTUE = true;        ///< The introduction has not been shown.

    Items getJobBoardEffectorData() const override;

    // The leaderboard (KarmaLeaderboard.cpp)

    /// KARMA_LEADERBOARD_UPDATED or KARMA_LEADERBOARD_FAILED follows; at once if the last list is recent enough.
    void retrieveLeaderboard();
    /// In rank order. The player's line has the karma that they had at the last update.
    const std::vector<LeaderboardEntryInfo>& leaderboard() const { return _leaderboard; }
    std::optional<LeaderboardEntryInfo> getEntryForUid(int uid) const;

    // Results

    /// Those that wait to be claimed, oldest first.
    const std::vector<KarmaContestResultInfo>& contestResults() const { return _results; }
    bool hasContestResults() const { return !_results.empty(); }
    /// Takes the oldest result off the list, and grants its trophy and rewards unless it was claimed before.
    void claimResult();
    bool isContestRewardClaimed(int contestId) const { return _claimSeconds.contains(contestId); }
    void grantTrophy(std::string_view tier, int amount = 1);

    Value serialize() const;
    void deserialize(const Value& saved);

protected:
    void onDispose() override;

private:
    /// How the contest steers the job board towards its items.
    struct JobBoardRules {
        bool isWeighted = false;
        bool usesEventSlot = false;
        int mysterySeedJobs = 0;
        bool operator==(const JobBoardRules&) const = default;
    };

    void endContest();
    void activateKarmaActions(const Value& records);
    void dropActions();
    /// Returns false for a result that is held or claimed already.
    bool addResult(const Value& record);
    void onContestTimerFinished();
    Value latestClaims() const;

    void readLeaderboard(const Value& reply);
    void placePlayerAndAnnounce();

    KarmaContestInfo _contest;
    std::vector<Ref<KarmaActionInfo>> _actions;
    UnreadRecords _unreadActions;
    Ref<Countdown> _contestTimer;
    Value _rewardInfo = Value::record();
    Value _minKarma = Value::record();
    JobBoardRules _jobBoardRules;
    bool _isLeaderboardValid = false;
    bool _isSignupAvailable = false;
    bool _isBusy = true;
    Callback<> _onReady;

    std::vector<LeaderboardEntryInfo> _leaderboard;
    std::optional<double> _leaderboardMillis; // When it arrived.

    std::vector<KarmaContestResultInfo> _results;
    std::map<int, double> _claimSeconds; // By contest id.
};

} // namespace zezuvuro
