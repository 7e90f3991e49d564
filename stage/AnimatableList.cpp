#include "stage/AnimatableList.h"

#include "stage/Tween.h"

#include "base/Error.h"

#include <algorithm>

namespace stage {

namespace {

bool holds(const std::vector<Ref<Animatable>>& list, const Ref<Animatable>& animatable)
{
    return std::ranges::find(list, animatable) != list.end();
}

} // namespace

void AnimatableList::add(const Ref<Animatable>& animatable)
{
    if (isDisposed() || !animatable || holds(_listed, animatable) || holds(_joining, animatable))
        return;
    _joining.push_back(animatable);
}

void AnimatableList::remove(const Ref<Animatable>& animatable)
{
    if (!holds(_listed, animatable))
        std::erase(_joining, animatable);
    else if (!holds(_leaving, animatable))
        _leaving.push_back(animatable);
}

bool AnimatableList::contains(const Ref<Animatable>& animatable) const
{
    return holds(_listed, animatable);
}

void AnimatableList::applyChanges()
{
    for (const Ref<Animatable>& animatable : std::exchange(_leaving, {})) {
        animatable->unlisten(Animatable::removeRequest, method<&AnimatableList::onRemoveRequest>(this));
        std::erase(_listed, animatable);
    }
    for (const Ref<Animatable>& animatable : std::exchange(_joining, {})) {
        animatable->listen(Animatable::removeRequest, method<&AnimatableList::onRemoveRequest>(this));
        _listed.push_back(animatable);
    }
}

void AnimatableList::advanceTime(double seconds)
{
    std::size_t count = _listed.size();
    for (std::size_t i = 0; i < std::min(count, _listed.size()); ++i)
        if (!holds(_leaving, _listed[i])) // Removed by one that ran before it.
            guard([&] { _listed[i]->advanceTime(seconds); });
}

void AnimatableList::clear()
{
    _joining.clear();
    _leaving = _listed;
    applyChanges();
}

void AnimatableList::onDispose()
{
    clear();
    Object::onDispose();
}

void AnimatableList::onRemoveRequest(Event& event)
{
    remove(as<Animatable>(event.target()));
    if (Ref<Tween> tween = as<Tween>(event.target()); tween && tween->isComplete())
        add(tween->nextTween());
}

} // namespace stage
