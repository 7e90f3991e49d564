#include "zezuvuro/ui/action/HighlightActions.h"

#include "zezuvuro/ui/action/Pulse.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// Where the scope keeps the pulse of a name. A key has no dots.
std::string pulseKey(std::string name)
{
    std::ranges::replace(name, '.', '_');
    return name + "highlight_tween";
}

} // namespace

HighlightAction::HighlightAction(std::string name, bool highlight, bool glowOnly, bool scaleOnly)
    : _name(std::move(name)), _highlight(highlight), _glowOnly(glowOnly), _scaleOnly(scaleOnly)
{
    saves("name", _name);
    saves("highlight", _highlight);
    saves("glowOnly", _glowOnly);
    saves("scaleOnly", _scaleOnly);
}

void HighlightAction::perform()
{
    actionQueue()->removeObjectInScope(pulseKey(_name));
    const Pulse::Look look{.glow = _scaleOnly ? 0 : Pulse::HIGHLIGHT_GLOW_PERCENT, .shrinks = !_glowOnly};
    if (_highlight)
        leaveInScope(pulseKey(_name), make<Pulse>(require(_name), look));
}

RemoveHighlightAction::RemoveHighlightAction(std::string name) : _name(std::move(name))
{
    saves("name", _name);
}

void RemoveHighlightAction::perform()
{
    actionQueue()->removeObjectInScope(pulseKey(_name));
}

} // namespace zezuvuro
