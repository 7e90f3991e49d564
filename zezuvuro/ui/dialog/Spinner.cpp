#include "zezuvuro/ui/dialog/Spinner.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Tween.h"

#include <numbers>

namespace zezuvuro {

void spin(const Ref<SpriteBase>& sprite, double secondsPerTurn)
{
    const auto turn = make<Tween>(sprite, secondsPerTurn);
    turn->animate<&DisplayObject::rotation, &DisplayObject::setRotation>(2 * std::numbers::pi);
    turn->setRepeat(Tween::Repeat::endless);
    sprite->addAnimatable(turn);
}

void SpinningSprite::setupFromLayout(const Value& itemDescriptor)
{
    SpriteBase::setupFromLayout(itemDescriptor);
    spin(this, LayoutUtil::getNumberValue(itemDescriptor, "secondsPerTurn", 20));
}

} // namespace zezuvuro
