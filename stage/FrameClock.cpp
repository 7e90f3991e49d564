#include "stage/FrameClock.h"

#include "base/Error.h"

#include <algorithm>

namespace stage {

void FrameClock::add(const Ref<Animatable>& animatable)
{
    if (isDisposed() || !animatable || contains(animatable))
        return;
    animatable->listen(Animatable::removeRequest, method<&FrameClock::onRemoveRequest>(this));
    _listed.push_back(animatable);
}

void FrameClock::remove(const Ref<Animatable>& animatable)
{
    auto place = std::ranges::find(_listed, animatable);
    if (!animatable || place == _listed.end())
        return;
    animatable->unlisten(Animatable::removeRequest, method<&FrameClock::onRemoveRequest>(this));
    *place = nullptr;
}

bool FrameClock::contains(const Ref<Animatable>& animatable) const
{
    return animatable && std::ranges::find(_listed, animatable) != _listed.end();
}

void FrameClock::advanceTime(double seconds)
{
    std::erase(_listed, nullptr);
    for (std::size_t i = 0, count = _listed.size(); i < count; ++i)
        if (Ref<Animatable> animatable = _listed[i])
            guard([&] { animatable->advanceTime(seconds); });
}

void FrameClock::onDispose()
{
    for (std::size_t i = 0; i < _listed.size(); ++i)
        remove(Ref<Animatable>(_listed[i]));
    Object::onDispose();
}

void FrameClock::onRemoveRequest(Event& event)
{
    remove(as<Animatable>(event.target()));
}

} // namespace stage
