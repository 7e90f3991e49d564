#pragma once

#include "stage/DisplayObject.h"

#include <functional>
#include <span>
#include <vector>

namespace stage {

/// A display object that holds others. The first child is drawn first, the last one lies on top and is touched first.
///
/// Subclasses may send their children elsewhere: every addition passes addChildAt(), every removal removeChildAt().
/// Calls with the class before them, Container::addChildAt(…), always mean the own children.
class Container : public DisplayObject {
public:
    ~Container() override;

    /// Takes the child out of the parent that it may have; both give back the child.
    virtual Ref<DisplayObject> addChild(const Ref<DisplayObject>& child);
    virtual Ref<DisplayObject> addChildAt(const Ref<DisplayObject>& child, int index);

    /// Returns the child, or an empty Ref if it is not a child of this object.
    virtual Ref<DisplayObject> removeChild(DisplayObject& child, Then then = Then::keep);
    virtual Ref<DisplayObject> removeChildAt(int index, Then then = Then::keep);
    /// From `begin` to `end`, both included; -1 means the last one.
    virtual void removeChildren(int begin = 0, int end = -1, Then then = Then::keep);

    virtual int numChildren() const { return static_cast<int>(_children.size()); }
    virtual Ref<DisplayObject> getChildAt(int index) const;
    /// The first child with exactly this name, or none.
    virtual Ref<DisplayObject> getChildByName(std::string_view name) const;
    /// -1 if it is not a child of this object.
    virtual int getChildIndex(const DisplayObject& child) const;
    /// Whether the object is this one or anywhere in it.
    bool contains(const DisplayObject& object) const;

    /// Below 0 when `a` belongs under `b`, 0 to keep their order.
    using Order = std::function<double(DisplayObject& a, DisplayObject& b)>;
    virtual void sortChildren(const Order& order);

    Rectangle getBounds(const Space& space) const override;
    Ref<DisplayObject> hitTest(Point local) override;
    void render(Painter& painter) override;

protected:
    /// Reorders the own children. `places` has, from the bottom up, each child's present place.
    void arrangeChildren(std::span<const int> places);
    void onDispose() override;

private:
    friend class DisplayObject;

    int ownIndexOf(const DisplayObject& child) const;
    int checked(int index) const;
    Ref<DisplayObject> takeOut(int index);
    void announceArrival(DisplayObject& child);

    std::vector<Ref<DisplayObject>> _children;
};

} // namespace stage
