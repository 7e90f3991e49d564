#pragma once

#include "corvex/data/encryption/SecureNumber.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"
#include "zezuvuro/data/static/IUnlockData.h"

#include <vector>

namespace zezuvuro {

/// Level and experience. Experience counts towards the next level: each level takes away what it cost.
///
/// A level-up is done when the player has taken its rewards. Until then saves wait; one that is forced writes level and
/// experience as they were before, so that nobody loses rewards with the game's end.
class PlayerProgress : protected PlayerPart {
public:
    static constexpr std::string_view SOURCE_LEVEL_UP = "levelUp";

    int level() const { return toInt32(_level.value()); }
    void setLevel(int level);
    double experience() const { return _experience.value(); }
    void addExperience(double amount, std::string_view source);
    void removeExperience(double amount, std::string_view source);
    void resetExperience();
    /// To level 1, without experience.
    void resetLevel();

    /// Raises the level as far as the experience goes.
    void checkForLevelUp();
    /// Level-ups wait, while a chest shows what was in it. Lifting the block lets them come.
    void setLevelBlocked(bool isBlocked);
    /// Grants what a level brings. That completes the level-up.
    void giveLevelRewards(int level);

    bool hasUnlocksForLevel(int level) const;
    /// With `highestOnly`, one level for each kind of upgrade.
    std::vector<Ref<IUnlockData>> getUnlocksForLevel(int level, bool highestOnly = true) const;

protected:
    using PlayerPart::PlayerPart;
    void save(Value& record) const;
    void restore(const Value& saved);

private:
    struct LevelUp {
        int level;
        double experience; // That it took.
    };

    void afterExperienceChange(double amount, std::string_view source);

    SecureNumber _level;
    SecureNumber _experience;
    bool _isLevelBlocked = false;
    std::vector<LevelUp> _pendingLevelUps;
};

} // namespace zezuvuro
