#pragma once

#include "base/OrderedMap.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/Places.h"

namespace zezuvuro {

struct AwardData;
struct PendingSpiderMiteRewardData;
class PlayerInfo;

/// The spider mites of the own farm, or those of all visited farms. From time to time one appears on a growing plant of
/// the farm on screen. Squashing it earns the own player a reward.
class SpiderMiteInfo : public Object {
public:
    static constexpr int noPlot = -1;
    struct Reward {
        int count = 0;   ///< Granted since its last reset.
        double time = 0; ///< Of the last one, in seconds of the game clock.
    };

    enum class Place { home, visitedFarms };
    SpiderMiteInfo(PlayerInfo& player, Place place);

    /// Call after loading: marks the plot of a saved mite.
    void init();
    /// Spawns a mite if one is due. Also called when the farm on screen changes.
    void checkForSpiderMites();
    bool canSpawnSpiderMite();
    bool hasSpawnedSpiderMite() const { return plotInfoIndex != noPlot; }
    void spawn(FloorIndex floor, int plotIndex);

    /// Draws a reward and changes nothing. Null if the pool has none left.
    Ref<PendingSpiderMiteRewardData> collect();
    /// Grants it and ends the mite, unless that has ended already.
    void claimSpiderMiteReward(const Ref<PendingSpiderMiteRewardData>& reward);
    /// Ends the mite without a reward. Also starts the counts of rare rewards anew when their time is over.
    void removeSpiderMite();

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

    int intervalCount = 0; ///< Mites since the last reset. It lengthens the wait for the next.
    OrderedMap<Reward> rewards;
    FloorIndex growOpFloor{0};
    int plotInfoIndex = noPlot;
    const Ref<Countdown> nextIntervalTime;

private:
    /// The own farm, or the visited one. Null while that farm is not on screen.
    Ref<PlayerInfo> farm() const;
    /// Names the rules and the pool of rewards.
    std::string_view kind() const { return _place == Place::home ? "home" : "visitor"; }
    void onIntervallComplete() { checkForSpiderMites(); }
    void spawnSpiderMite();
    void waitForNext();

    WeakRef<PlayerInfo> _player;
    Place _place;
    Ref<Countdown> _intervalResetTime;
};

} // namespace zezuvuro
