#pragma once

#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"

namespace zezuvuro {

/// Emerald pots: while the countdown runs, plants in the first clay pots of the first floor grow faster. Watching a
/// video extends the countdown.
class PlayerEmeraldPots : protected PlayerPart {
public:
    const Ref<Countdown>& emeraldPotCountdown() const { return _emeraldPotCountdown; }
    /// 0 once the time is over, even if the countdown has not fired yet.
    int emeraldPotSecondsLeft() const;
    /// Adds the time that one video earns.
    void increaseEmeraldPotCountdown();
    /// Updates the plots after `addedSeconds` were added to the remaining `baseSeconds`.
    void updateEmeraldPotStatus(int addedSeconds, int baseSeconds);

    // How pots are shown.
    int getFirstEmeraldPotPlotIndex() const;
    bool isEmeraldPot(int plotIndex) const;

protected:
    explicit PlayerEmeraldPots(PlayerInfo& player);
    void setUp();
    void release();
    void save(Value& record) const;
    void restore(const Value& saved);

private:
    void endEmeraldPotStatus();

    Ref<Countdown> _emeraldPotCountdown;
};

} // namespace zezuvuro
