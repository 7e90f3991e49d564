#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// Turns the sprite about its pivot for as long as it lives. The default speed is that of a waiting sign.
void spin(const Ref<SpriteBase>& sprite, double secondsPerTurn = 5);

/// A sprite that keeps turning by itself, such as the rays behind a prize. Layout key: "secondsPerTurn" (20).
class SpinningSprite : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
};

} // namespace zezuvuro
