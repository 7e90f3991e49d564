#include "corvex/data/LayoutData.h"

#include "base/Convert.h"
#include "base/Error.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/assets/AssetReference.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/utils/Debugger.h"

#include <algorithm>

namespace corvex {

namespace {

/// Marks items that have all they inherit. Only on our own records, never on parsed ones.
constexpr const char* finalized = "_finalized";

struct ClearAtEnd {
    std::string& text;
    ~ClearAtEnd() { text.clear(); }
};

bool isFilledText(const Value& value)
{
    return value.isText() && !value.text().empty();
}

void addOnce(std::vector<std::string>& list, std::string_view text)
{
    if (!std::ranges::count(list, text))
        list.emplace_back(text);
}

Value shallowCopy(const Value& record)
{
    Value copy = Value::record();
    for (const auto& [key, value] : record.entries())
        copy.set(key, value);
    return copy;
}

Value toList(const std::vector<Value>& items)
{
    Value list = Value::list();
    for (const Value& item : items)
        list.push(item);
    return list;
}

auto findItem(std::vector<Value>& items, const Value& id)
{
    return std::ranges::find_if(
        items, [&](const Value& item) { return item.has("id") && looseEquals(item["id"], id); });
}

/// Another layout changes nothing that the inherited item has from its own, such as its picture.
void warnOfSecondLayout(const Value& derived, const Value& base)
{
    const Value layout = derived["layout"], inherited = base["layout"];
    if (isFilledText(layout) && isFilledText(inherited) && layout != inherited)
        Debugger::logWarning("LayoutData", "The item \"", toText(derived["id"]), "\" names the layout ", layout.text(),
            ", but has already inherited ", inherited.text(), ".");
}

Value mergeItems(const Value& derivedItems, const Value& baseItems);

/// What `derived` lacks comes from `base`, which has all that it inherits itself.
Value mergeItem(const Value& derived, const Value& base)
{
    Value merged = shallowCopy(derived);
    for (const auto& [key, value] : base.entries()) {
        if (key == finalized)
            continue;
        Value own = derived[key];
        if (own.isAbsent())
            merged.set(key, value);
        else if (key == "items" && own.isList() && own != value)
            merged.set(key, mergeItems(own, value));
    }
    return merged;
}

/// The base's items in their order, each with what the derived item of the same id changes; then the new ones.
Value mergeItems(const Value& derivedItems, const Value& baseItems)
{
    std::vector<Value> merged;
    std::vector<Value> left;
    for (const Value& item : derivedItems.items())
        left.push_back(item);
    for (const Value& base : baseItems.items()) {
        auto found = base.has("id") ? findItem(left, base["id"]) : left.end();
        if (found == left.end()) {
            merged.push_back(base);
            continue;
        }
        warnOfSecondLayout(*found, base);
        merged.push_back(truthy((*found)["remove"]) ? *found : mergeItem(*found, base));
        left.erase(found);
    }
    merged.insert(merged.end(), left.begin(), left.end());
    return toList(merged);
}

// The override at run time follows rules of its own.

const char* overrideKind(const Value& value)
{
    switch (value.kind()) {
    case Value::Kind::text: return "string";
    case Value::Kind::number: return "number";
    case Value::Kind::flag: return "boolean";
    default: return "object";
    }
}

Value addItemArraysTogether(const Value& baseItems, const Value& overrideItems);

Value addObjectsTogether(const Value& base, const Value& overriding)
{
    Value sum = Value::record();
    for (const auto& [key, value] : base.entries()) {
        Value other = overriding[key];
        if (!value.isList() && !value.isRecord()) {
            sum.set(key, other.isAbsent() || key == "layout" ? value : other.copy());
        } else if (other.kind() == value.kind()) {
            sum.set(key,
                value.isRecord()     ? addObjectsTogether(value, other)
                    : key == "items" ? addItemArraysTogether(value, other)
                                     : other.copy());
        } else {
            sum.set(key, value.copy());
            if (!other.isAbsent())
                Debugger::log("LayoutData",
                    "Trying to merge object with differnt type! Base type: ", overrideKind(value),
                    " OverrideType: ", overrideKind(other));
        }
    }
    for (const auto& [key, value] : overriding.entries())
        if (!base.has(key) && (key != "layout" || value.isList() || value.isRecord()))
            sum.set(key, value.copy());
    return sum;
}

Value addItemArraysTogether(const Value& baseItems, const Value& overrideItems)
{
    std::vector<Value> overriding;
    for (const Value& item : overrideItems.items())
        overriding.push_back(item);

    Value sum = Value::list();
    std::vector<Value> matchedIds;
    for (const Value& base : baseItems.items()) {
        auto found = base.has("id") ? findItem(overriding, base["id"]) : overriding.end();
        if (found == overriding.end()) {
            sum.push(base.copy());
        } else if ((*found)["override"] != Value(true)) {
            sum.push(addObjectsTogether(base, *found));
            matchedIds.push_back(base["id"]);
        }
    }
    for (const Value& item : overriding)
        if (!item.has("id") || std::ranges::none_of(matchedIds, [&](auto& id) { return looseEquals(id, item["id"]); }))
            sum.push(item.copy());
    return sum;
}

} // namespace

LayoutData::LayoutData(std::string key, const Value& data)
    : StaticData(std::move(key), data), _rawData(data["layout"]), _keepReferences(data["keepReferences"] == Value(true))
{
    if (!_rawData.isRecord())
        throw Error("The layout \"", this->key(), "\" has no \"layout\".");
    collect(_rawData["items"]);
    addAsset(_rawData["asset"]);
    for (const Value& asset : data["assetArray"].items())
        addAsset(asset);
    for (const Value& atlas : data["atlases"].items())
        for (const char* extension : {".xml", ".png"})
            addOnce(_preloadAssets, concat({"assets/textures/<platform>/", toText(atlas), extension}));
    addLayout(_rawData["layout"]);
}

void LayoutData::collect(const Value& items)
{
    for (const Value& item : items.items()) {
        if (Value asset = item["asset"]; isFilledText(asset))
            addAsset(asset);
        else
            for (const Value& one : item["assetArray"].items())
                addAsset(one);
        if (Value layout = item["layout"]; isFilledText(layout))
            addLayout(layout);
        else
            for (const Value& one : item["layoutArray"].items())
                addLayout(one);
        collect(item["items"]);
    }
}

void LayoutData::addAsset(const Value& reference)
{
    if (!reference.isText())
        return;
    // "ui/icons.png:coin" is a sprite in a file; "coin" alone is one of any atlas, which some other layout loads.
    std::string_view text = reference.text();
    std::string_view path = text.substr(0, text.find(':'));
    if (path.find('.') != path.npos)
        addOnce(_preloadAssets, path);
}

void LayoutData::addLayout(const Value& name)
{
    if (isFilledText(name))
        addOnce(_preloadLayouts, name.text());
}

Ref<LayoutData> LayoutData::getLayoutData(std::string_view name)
{
    auto layout = StaticDataManager::instance()->getStaticData<LayoutData>(name);
    layout->resolve();
    return layout;
}

void LayoutData::resolve()
{
    if (_isResolved)
        return;
    if (!_resolvingBase.empty())
        throw Error("The layout \"", key(), "\" inherits from itself: ", describeCircle(&LayoutData::_resolvingBase));
    ClearAtEnd clear{_resolvingBase};
    _rawData = resolveItem(_rawData);
    _isResolved = true;
}

Value LayoutData::resolveItem(const Value& item)
{
    Value resolved = shallowCopy(item);
    if (Value name = item["layout"]; isFilledText(name)) {
        _resolvingBase = name.text();
        resolved = mergeItem(item, getLayoutData(name.text())->rawData());
    }
    if (Value items = resolved["items"]; items.isList()) {
        Value resolvedItems = Value::list();
        for (const Value& child : items.items())
            resolvedItems.push(truthy(child[finalized]) ? child : resolveItem(child));
        resolved.set("items", resolvedItems);
    }
    resolved.set(finalized, true);
    return resolved;
}

std::string LayoutData::describeCircle(std::string LayoutData::* next) const
{
    std::string circle = key();
    const LayoutData* layout = this;
    do {
        circle += " > " + layout->*next;
        layout = StaticDataManager::instance()->getStaticData<LayoutData>(layout->*next).get();
    } while (layout != this);
    return circle;
}

const std::vector<std::string>& LayoutData::getSubLayouts()
{
    if (Value name = _rawData["layout"]; isFilledText(name)) {
        if (!_listingBase.empty())
            throw Error("The layout \"", key(), "\" inherits from itself: ", describeCircle(&LayoutData::_listingBase));
        ClearAtEnd clear{_listingBase};
        _listingBase = name.text();
        auto base = StaticDataManager::instance()->getStaticData<LayoutData>(name.text());
        for (const std::string& layout : base->getSubLayouts())
            addOnce(_preloadLayouts, layout);
    }
    for (const Value& name : data()["layoutArray"].items())
        addLayout(name);
    return _preloadLayouts;
}

std::vector<Ref<LayoutData>> LayoutData::withSubLayouts()
{
    std::vector<Ref<LayoutData>> all{this};
    for (const std::string& name : getSubLayouts())
        all.push_back(StaticDataManager::instance()->getStaticData<LayoutData>(name));
    return all;
}

std::string LayoutData::style() const
{
    return textOr(_rawData, "style", "");
}

double LayoutData::x() const
{
    return numberOr(_rawData, "x", 0);
}

double LayoutData::y() const
{
    return numberOr(_rawData, "y", 0);
}

double LayoutData::width() const
{
    return numberOr(_rawData, "width", 0);
}

double LayoutData::height() const
{
    return numberOr(_rawData, "height", 0);
}

Ref<LayoutData> LayoutData::newLayoutWithOverride(const Value& overrideData) const
{
    return make<LayoutData>(key(),
        Value::record({{"layout", addObjectsTogether(_rawData, overrideData)}, {"assetArray", data()["assetArray"]},
            {"atlases", data()["atlases"]}}));
}

void LayoutData::getAssetReferences()
{
    if (_hasAssetReferences)
        return;
    std::vector<Ref<AssetReference>> references;
    try {
        for (const std::string& path : _preloadAssets)
            references.push_back(AssetManager::instance()->getAssetReference(path));
    } catch (...) {
        for (const Ref<AssetReference>& reference : references)
            reference->decrementReference(AssetReference::Unused::keep);
        throw;
    }
    _assetReferences = std::move(references);
    _hasAssetReferences = true;
}

void LayoutData::releaseAssetReferences()
{
    if (_keepReferences)
        return;
    _hasAssetReferences = false;
    for (const Ref<AssetReference>& reference : std::exchange(_assetReferences, {}))
        reference->decrementReference();
}

} // namespace corvex
