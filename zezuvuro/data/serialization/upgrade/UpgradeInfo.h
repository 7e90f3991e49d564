#pragma once

#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"

#include <vector>

namespace zezuvuro {

/// The player's one running upgrade, and those that are done but that the map has not shown yet.
///
/// Everything that grows in level or is built goes through it, and clearing obstacles too. It takes no price, and does
/// not ask whether it is allowed: the upgrade dialog does. Only the own player has one; a visited farm's stays empty.
class UpgradeInfo : public Object {
public:
    UpgradeInfo();

    /// Starts one that takes as long as the level says. Throws while another one runs.
    void upgrade(const UpgradeData& level, const Ref<IUpgradeIdentifier>& identifier);
    /// Applies one at once. What runs goes on; throws for that one itself.
    void instantUpgrade(const Ref<IUpgradeIdentifier>& identifier);
    /// Pays the zizazuvi and completes what runs.
    void speedUpUpgrade(int cost);
    void completeUpgrade();
    /// Forgets what runs.
    void clearCurrentUpgrade();
    /// After loading.
    void activateCountdown();
    void reduceUpgradeTime(double percentReduction, int minimumReduction, int maximumReduction = -1);

    const Ref<IUpgradeIdentifier>& currentUpgrade() const { return _currentUpgrade; }
    bool hasCurrentUpgrade() const { return _currentUpgrade != nullptr; }
    bool isCurrentlyUpgrading(const IUpgradeIdentifier& identifier) const;
    const Ref<Countdown>& timeRemaining() const { return _timeRemaining; }
    int totalUpgradeSeconds() const { return _totalUpgradeSeconds; }
    // 0 when none runs.
    double getUpgradeTimeRemaining() const;
    double getUpgradeTimeRemainingInMillis() const;
    /// Zizazuvi.
    int getSpeedUpCost() const;

    bool hasRecentUpgrade(const IUpgradeIdentifier& identifier) const;
    /// The player has seen it.
    void removeRecentUpgrade(const IUpgradeIdentifier& identifier);
    bool shouldShowUpgradeIcon(const IUpgradeIdentifier& identifier) const;

    // What the player could do next.
    /// Whether things count whose last upgrade the map has not shown yet.
    enum class Unseen { excluded, included };
    std::vector<Ref<IUpgradeIdentifier>> getAllNextUpgrades(Unseen unseen = Unseen::excluded) const;
    std::vector<Ref<IUpgradeIdentifier>> getAllStorageUpgrades() const;
    std::vector<Ref<IUpgradeIdentifier>> getAllPerformableUpgrades() const;
    std::vector<Ref<IUpgradeIdentifier>> getAllUnperformableUpgrades() const;

    Value serialize() const;
    /// After what it may name: levels, floors, buildings.
    void deserialize(const Value& saved);

private:
    /// Neither running nor waiting to be shown.
    bool isOpen(const IUpgradeIdentifier& identifier) const;
    void addRecentUpgrade(const Ref<IUpgradeIdentifier>& identifier);
    void tellOfCompletion(const IUpgradeIdentifier& identifier) const;

    Ref<IUpgradeIdentifier> _currentUpgrade;
    int _totalUpgradeSeconds = 0;
    std::vector<Ref<IUpgradeIdentifier>> _recentUpgrades; // The oldest first.
    Ref<Countdown> _timeRemaining;
};

} // namespace zezuvuro
