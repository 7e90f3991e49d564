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
    /// The day that comes next, from 1; one more than there are when all are taken.
    int dailyRewardPosition() const { return _dailyRewardPosition; }
    void incrementDailyRewardPosition() { ++_dailyRewardPosition; }
    /// In seconds.
    double lastDailyRewardReceivedTime() const { return _lastReceivedSeconds; }
    void updateLastDailyRewardReceivedTime();
    /// Added to the clock: for developers.
    int currentDateAdjustment() const { return _currentDateAdjustment; }
    void setCurrentDateAdjustment(int seconds);

    /// Offers the reward of a new day; gives whether there was one. A tutorial always gets a new chain, and false.
    bool checkDailyRewards(bool isTutorialTriggered = false, bool showImmediately = false);
    void showDailyRewards(bool showImmediately);
    /// A new chain. It stays empty when the draw fails, and no dialog comes that day.
    void resetDailyRewards();

protected:
    using PlayerPart::PlayerPart;
    void setUp();
    void save(Value& record) const;
    /// Draws a chain where none is saved, so the mystery boxes' counts have to be there by then.
    void restore(const Value& saved, const RestoreContext& context);

private:
    double adjustedNow() const;
    /// Adjusted as well.
    double startOfRewardDay() const;
    Value serializeChain() const;

    std::vector<Ref<AwardData>> _dailyRewardChain;
    int _dailyRewardPosition = 1;
    double _lastReceivedSeconds = 0;
    int _resetSecondsOfDay = 0;
    int _currentDateAdjustment = 0;
};

} // namespace zezuvuro
