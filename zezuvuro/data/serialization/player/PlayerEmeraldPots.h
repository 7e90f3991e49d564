#pragma once

#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"

namespace zezuvuro {

/// Emerald pots: for a time that watched videos add to, the first clay pots of the first floor let their plants grow
/// faster.
class PlayerEmeraldPots : protected PlayerPart {
public:
    const Ref<Countdown>& emeraldPotCountdown() const { return _emeraldPotCountdown; }
    /// 0 once the time is over, also when nobody has noticed yet.
    int emeraldPotSecondsLeft() const;
    /// For one video.
    void increaseEmeraldPotCountdown();
    /// Brings the plots up to date, after `addedSeconds` came to `baseSeconds`.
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
