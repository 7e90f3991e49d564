#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// The arrow that fills under the finger while the player holds something on the map before it can be moved. It plays
/// once and then disposes itself. The puppet "homeScreenEffects" must be loaded; the owner calls init().
class MoveArrow : public SpriteBase {
public:
    void init() override;

private:
    void onPlayed() { removeFromParent(Then::dispose); }
};

} // namespace zezuvuro
