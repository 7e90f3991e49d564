#include "zezuvuro/ui/screen/homeScreen/isometric/TileBubble.h"

#include "stage/Easing.h"

#include <numbers>

namespace zezuvuro {

namespace {

constexpr double popSeconds = 0.3;
constexpr double bobSeconds = 1.2;
constexpr double bobHeight = 8;

} // namespace

void TileBubble::init()
{
    SpriteBase::init();
    _body = requireLayoutItem<SpriteBase>("body");
    _body->setSnapToPixels(false);
    _body->setDoUpdate(false);
}

void TileBubble::setVisible(bool isVisible)
{
    if (isVisible && !visible() && _body) {
        _shownSeconds = 0;
        _body->setScale(0);
    }
    SpriteBase::setVisible(isVisible);
}

void TileBubble::setIcon(const std::string& picture)
{
    const auto icon = requireLayoutItem<SpriteBase>("body.icon");
    const double size = icon->width();
    icon->setImage(picture);
    icon->setWidth(size);
    icon->setHeight(size);
}

void TileBubble::onUpdateBeforeChildren(double millis)
{
    SpriteBase::onUpdateBeforeChildren(millis);
    if (!visible())
        return;
    static const Easing pop = easingNamed("easeOutBack");
    _shownSeconds += millis / 1000;
    _body->setScale(pop(std::min(1.0, _shownSeconds / popSeconds)));
    _body->setY(bobHeight / 2 * (std::cos(_shownSeconds / bobSeconds * std::numbers::pi) - 1));
}

} // namespace zezuvuro
