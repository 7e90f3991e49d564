#pragma once

#include "base/OrderedMap.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/Places.h"

namespace zezuvuro {

struct AwardData;
struct PendingSpiderMiteRewardData;
struct SpiderMiteRuleData;
class PlayerInfo;

/// The spider mites of one kind of farm: those at home, or those on any farm that is being visited. From time to time
/// one sits down on a growing plant; who squashes it gets a reward. It looks at the farm on screen, and rewards the own
/// player.
class SpiderMiteInfo : public Object {
public:
    static constexpr int noPlot = -1;
    struct Reward {
        int count = 0;   ///< Granted since its last reset.
        double time = 0; ///< Of the last one, in seconds of the game clock.
    };

    SpiderMiteInfo();

    /// After loading: puts a mite that was there back on its plot.
    void init(const Ref<PlayerInfo>& player);
    /// Lets one come if it is time. Also when the farm on screen changes.
    void checkForSpiderMites();
    bool canSpawnSpiderMite(bool isHome);
    bool hasSpawnedSpiderMite() const { return plotInfoIndex != noPlot; }
    void spawn(FloorIndex floor, int plotIndex);

    /// Draws a reward; empty when the pool has none left. Nothing else changes.
    Ref<PendingSpiderMiteRewardData> collect(bool isHome);
    Ref<PendingSpiderMiteRewardData> collectSpiderMite(bool isHome) { return collect(isHome); }
    /// Grants it and ends the mite.
    void claimSpiderMiteReward(bool isHome, const Ref<PendingSpiderMiteRewardData>& reward);
    /// Ends the mite without a reward.
    void removeSpiderMite(bool isHome);
    void giveReward(std::string_view rewardId, const Ref<AwardData>& award, const SpiderMiteRuleData& rules);
    void reset(const SpiderMiteRuleData& rules);

    Value serialize() const;
    void deserialize(const Value& saved);

    static void eachField(auto& self, auto&& field)
    {
        field("intervalCount", self.intervalCount);
        field("growOpFloor", self.growOpFloor.value);
        field("plotInfoIndex", self.plotInfoIndex);
        field("nextIntervalTime", *self.nextIntervalTime);
        field("intervalResetTime", *self._intervalResetTime);
    }

    int intervalCount = 0; ///< Mites since the last reset; the more, the longer the wait.
    OrderedMap<Reward> rewards;
    FloorIndex growOpFloor{0};
    int plotInfoIndex = noPlot;
    const Ref<Countdown> nextIntervalTime;

private:
    void onIntervallComplete() { checkForSpiderMites(); }
    void spawnSpiderMite(bool isHome);
    void waitForNext(const SpiderMiteRuleData& rules);

    Ref<Countdown> _intervalResetTime;
};

} // namespace zezuvuro
