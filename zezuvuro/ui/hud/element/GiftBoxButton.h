#pragma once

#include "zezuvuro/ui/hud/element/RewardButton.h"

namespace zezuvuro {

class PuppetView;

/// Opens the gift box, and receives the rewards that are sent there. It stands only while there are gifts.
///
/// Children: "animationPanel" with the PuppetView "gleam" and "notification".
class GiftBoxButton : public RewardButton {
public:
    void init() override;

    /// Gleam and badge mark gifts that the player has not looked at.
    void playGleam(bool isPlaying);

    void onFloatingRewardCreated(RewardType type, int amount) override;
    void setPersistantState(bool isPersistent) override;

private:
    Ref<PuppetView> _gleam;
    Ref<SpriteBase> _badge;
};

} // namespace zezuvuro
