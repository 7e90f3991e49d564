#pragma once

#include "corvex/data/StaticData.h"

#include <vector>

namespace corvex {

class AssetReference;

/// One named layout: a tree of items, each with the class, the id, the keys and the children of one display object.
///
///     "growRoomSign": {"layout": {"classType": "…ui.SpriteBase", "id": "sign", "items": [{"id": "icon", …}]}}
///
/// An item that names another layout under "layout" inherits that layout's root item: keys it lacks come from there,
/// and its "items" are matched by their ids. This is worked out at the first use of a layout and written into new
/// records; what was parsed stays as it is. Trees are never changed: make a copy instead.
///
/// The record also knows which files and other layouts must be loaded before it can be built, and holds its files while
/// anyone uses it.
class LayoutData : public StaticData {
public:
    LayoutData(std::string key, const Value& data);

    /// The layout of that name, ready to be built. Throws when there is none, or when one it inherits from is missing.
    static Ref<LayoutData> getLayoutData(std::string_view name);

    /// The root item: as parsed, or with what it inherits once getLayoutData() was asked for it.
    const Value& rawData() const { return _rawData; }
    std::string style() const;
    double x() const;
    double y() const;
    double width() const;
    double height() const;

    /// Files to load with the layout. Callers may add some.
    std::vector<std::string>& preloadAssets() { return _preloadAssets; }
    const std::vector<std::string>& getAssetPaths() const { return _preloadAssets; }
    /// Other layouts to load with it: those its items name, and all that it inherits from. Not those that these name.
    const std::vector<std::string>& getSubLayouts();
    /// This record and those of its sub-layouts: what is held together.
    std::vector<Ref<LayoutData>> withSubLayouts();

    /// A layout like this one, changed by a tree of the same form: items are matched by their ids, and one with
    /// "override": true replaces the whole item. It is not filed under its name.
    Ref<LayoutData> newLayoutWithOverride(const Value& overrideData) const;

    /// Holds the layout's files, which must be loaded. One set serves all who use the layout.
    void getAssetReferences();
    /// Gives them back, unless the layout says "keepReferences".
    void releaseAssetReferences();

private:
    void collect(const Value& items);
    void addAsset(const Value& reference);
    void addLayout(const Value& name);
    void resolve();
    Value resolveItem(const Value& item);
    std::string describeCircle(std::string LayoutData::* next) const;

    Value _rawData;
    bool _isResolved = false;
    std::string _resolvingBase; // The layout that is being looked into right now.
    std::string _listingBase;
    std::vector<std::string> _preloadAssets;
    std::vector<std::string> _preloadLayouts;
    std::vector<Ref<AssetReference>> _assetReferences;
    bool _hasAssetReferences = false;
    bool _keepReferences;
};

} // namespace corvex
