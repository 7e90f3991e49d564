#pragma once

#include "base/OrderedMap.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/data/puppet/ComponentData.h"
#include "corvex/data/StaticData.h"

namespace corvex {

class ByteReader;

/// What a puppet is made of: the component for each key, and the files with their pictures. Keys are the names of the
/// animations' tracks. Several may have the same definition, and each gets a component of its own.
///
/// All puppets of a record share its map.
class AnimationComponentMap : public StaticData {
public:
    static constexpr std::string_view BINARY_COMPONENT_MAP_FORMAT_V1 = "crvCompsV1";

    /// Nothing where a key was bound to a component that does not exist.
    using Components = OrderedMap<Ref<const ComponentData>>;

    AnimationComponentMap() : StaticData("", Value()) {}
    /// A file of its own.
    AnimationComponentMap(std::string_view bytes, const std::string& fileName);
    /// A part of a puppet's file.
    explicit AnimationComponentMap(ByteReader& file) : AnimationComponentMap(read(file)) {}

    /// The same components under no key, to be changed without changing this one.
    Ref<AnimationComponentMap> copy() const;
    /// Takes over components of another map with their files: for each key, the one of that name. Without a table, all
    /// that the other map binds.
    void merge(const AnimationComponentMap& overlay, OrderedMap<std::string> switchingComponents = {});

    const Components& componentList() const { return _content.componentList; }
    Ref<const ComponentData> getComponentForKey(std::string_view key) const;
    void setComponentForKey(const Ref<const ComponentData>& component, std::string_view key);
    void removeComponentForKey(std::string_view key) { _content.componentList.remove(key); }
    /// By its own name; none when there is no such component.
    Ref<const ComponentData> getComponentByName(std::string_view name) const;
    const Components& components() const { return _content.definitions; }

    /// If there are any, the next puppet builds only these. It builds others when an animation needs them.
    const Components& optimizedComponentList() const { return _optimizedComponentList; }
    /// Does nothing for a key that is not in the map.
    void copyComponentToOptimizedComponentList(std::string_view key);
    void clearOptimizedComponentList() { _optimizedComponentList = {}; }

    /// Atlases with their descriptions. A picture is taken from the first one that has it.
    const std::vector<std::string>& requiredFiles() const { return _content.requiredFiles; }
    /// Each caller has a load of its own, and cancels it by disposing it.
    Ref<AssetLoader> loadRequiredFiles(const Ref<Object>& caller, LoadCallbacks callbacks) const;

private:
    struct Content {
        std::string key;
        std::vector<std::string> requiredFiles;
        Components definitions;
        Components componentList;
    };
    static Content read(ByteReader& file);
    explicit AnimationComponentMap(Content content);

    Content _content;
    Components _optimizedComponentList;
};

} // namespace corvex
