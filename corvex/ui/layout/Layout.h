#pragma once

#include "base/Value.h"
#include "stage/Container.h"

namespace corvex {

using namespace base;
using namespace stage;

class LayoutData;

/// Builds one tree of display objects from a layout, and holds what the tree needs until its root is disposed.
///
/// An item is constructed, named "widget_" and its id, and added to its parent; then its children are built, and last
/// it reads its own keys. LayoutManager::createLayout() is the usual way in.
class Layout : public Object {
public:
    /// Throws when a file or another layout that it needs is not loaded.
    explicit Layout(const Ref<LayoutData>& data);

    /// An item's name begins with it, and goes on with its id.
    static constexpr std::string_view namePrefix = "widget_";
    /// The first item with this id below `parent`, however deep: in the order of the children, each before its own.
    static Ref<DisplayObject> findBelow(const Container& parent, std::string_view id);

    const Ref<LayoutData>& data() const { return _data; }

    /// None when the root item could not be made. A fault in an item throws an error that says where it stands; nothing
    /// is left behind then.
    Ref<DisplayObject> create();
    /// Builds items as children of `parent`. The style "linearHorizontal" or "linearVertical" lines up those without a
    /// place of their own.
    virtual void addItems(const Ref<Container>& parent, const Value& items, std::string_view style);
    /// Nothing for an item that is left out, or whose class is unknown: that is logged.
    virtual Ref<DisplayObject> createObjectFromItem(const Value& item, const Ref<Container>& parent);

protected:
    void onDispose() override;
    /// Where the next child without a place of its own goes.
    virtual void moveCaretToNextPosition(DisplayObject& placed, std::string_view style);

private:
    class SiblingNames;

    void letGoOfAll();
    Ref<DisplayObject> construct(const Value& item, const Ref<Container>& parent);
    void setUp(const Ref<DisplayObject>& object, const Value& item, const Ref<Container>& parent);
    /// For messages to the layout's author: Layout "shop", item "shop.panel.icon"
    std::string placeOf(const Ref<Container>& parent, std::string_view id) const;

    Ref<LayoutData> _data;
    std::vector<Ref<LayoutData>> _held; // The record and those of its sub-layouts.
    Point _caret;
    double _maxSize; // Of the row or column that is being filled; one for the whole tree.
    SiblingNames* _siblingNames = nullptr;
};

} // namespace corvex
