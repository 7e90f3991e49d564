#include "corvex/data/puppet/AnimationComponentMap.h"

#include "corvex/core/assets/AssetLoader.h"
#include "corvex/data/puppet/ByteReader.h"

#include <algorithm>

namespace corvex {

namespace {

Ref<const ComponentData> componentIn(const AnimationComponentMap::Components& components, std::string_view key)
{
    const Ref<const ComponentData>* found = components.find(key);
    return found ? *found : nullptr;
}

Ref<const ComponentData> readComponent(ByteReader& file)
{
    auto component = make<ComponentData>();
    component->name = file.readText();
    const int kind = file.readByte();
    switch (kind) {
    case ComponentData::sprite:
        component->textureName = file.readText();
        component->offset.x = file.readFloat();
        component->offset.y = file.readFloat();
        break;
    case ComponentData::slavePuppet: component->puppetFileKey = file.readText(); break;
    case ComponentData::pixel: {
        const std::uint32_t redToAlpha = file.readColor();
        component->color = redToAlpha << 24 | redToAlpha >> 8;
        component->scale = file.readFloat();
        break;
    }
    case ComponentData::screenTint:
    case ComponentData::container: break;
    default: throw Error("Unknown component type: ", kind);
    }
    component->kind = static_cast<ComponentData::Kind>(kind);
    return component;
}

} // namespace

AnimationComponentMap::AnimationComponentMap(std::string_view bytes, const std::string& fileName)
    : AnimationComponentMap(inside(fileName, [&] {
        ByteReader file(bytes);
        return read(file);
    }))
{
}

AnimationComponentMap::AnimationComponentMap(Content content)
    : StaticData(content.key, Value()), _content(std::move(content))
{
}

AnimationComponentMap::Content AnimationComponentMap::read(ByteReader& file)
{
    file.readByte();
    const std::string tag = file.readText();
    Content content{.key = file.readText(), .requiredFiles = {}, .definitions = {}, .componentList = {}};
    inside(concat({"components \"", content.key, "\""}), [&] {
        if (tag != BINARY_COMPONENT_MAP_FORMAT_V1)
            throw Error("\"", tag, "\" are no components.");
        for (int left = file.readByte(); left > 0; --left)
            content.requiredFiles.push_back(file.readText());
        for (int left = file.readShort(); left > 0; --left) {
            const Ref<const ComponentData> component = readComponent(file);
            content.definitions.set(component->name, component);
        }
        for (int left = file.readShort(); left > 0; --left) {
            const std::string key = file.readText();
            content.componentList.set(key, componentIn(content.definitions, file.readText()));
        }
    });
    return content;
}

Ref<AnimationComponentMap> AnimationComponentMap::copy() const
{
    auto copied = make<AnimationComponentMap>();
    copied->_content = _content;
    copied->_content.key.clear();
    return copied;
}

void AnimationComponentMap::merge(const AnimationComponentMap& overlay, OrderedMap<std::string> switchingComponents)
{
    if (switchingComponents.isEmpty())
        for (const auto& bound : overlay._content.componentList.entries())
            for (const auto& definition : overlay._content.definitions.entries())
                if (bound.value && bound.value == definition.value)
                    switchingComponents.set(bound.key, std::string(definition.key));

    for (const auto& [key, name] : switchingComponents.entries())
        if (const Ref<const ComponentData> component = overlay.getComponentByName(name)) {
            _content.definitions.set(name, component);
            _content.componentList.set(key, component);
        }
    for (const std::string& file : overlay._content.requiredFiles)
        if (!std::ranges::count(_content.requiredFiles, file))
            _content.requiredFiles.push_back(file);
}

Ref<const ComponentData> AnimationComponentMap::getComponentForKey(std::string_view key) const
{
    return componentIn(_content.componentList, key);
}

void AnimationComponentMap::setComponentForKey(const Ref<const ComponentData>& component, std::string_view key)
{
    _content.componentList.set(key, component);
}

Ref<const ComponentData> AnimationComponentMap::getComponentByName(std::string_view name) const
{
    return componentIn(_content.definitions, name);
}

void AnimationComponentMap::copyComponentToOptimizedComponentList(std::string_view key)
{
    if (const Ref<const ComponentData>* component = _content.componentList.find(key))
        _optimizedComponentList.set(key, *component);
}

Ref<AssetLoader> AnimationComponentMap::loadRequiredFiles(const Ref<Object>& caller, LoadCallbacks callbacks) const
{
    return AssetManager::instance()->load(
        caller, {_content.requiredFiles.begin(), _content.requiredFiles.end()}, std::move(callbacks));
}

} // namespace corvex
