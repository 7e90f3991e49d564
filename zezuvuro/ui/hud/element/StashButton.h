#pragma once

#include "zezuvuro/ui/hud/element/RewardButton.h"
#include "zezuvuro/ui/hud/element/StashButtonCountData.h"

namespace corvex {
class TextField;
}

namespace zezuvuro {

class IUpgradeIdentifier;
class ProgressTimer;
class PuppetView;

/// Opens the stash, and receives every reward that is kept in a store. While rewards come it shows the icon of their
/// kind and a pill that counts them in; at rest it shows the stash, and whether that can be upgraded or is being so.
///
/// Children, in "animationPanel.iconContainer": one icon for each kind, "countPill.count", "upgradeContainer" with
/// "upgradeIcon" and "upgradeTimer", and the PuppetView "upgradeSparkle".
class StashButton : public RewardButton {
public:
    static bool receives(RewardType type);

    void init() override;
    void onUpdateAfterChildren(double millis) override;

    void onFloatingRewardCreated(RewardType type, int amount) override;
    /// The callback runs when the pulse ends, or at the next landing if that comes first.
    void onFloatingRewardHit(RewardType type, int amount, Callback<> onComplete) override;
    void setPersistantState(bool isPersistent) override;

protected:
    void onDispose() override;

private:
    Ref<SpriteBase> iconOf(RewardType type) const;
    Ref<SpriteBase> restingIcon() const { return _isPersistent ? iconOf("stash") : nullptr; }
    void switchIcon(const Ref<SpriteBase>& icon, double delaySeconds);
    void showQueuedIcon();
    void setCurrentIcon(const Ref<SpriteBase>& icon, double scale);

    void showPill();
    void hidePill();
    void onPulseEnded();

    void onPlayerInfoUpdated(Event& event);
    void onUpgradeComplete(Event& event);
    void refreshUpgradeState();
    void sparkle();
    void acknowledgeUpgrade();

    Ref<SpriteBase> _iconContainer;
    Ref<SpriteBase> _currentIcon; // Null for none, as the next.
    Ref<SpriteBase> _queuedIcon;
    Motion _iconHide;
    Motion _iconShow;

    int _rewardsUnderWay = 0;
    RewardType _countKind;
    Ref<StashButtonCountData> _counts;
    Ref<SpriteBase> _pill;
    Ref<TextField> _pillText;
    Motion _pillFadeIn;
    Motion _pillFadeOut;
    Callback<> _onPulseEnded;

    Ref<IUpgradeIdentifier> _upgrade;
    Ref<SpriteBase> _upgradeGroup;
    Ref<SpriteBase> _upgradeIcon;
    Ref<ProgressTimer> _upgradeTimer;
    int _shownUpgradeSeconds = -1;
    Motion _upgradeFade;
    Ref<PuppetView> _sparkle;
};

} // namespace zezuvuro
