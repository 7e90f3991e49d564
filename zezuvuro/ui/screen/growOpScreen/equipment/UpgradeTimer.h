#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

class ProgressTimer;

/// Shows the time left of the player's running upgrade, with the layout "upgradeTimer".
class UpgradeTimer {
public:
    /// Null takes it away.
    void showIn(const Ref<SpriteBase>& container);
    /// For every tick.
    void update() const;

private:
    Ref<ProgressTimer> _timer;
};

} // namespace zezuvuro
