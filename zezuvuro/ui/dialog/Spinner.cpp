#include "zezuvuro/ui/dialog/Spinner.h"

#include "stage/Tween.h"

#include <numbers>

namespace zezuvuro {

using namespace corvex;

void spin(const Ref<SpriteBase>& sprite)
{
    constexpr double secondsPerTurn = 5;
    const auto turn = make<Tween>(sprite, secondsPerTurn);
    turn->animate<&DisplayObject::rotation, &DisplayObject::setRotation>(2 * std::numbers::pi);
    turn->setRepeat(Tween::Repeat::endless);
    sprite->addAnimatable(turn);
}

} // namespace zezuvuro
