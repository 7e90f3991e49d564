#pragma once

#include "zezuvuro/data/serialization/player/PlayerPart.h"

#include <vector>

namespace zezuvuro {

struct AwardData;

/// A reward for each day in a row on which the player comes, seven in a chain. A day begins at a time of day that the
/// settings choose, in the device's time zone.
class PlayerDailyRewards : protected PlayerPart {
public:
    static constexpr int NUMBER_OF_DAILY_REWARDS = 7;

    const std::vector<Ref<AwardData>>& dailyRewardChain() const { return _dailyRewardChain; }
    /// The next day to claim, from 1; NUMBER_OF_DAILY_REWARDS + 1 when all are claimed.
    int dailyRewardPosition() const { return _dailyRewardPosition; }
    void incrementDailyRewardPosition() { ++_dailyRewardPosition; }
    /// In seconds; 0 until a chain is offered.
    double lastDailyRewardReceivedTime() const { return _lastReceivedSeconds; }
    /// Counts the day as claimed on which the reward was offered, even if another one has begun since.
    void updateLastDailyRewardReceivedTime();
    /// Seconds added to the clock, for testing by developers.
    int currentDateAdjustment() const { return _currentDateAdjustment; }
    void setCurrentDateAdjustment(int seconds);

    /// A day has begun whose reward is not claimed yet.
    bool isDailyRewardDue() const;
    struct DailyRewardCheck {
        bool isTutorialTriggered = false; ///< Always draws and shows a new chain; the check returns false.
        bool showImmediately = false;
    };
    /// Queues the reward dialog if a new day has begun, and returns whether it did.
    bool checkDailyRewards(DailyRewardCheck check);
    bool checkDailyRewards() { return checkDailyRewards({}); }
    void showDailyRewards(bool showImmediately);
    /// Draws a new chain. If the draw fails the chain stays empty and no dialog is shown.
    void resetDailyRewards();

protected:
    using PlayerPart::PlayerPart;
    void setUp();
    void save(Value& record) const;
    /// Draws a chain if none is saved, so the mystery box record must be restored first.
    void restore(const Value& saved, const RestoreContext& context);

private:
    double adjustedNow() const;
    void countAsReceived(double time);
    int daysSinceLastReward() const;
    Value serializeChain() const;

    std::vector<Ref<AwardData>> _dailyRewardChain;
    int _dailyRewardPosition = 1;
    double _lastReceivedSeconds = 0;
    double _lastUtcOffset = 0;  // Of the time zone in which that was, in seconds.
    double _offeredSeconds = 0; // Of the reward that waits to be claimed; else 0.
    int _resetSecondsOfDay = 0;
    int _currentDateAdjustment = 0;
};

} // namespace zezuvuro
