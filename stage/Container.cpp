#include "stage/Container.h"

#include "stage/Painter.h"
#include "stage/Stage.h"

#include "base/Error.h"

#include <algorithm>

namespace stage {

Container::~Container()
{
    for (const Ref<DisplayObject>& child : _children)
        child->_parent = nullptr;
}

void Container::onDispose()
{
    // From the last to the first. A child may remove itself or others while it is disposed.
    while (!_children.empty()) {
        const Ref<DisplayObject> child = _children.back();
        child->dispose();
        if (const int place = ownIndexOf(*child); place >= 0)
            takeOut(place);
    }
    DisplayObject::onDispose();
}

int Container::ownIndexOf(const DisplayObject& child) const
{
    if (child._parent == this)
        for (std::size_t i = 0; i < _children.size(); ++i)
            if (_children[i] == &child)
                return static_cast<int>(i);
    return -1;
}

Ref<DisplayObject> Container::takeOut(int index)
{
    const auto place = _children.begin() + index;
    Ref<DisplayObject> child = std::move(*place);
    _children.erase(place);
    child->_parent = nullptr;
    return child;
}

Ref<DisplayObject> Container::addChild(const Ref<DisplayObject>& child)
{
    return addChildAt(child, numChildren());
}

Ref<DisplayObject> Container::addChildAt(const Ref<DisplayObject>& child, int index)
{
    const Ref<DisplayObject> added = child; // The caller's Ref may be a member that goes with the old parent.
    if (index < 0 || index > static_cast<int>(_children.size()))
        throw ArgumentError("Cannot add a child at ", index, " of ", _children.size(), ".");
    for (const DisplayObject* above = this; above; above = above->_parent)
        if (added == above)
            throw ArgumentError("An object cannot be put into itself.");

    const bool isMove = added->_parent == this;
    if (isMove)
        takeOut(ownIndexOf(*added));
    else
        added->removeFromParent();
    index = std::min(index, static_cast<int>(_children.size()));
    _children.insert(_children.begin() + index, added);
    added->_parent = this;
    setRequiresRedraw();
    if (!isMove)
        announceArrival(*added);
    return added;
}

void Container::announceArrival(DisplayObject& child)
{
    const Ref<Stage> onStage = stage();
    if (!onStage)
        return;

    // Parents before children. What the listeners themselves add is announced when it is added.
    std::vector<Ref<DisplayObject>> listening;
    const auto collect = [&](const auto& self, DisplayObject& object) -> void {
        if (object.hasListener(addedToStage))
            listening.push_back(&object);
        if (object.hasListener(enterFrame))
            onStage->addFrameListener(object);
        if (const auto* container = dynamic_cast<Container*>(&object))
            for (const Ref<DisplayObject>& next : container->_children)
                self(self, *next);
    };
    collect(collect, child);
    for (const Ref<DisplayObject>& object : listening)
        if (object->stage() == onStage)
            object->dispatch(addedToStage);
}

Ref<DisplayObject> Container::removeChild(DisplayObject& child, Then then)
{
    const int index = ownIndexOf(child);
    return index < 0 ? nullptr : removeChildAt(index, then);
}

Ref<DisplayObject> Container::removeChildAt(int index, Then then)
{
    Ref<DisplayObject> child = takeOut(checked(index));
    setRequiresRedraw();
    if (then == Then::dispose)
        child->dispose();
    return child;
}

void Container::removeChildren(int begin, int end, Then then)
{
    const int last = end < 0 ? static_cast<int>(_children.size()) - 1 : end;
    for (int left = last - begin + 1; left > 0 && begin < static_cast<int>(_children.size()); --left)
        removeChildAt(begin, then);
}

int Container::checked(int index) const
{
    if (index < 0 || index >= static_cast<int>(_children.size()))
        throw ArgumentError("There is no child ", index, " among ", _children.size(), ".");
    return index;
}

Ref<DisplayObject> Container::getChildAt(int index) const
{
    return _children[static_cast<std::size_t>(checked(index))];
}

Ref<DisplayObject> Container::getChildByName(std::string_view name) const
{
    for (const Ref<DisplayObject>& child : _children)
        if (child->name() == name)
            return child;
    return nullptr;
}

int Container::getChildIndex(const DisplayObject& child) const
{
    return ownIndexOf(child);
}

bool Container::contains(const DisplayObject& object) const
{
    for (const DisplayObject* above = &object; above; above = above->_parent)
        if (above == this)
            return true;
    return false;
}

void Container::sortChildren(const Order& order)
{
    // A merge sort of our own: the orders of the game are not always consistent, and std::stable_sort relies on that.
    std::vector<Ref<DisplayObject>> sorted = _children;
    std::vector<Ref<DisplayObject>> merged(sorted.size());
    for (std::size_t length = 1; length < sorted.size(); length *= 2) {
        for (std::size_t begin = 0; begin < sorted.size(); begin += 2 * length) {
            const std::size_t middle = std::min(begin + length, sorted.size());
            const std::size_t end = std::min(middle + length, sorted.size());
            std::size_t left = begin;
            std::size_t right = middle;
            for (std::size_t place = begin; place < end; ++place) {
                const bool takesRight = left == middle || (right < end && order(*sorted[right], *sorted[left]) < 0);
                merged[place] = std::move(sorted[takesRight ? right++ : left++]);
            }
        }
        sorted.swap(merged);
    }
    if (sorted.size() == _children.size())
        _children = std::move(sorted);
}

void Container::arrangeChildren(std::span<const int> places)
{
    std::vector<Ref<DisplayObject>> arranged;
    std::vector<bool> isPlaced(_children.size());
    arranged.reserve(_children.size());
    for (const int place : places) {
        const auto index = static_cast<std::size_t>(checked(place));
        if (isPlaced[index])
            throw ArgumentError("The child at ", place, " cannot be in two places.");
        isPlaced[index] = true;
        arranged.push_back(_children[index]);
    }
    if (arranged.size() != _children.size())
        throw ArgumentError("There are places for ", arranged.size(), " of ", _children.size(), " children.");
    _children = std::move(arranged);
}

Rectangle Container::getBounds(const Space& space) const
{
    std::optional<Rectangle> all;
    for (const Ref<DisplayObject>& child : _children)
        if (child->countsForBounds())
            all = all ? all->united(child->getBounds(space)) : child->getBounds(space);
    if (all)
        return *all;
    const Point origin = getTransformationMatrix(space).transform(Point());
    return {origin.x, origin.y, 0, 0};
}

Ref<DisplayObject> Container::hitTest(Point local)
{
    if (!takesTouchesAt(local))
        return nullptr;
    for (std::size_t i = _children.size(); i-- > 0;) {
        if (i >= _children.size())
            continue; // An overridden hit test removed children.
        const Ref<DisplayObject> child = _children[i];
        if (const auto inward = child->matrix().inverse())
            if (Ref<DisplayObject> hit = child->hitTest(inward->transform(local)))
                return hit;
    }
    return nullptr;
}

void Container::render(Painter& painter)
{
    for (std::size_t i = 0; i < _children.size(); ++i) { // Drawing may add and remove children.
        const Ref<DisplayObject> child = _children[i];
        painter.draw(*child);
    }
}

} // namespace stage
