#pragma once

#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"
#include "zezuvuro/data/static/InputResourceData.h"

#include <vector>

namespace zezuvuro {

/// The player's one running upgrade, and finished upgrades that the map has not shown yet.
///
/// Every new level and building goes through it, and clearing obstacles too. The caller checks whether the upgrade is
/// allowed, and takes the price. Always empty for a visited farm.
class UpgradeInfo : public Object {
public:
    UpgradeInfo();

    /// How long it takes to build this level: the level's upgradeTime, or 0 while a tutorial has all at once.
    static int buildSeconds(const UpgradeData& level);
    /// Starts an upgrade that takes its buildSeconds(). Throws while another one runs.
    void upgrade(const UpgradeData& level, const Ref<IUpgradeIdentifier>& identifier);
    /// Applies an upgrade at once, while another one may go on. Throws for the running one.
    void instantUpgrade(const Ref<IUpgradeIdentifier>& identifier);
    /// Takes the zizazuvi and completes the running upgrade.
    void speedUpUpgrade(int cost);
    void completeUpgrade();
    /// Call when the home screen is ready. What was paid for something that was withdrawn meanwhile then comes back.
    void activateCountdown();
    void reduceUpgradeTime(double percentReduction, int minimumReduction, int maximumReduction = -1);

    const Ref<IUpgradeIdentifier>& currentUpgrade() const { return _currentUpgrade; }
    bool hasCurrentUpgrade() const { return _currentUpgrade != nullptr; }
    bool isCurrentlyUpgrading(const IUpgradeIdentifier& identifier) const;
    /// The three stores are one building, and that is a building site while any of them grows.
    bool isOnBuildingSite(std::string_view subType) const;
    const Ref<Countdown>& timeRemaining() const { return _timeRemaining; }
    int totalUpgradeSeconds() const { return _totalUpgradeSeconds; }
    // 0 when none runs.
    double getUpgradeTimeRemaining() const;
    double getUpgradeTimeRemainingInMillis() const;
    /// Zizazuvi.
    int getSpeedUpCost() const;

    bool hasRecentUpgrade(const IUpgradeIdentifier& identifier) const;
    /// Call when the player has seen the finished upgrade.
    void removeRecentUpgrade(const IUpgradeIdentifier& identifier);
    bool shouldShowUpgradeIcon(const IUpgradeIdentifier& identifier) const;

    // Upgrades that the player could start next
    /// Whether to list things whose last upgrade the map has not shown yet.
    enum class Unseen { excluded, included };
    std::vector<Ref<IUpgradeIdentifier>> getAllNextUpgrades(Unseen unseen = Unseen::excluded) const;
    std::vector<Ref<IUpgradeIdentifier>> getAllStorageUpgrades() const;
    std::vector<Ref<IUpgradeIdentifier>> getAllPerformableUpgrades() const;
    std::vector<Ref<IUpgradeIdentifier>> getAllUnperformableUpgrades() const;

    Value serialize() const;
    /// Call after levels, floors and buildings are restored: identifiers read them.
    void deserialize(const Value& saved);

private:
    /// Neither running nor waiting to be shown.
    bool isOpen(const IUpgradeIdentifier& identifier) const;
    void addRecentUpgrade(const Ref<IUpgradeIdentifier>& identifier);
    static void announceCompletion(const Ref<IUpgradeIdentifier>& identifier);
    void refund();

    Ref<IUpgradeIdentifier> _currentUpgrade;
    std::vector<InputResourceData> _price; // Of the running upgrade, or of one whose target was withdrawn.
    int _totalUpgradeSeconds = 0;
    std::vector<Ref<IUpgradeIdentifier>> _recentUpgrades; // The oldest first.
    Ref<Countdown> _timeRemaining;
};

} // namespace zezuvuro
