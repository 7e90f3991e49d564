#include "corvex/ui/layout/Layout.h"

#include "base/Error.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/Corvex.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/SpriteBase.h"
#include "corvex/utils/Debugger.h"

#include <algorithm>
#include <limits>
#include <unordered_set>

namespace corvex {

namespace {

constexpr std::string_view placePrefix = "Layout \"";

/// Keys of an item that its object does not read.
constexpr std::string_view keysOfTheBuilder[] = {"classType", "id", "items", "style", "layout", "layoutArray",
    "assetArray", "remove", "language", "args", "properties", "override", "_finalized"};

std::string_view idOf(const DisplayObject& object)
{
    std::string_view name = object.name();
    return name.starts_with(Layout::namePrefix) ? name.substr(Layout::namePrefix.size()) : name;
}

} // namespace

/// The names under one parent while its children are built: looking through all siblings for each new one would make
/// long lists slow.
class Layout::SiblingNames {
public:
    SiblingNames(Layout& layout, const Container& parent)
        : _layout(layout), _parent(parent), _outer(std::exchange(layout._siblingNames, this))
    {
    }
    ~SiblingNames() { _layout._siblingNames = _outer; }
    SiblingNames(const SiblingNames&) = delete;

    bool isOf(const Container& parent) const { return &_parent == &parent; }
    bool has(const std::string& name)
    {
        // Others may have added or removed some meanwhile.
        if (static_cast<int>(_names.size()) != _parent.numChildren()) {
            _names.clear();
            for (int i = 0; i < _parent.numChildren(); ++i)
                _names.insert(_parent.getChildAt(i)->name());
        }
        return _names.contains(name);
    }
    void add(const std::string& name) { _names.insert(name); }

private:
    Layout& _layout;
    const Container& _parent;
    SiblingNames* _outer;
    std::unordered_multiset<std::string> _names;
};

Layout::Layout(const Ref<LayoutData>& data) : _data(data), _maxSize(std::numeric_limits<double>::quiet_NaN())
{
    try {
        for (const Ref<LayoutData>& layout : _data->withSubLayouts()) {
            layout->incrementReference();
            _held.push_back(layout);
        }
        _data->getAssetReferences();
        // Else the files of a sub-layout go with the last sprite that shows them, though it still counts as loaded.
        for (const Ref<LayoutData>& layout : _held)
            if (LayoutManager::instance()->isLayoutPreloaded(layout->key()))
                layout->getAssetReferences();
    } catch (Error& error) {
        error.prepend(placeOf(nullptr, ""));
        letGoOfAll();
        throw;
    }
}

void Layout::onDispose()
{
    letGoOfAll();
    Object::onDispose();
}

void Layout::letGoOfAll()
{
    // After the last one the layout's files have no holder; LayoutManager loads them again for the next who opens it.
    auto letGo = [](const Ref<LayoutData>& data) {
        data->decrementReference();
        if (data->referenceCount() > 0)
            return;
        data->releaseAssetReferences();
        if (auto manager = Runtime::current().serviceIfMade<LayoutManager>())
            manager->forgetLayout(data->key());
    };
    for (const Ref<LayoutData>& layout : std::exchange(_held, {}))
        letGo(layout);
    _data = nullptr;
}

Ref<DisplayObject> Layout::findBelow(const Container& parent, std::string_view id)
{
    for (int i = 0; i < parent.numChildren(); ++i) {
        const Ref<DisplayObject> child = parent.getChildAt(i);
        if (child->name() == concat({namePrefix, id}))
            return child;
        if (const Ref<Container> container = as<Container>(child))
            if (Ref<DisplayObject> found = findBelow(*container, id))
                return found;
    }
    return nullptr;
}

Ref<DisplayObject> Layout::create()
{
    Debugger::log(this, "Creating layout [", _data->key(), "]...");
    _caret = {};
    Ref<DisplayObject> root;
    try {
        root = createObjectFromItem(_data->rawData(), nullptr);
    } catch (...) {
        dispose();
        throw;
    }
    if (!root) {
        Debugger::logError(this, "Unable to create root node for layout: ", _data->key());
        dispose();
        return nullptr;
    }
    if (Ref<SpriteBase> sprite = as<SpriteBase>(root))
        sprite->setLayout(this);
    Debugger::log(this, "...done.");
    return root;
}

void Layout::addItems(const Ref<Container>& parent, const Value& items, std::string_view style)
{
    SiblingNames names(*this, *parent);
    Point outerCaret = std::exchange(_caret, {});
    for (const Value& item : items.items())
        if (Ref<DisplayObject> object = createObjectFromItem(item, parent))
            moveCaretToNextPosition(*object, style);
    _caret = outerCaret;
}

Ref<DisplayObject> Layout::createObjectFromItem(const Value& item, const Ref<Container>& parent)
{
    if (truthy(item["remove"]))
        return nullptr;
    if (Value language = item["language"];
        !language.isAbsent() && toText(language) != Corvex::platformProperties().locale)
        return nullptr;
    Ref<DisplayObject> object = construct(item, parent);
    if (!object)
        return nullptr;
    try {
        setUp(object, item, parent);
    } catch (Error& error) {
        if (!error.message().starts_with(placePrefix)) // Else it names its place already.
            error.prepend(placeOf(parent, toText(item["id"])));
        object->removeFromParent();
        object->dispose();
        throw;
    }
    return object;
}

Ref<DisplayObject> Layout::construct(const Value& item, const Ref<Container>& parent)
{
    const std::string id = toText(item["id"]);
    if (!item.has("classType")) {
        Debugger::logWarning(this, placeOf(parent, id), ": Missing layout or classType on item: ", id);
        return nullptr;
    }
    try {
        return ObjectConstructor::instance()->create<DisplayObject>(item);
    } catch (const Error& error) {
        Debugger::logError(this, placeOf(parent, id), ": ", error.message());
        return nullptr;
    }
}

void Layout::setUp(const Ref<DisplayObject>& object, const Value& item, const Ref<Container>& parent)
{
    const Value classType = item["classType"];
    if (!item.has("id"))
        throw Error("Missing \"id\" attribute on ", toText(classType), " found in layout: ", _data->key());
    const std::string id = toText(item["id"]);
    const std::string name = concat({namePrefix, id});
    object->setName(name);
    if (parent) {
        SiblingNames* siblings = _siblingNames && _siblingNames->isOf(*parent) ? _siblingNames : nullptr;
        if (siblings ? siblings->has(name) : static_cast<bool>(parent->getChildByName(name)))
            throw Error("Duplicate item name [", id, "] found in layout: ", _data->key());
        Debugger::log(this, "Adding \"", id, "\" [", toText(classType), "] to \"", idOf(*parent), "\"");
        parent->addChild(object);
        if (siblings)
            siblings->add(name);
    }
    if (object->x() == 0)
        object->setX(_caret.x);
    if (object->y() == 0)
        object->setY(_caret.y);

    Ref<SpriteBase> sprite = as<SpriteBase>(object);
    if (Value items = item["items"]; !items.isNothing()) {
        Ref<Container> container = as<Container>(object);
        if (!container || (sprite && !sprite->allowChildren()))
            throw Error("Item: ", id, " does not allow child (items).");
        addItems(container, items, LayoutUtil::getStringValue(item, "style"));
    }
    if (sprite) {
        sprite->setTopLayout(this);
        sprite->setLayout(nullptr);
    }
    if (!Corvex::properties().debugMode) {
        if (sprite)
            sprite->setupFromLayout(item);
        return;
    }
    LayoutKeyWatch watch(item);
    if (sprite)
        sprite->setupFromLayout(item);
    for (const std::string& key : watch.unreadKeys())
        if (!std::ranges::count(keysOfTheBuilder, key))
            Debugger::logWarning(
                this, placeOf(parent, id), ": The key \"", key, "\" has no effect on a ", toText(classType), ".");
}

std::string Layout::placeOf(const Ref<Container>& parent, std::string_view id) const
{
    std::string path(id);
    for (Ref<Container> around = parent; around; around = around->parent())
        path = concat({idOf(*around), ".", path});
    return concat({placePrefix, _data->key(), path.empty() ? "\"" : "\", item \"", path, path.empty() ? "" : "\""});
}

void Layout::moveCaretToNextPosition(DisplayObject& placed, std::string_view style)
{
    // Rows go on to the right, columns down. Past the root's size the next one starts beside them, but not back at 0.
    auto move = [this](double& along, double& across, double placeAlong, double placeAcross, double lengthAlong,
                    double lengthAcross, double limit) {
        if (!(lengthAcross <= _maxSize))
            _maxSize = lengthAcross;
        across = placeAcross;
        along = placeAlong + lengthAlong;
        if (limit > 0 && along > limit) {
            across += _maxSize;
            _maxSize = lengthAcross;
        }
        along = std::floor(along);
        across = std::floor(across);
    };
    if (style == LayoutUtil::STYLE_LINEAR_HORIZONTAL)
        move(_caret.x, _caret.y, placed.x(), placed.y(), placed.width(), placed.height(), _data->width());
    else if (style == LayoutUtil::STYLE_LINEAR_VERTICAL)
        move(_caret.y, _caret.x, placed.y(), placed.x(), placed.height(), placed.width(), _data->height());
}

} // namespace corvex
