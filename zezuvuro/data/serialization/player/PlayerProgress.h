#pragma once

#include "base/Hold.h"
#include "corvex/data/encryption/SecureNumber.h"
#include "zezuvuro/data/rewards/RewardType.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"
#include "zezuvuro/data/static/IUnlockData.h"

#include <vector>

namespace zezuvuro {

/// Level and experience. Experience counts towards the next level: each level takes away what it cost.
///
/// A level-up is complete when giveLevelRewards() has run. Until then ordinary saves are blocked, and a forced save
/// stores the level and experience from before, so that the rewards are not lost if the game is killed.
class PlayerProgress : protected PlayerPart {
public:
    static constexpr std::string_view SOURCE_LEVEL_UP = "levelUp";

    int level() const { return toInt32(_level.value()); }
    void setLevel(int level);
    double experience() const { return _experience.value(); }
    void addExperience(double amount, std::string_view source);
    void removeExperience(double amount, std::string_view source);
    void resetExperience();
    /// Sets level 1 and no experience.
    void resetLevel();

    /// Raises the level as far as the experience goes.
    void checkForLevelUp();
    /// Defers level-ups, as while a chest shows its contents. They are checked when the last hold ends.
    [[nodiscard]] Ref<Hold> blockLevelUps();
    /// Grants the level's rewards and ends its save block. Returns the stores that had no room: what was meant for them
    /// is in the gift box.
    std::vector<RewardType> giveLevelRewards(int level);

    bool hasUnlocksForLevel(int level) const;
    /// With `highestOnly`, lists only the highest level of each kind of upgrade.
    std::vector<Ref<IUnlockData>> getUnlocksForLevel(int level, bool highestOnly = true) const;

protected:
    using PlayerPart::PlayerPart;
    void release();
    void save(Value& record) const;
    void restore(const Value& saved);
    /// While the hold lasts, the player has every level that the experience reaches. For restoring what was saved
    /// before the rewards of such a level were granted: the level may be needed for it.
    [[nodiscard]] Ref<Hold> assumeEarnedLevels();

private:
    struct LevelUp {
        int level;
        double experienceCost;
        Ref<Hold> saveBlock;
    };

    void afterExperienceChange(double amount, std::string_view source);

    SecureNumber _level;
    SecureNumber _experience;
    HoldCounter _levelUpBlocks;
    std::vector<LevelUp> _pendingLevelUps;
};

} // namespace zezuvuro
