#pragma once

#include "zezuvuro/ui/hud/element/RewardButton.h"

namespace zezuvuro {

class TooltipOrigin;

/// Opens the card collection, and receives cards. It is grey, with its level in a tooltip, until the first gizmo
/// can be unlocked.
///
/// Children: "animationPanel" with "newNotification", "upgradeNotification" and "tooltipOrigin".
class CollectionButton : public RewardButton {
public:
    void init() override;

    /// Marks a new card, or else a gizmo that can be unlocked or upgraded now.
    void updateNotifications();

    void onFloatingRewardHit(RewardType type, int amount, Callback<> onComplete) override;
    void setPersistantState(bool isPersistent) override;

private:
    void updateLock();
    void onPlayerInfoUpdated(Event& event);

    int _unlockLevel = 0;
    Ref<SpriteBase> _newMark;
    Ref<SpriteBase> _upgradeMark;
    Ref<TooltipOrigin> _tooltipOrigin;
};

} // namespace zezuvuro
