#pragma once

#include "zezuvuro/ui/hud/HudState.h"
#include "zezuvuro/ui/widget/buttons/AnimatedButton.h"

namespace zezuvuro {

class TimerPill;

/// Offers emerald pots for a video, and counts their time down. In the grow room it stands while there is something to
/// offer or to count; on the home map only during the last minutes. It decides anew in every tick.
///
/// Layout keys: "homeX", "homeY", "growOpX", "growOpY". Child: "animationPanel.timerPill".
class EmeraldPotButton : public AnimatedButton {
public:
    static constexpr std::string_view EMERALD_POT_PLACEMENT = "emeraldPot";

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void onUpdateAfterChildren(double millis) override;

    /// It has a place in two states, homeScreen and growOp, and is away in all others.
    void setButtonLocation(HudState state);
    /// Set by the grow room: whether the plot in view has a clay pot. Only those become emerald.
    void setClayPotInView(bool isInView) { _isClayPotInView = isInView; }

private:
    bool isOffered(int secondsLeft) const;
    void updateState();

    Point _homePosition;
    Point _growOpPosition;
    bool _isFeatureEnabled = false;
    int _unlockLevel = 0;
    int _homeDisplaySeconds = 0;
    HudState _hudState = HudState::hidden;
    bool _isClayPotInView = false;
    Ref<TimerPill> _pill;
};

} // namespace zezuvuro
