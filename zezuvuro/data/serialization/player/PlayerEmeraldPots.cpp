#include "zezuvuro/data/serialization/player/PlayerEmeraldPots.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

PlayerEmeraldPots::PlayerEmeraldPots(PlayerInfo& player) : PlayerPart(player) {}

void PlayerEmeraldPots::setUp()
{
    _emeraldPotCountdown = make<Countdown>(WeakCallback<>(&player(), [this] { endEmeraldPotStatus(); }));
}

void PlayerEmeraldPots::release()
{
    _emeraldPotCountdown->dispose();
}

void PlayerEmeraldPots::increaseEmeraldPotCountdown()
{
    notBuilt();
}

void PlayerEmeraldPots::updateEmeraldPotStatus(int, int)
{
    notBuilt();
}

int PlayerEmeraldPots::getFirstEmeraldPotPlotIndex() const
{
    notBuilt();
}

bool PlayerEmeraldPots::isEmeraldPot(int) const
{
    notBuilt();
}

void PlayerEmeraldPots::save(Value&) const
{
    notBuilt();
}

void PlayerEmeraldPots::restore(const Value&)
{
    notBuilt();
}

void PlayerEmeraldPots::endEmeraldPotStatus()
{
    notBuilt();
}

} // namespace zezuvuro
