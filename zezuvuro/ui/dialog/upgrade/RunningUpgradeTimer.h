#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

class ProgressTimer;

/// Follows the player's running upgrade, and offers to speed it up when it is tapped. Layout "largeUpgradeTimer".
///
/// Items: the buttons "bar", which holds the ProgressTimer "upgradeTimer", and "speedUpButton".
class RunningUpgradeTimer : public SpriteBase {
public:
    void init() override;
    void onUpdateAfterChildren(double millis) override;

private:
    void showTimeLeft();
    void offerSpeedUp();

    Ref<ProgressTimer> _timer;
};

} // namespace zezuvuro
