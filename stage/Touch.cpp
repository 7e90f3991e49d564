#include "stage/Touch.h"

#include <algorithm>

namespace stage {

const char* phaseName(TouchPhase phase)
{
    switch (phase) {
    case TouchPhase::hover: return "hover";
    case TouchPhase::began: return "began";
    case TouchPhase::moved: return "moved";
    case TouchPhase::stationary: return "stationary";
    case TouchPhase::ended: return "ended";
    }
    return "";
}

Point Touch::position(const Space& space) const
{
    const Matrix fromStage = space->getTransformationMatrix(nullptr).inverse().value_or(Matrix{0, 0, 0, 0, 0, 0});
    return fromStage.transform(_stagePosition);
}

Ref<DisplayObject> Touch::target() const
{
    return _way.empty() ? nullptr : _way.front().lock();
}

bool Touch::isOn(const DisplayObject& object) const
{
    return std::ranges::any_of(_way, [&](const auto& above) { return above.lock() == &object; });
}

TouchEvent::TouchEvent(std::vector<Ref<Touch>> touches, double millis, Reach reach)
    : Event(touched, {}, reach), _touches(std::move(touches)), _millis(millis)
{
}

std::vector<Ref<Touch>> TouchEvent::touches(const DisplayObject& on) const
{
    std::vector<Ref<Touch>> found;
    std::ranges::copy_if(_touches, std::back_inserter(found), [&](const auto& touch) { return touch->isOn(on); });
    return found;
}

Ref<Touch> TouchEvent::touch(const DisplayObject& on) const
{
    Ref<Touch> resting;
    for (const Ref<Touch>& touch : _touches)
        if (touch->isOn(on)) {
            if (touch->phase() != TouchPhase::stationary)
                return touch;
            resting = resting ? resting : touch;
        }
    return resting;
}

Ref<Touch> TouchEvent::touch(const DisplayObject& on, TouchPhase phase) const
{
    const auto found =
        std::ranges::find_if(_touches, [&](const auto& touch) { return touch->phase() == phase && touch->isOn(on); });
    return found == _touches.end() ? nullptr : *found;
}

} // namespace stage
