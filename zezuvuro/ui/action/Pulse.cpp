#include "zezuvuro/ui/action/Pulse.h"

#include "corvex/core/GameLoop.h"

#include <cmath>
#include <numbers>

namespace zezuvuro {

void Pulse::onConstruct()
{
    corvex::GameLoop::instance()->addUpdateable(this);
}

void Pulse::onDispose()
{
    if (!_target->isDisposed())
        show(0);
    Object::onDispose();
}

void Pulse::update(double millis)
{
    if (_target->isDisposed())
        return dispose();
    _seconds += millis / 1000;
    show((1 - std::cos(2 * std::numbers::pi * _seconds / HIGHLIGHT_TIMING)) / 2);
}

void Pulse::show(double strength)
{
    if (_look.glow > 0)
        _target->setAddColor(0x010101 * static_cast<Color>(255 * _look.glow * strength));
    if (_look.shrinks)
        _target->setScale(_scale * std::lerp(1, HIGHLIGHT_SCALE_PERCENT, strength));
}

} // namespace zezuvuro
