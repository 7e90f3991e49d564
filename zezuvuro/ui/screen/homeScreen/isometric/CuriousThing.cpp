#include "zezuvuro/ui/screen/homeScreen/isometric/CuriousThing.h"

#include "corvex/ui/layout/LayoutUtil.h"

namespace zezuvuro {

void CuriousThing::setupFromLayout(const Value& itemDescriptor)
{
    _remarks = LayoutUtil::getArrayValue(itemDescriptor, "remarks");
    _bubbleSettings = LayoutUtil::getValue(itemDescriptor, "remarkBubbleSettings");
    StaticTile::setupFromLayout(itemDescriptor);
    setTouchable(true);
}

void CuriousThing::init()
{
    _button = requireLayoutItem<ButtonBase>("thing");
    _picture = requireLayoutItem<SpriteBase>("thing.picture");
    _restingPlace = {_picture->x(), _picture->y()};
    StaticTile::init();
}

void CuriousThing::onButtonTouch()
{
    const auto to = [&](double x, double y) { return Motion::Goal{.position = _restingPlace + Point{x, y}}; };
    _hop.play(_picture,
        {{0.1, "easeOut", to(-6, -18)}, {0.1, "easeIn", to(6, 0)}, {0.08, "easeOut", to(-4, -8)},
            {0.12, "easeIn", to(0, 0)}});
    Value remark = _bubbleSettings.copy();
    remark.set("locId", _remarks[_nextRemark++ % _remarks.size()]);
    showSpeechBubble(remark);
}

} // namespace zezuvuro
