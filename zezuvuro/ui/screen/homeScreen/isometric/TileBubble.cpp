#include "zezuvuro/ui/screen/homeScreen/isometric/TileBubble.h"

#include "stage/Easing.h"
#include "stage/Painter.h"

#include <cmath>
#include <numbers>

namespace zezuvuro {

namespace {

constexpr double popSeconds = 0.3;
constexpr double bobSeconds = 1.2;
constexpr double bobHeight = 8;
constexpr double leaveSeconds = 0.12;

/// Stands in the place of a bubble that is hidden already, and draws its body while that shrinks away.
class LeavingBubble : public SpriteBase {
public:
    LeavingBubble(const TileBubble& bubble, const Ref<SpriteBase>& body)
        : _body(body), _scale{bubble.scaleX(), bubble.scaleY()}
    {
        setTouchable(false);
        setPosition(bubble.position());
        setScaleX(_scale.x);
        setScaleY(_scale.y);
    }

    void onUpdateBeforeChildren(double millis) override
    {
        SpriteBase::onUpdateBeforeChildren(millis);
        _seconds += millis / 1000;
        if (_seconds >= leaveSeconds)
            return removeFromParent(Then::dispose);
        const double left = 1 - std::pow(_seconds / leaveSeconds, 2);
        setScaleX(_scale.x * left);
        setScaleY(_scale.y * left);
    }

    void render(Painter& painter) override
    {
        if (!_body->isDisposed())
            painter.draw(*_body);
    }

private:
    const Ref<SpriteBase> _body;
    const Point _scale;
    double _seconds = 0;
};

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
    const bool isChanged = isVisible != visible() && _body;
    SpriteBase::setVisible(isVisible);
    if (!isChanged)
        return;
    if (const Ref<SpriteBase> leaving = _leaving.lock())
        leaving->removeFromParent(Then::dispose);
    if (isVisible) {
        _shownSeconds = 0;
        _body->setScale(0);
    } else if (stage()) {
        const auto leaving = make<LeavingBubble>(*this, _body);
        _leaving = leaving;
        parent()->addChild(leaving);
    }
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
