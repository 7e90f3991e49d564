#include "corvex/core/assets/AssetStore.h"

#include "corvex/core/AutoErrorHandler.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"
#include "stage/TextureAtlas.h"

#include <algorithm>

namespace corvex {

using stage::Texture;
using stage::TextureAtlas;

namespace {

bool replaceFirst(std::string& text, std::string_view part, std::string_view replacement)
{
    const std::size_t at = text.find(part);
    if (at == text.npos)
        return false;
    text.replace(at, part.size(), replacement);
    return true;
}

std::string resolvePlatform(std::string_view path)
{
    std::string resolved(path);
    replaceFirst(resolved, "<platform>", Corvex::properties().assetPlatformPath());
    return resolved;
}

bool isAtfDisabledFor(const std::string& path)
{
    const CorvexProperties& properties = Corvex::properties();
    return properties.disableATFTextures
        || std::ranges::any_of(properties.disableATFTexturesForPaths,
            [&](const std::string& exception) { return resolvePlatform(exception) == path; });
}

/// "assets/ui.png:coin" names the sprite "coin" of an atlas. The colons in "http://host:8080/" are no separators.
struct SpritePath {
    std::string_view atlas;
    std::string_view sprite; // Empty when the name is that of a texture.

    explicit SpritePath(std::string_view name)
    {
        const std::size_t colon = name.rfind(':');
        const std::size_t scheme = name.find("://");
        const std::size_t pathStart = scheme == name.npos ? 0 : name.find('/', scheme + 3);
        if (colon == name.npos || colon + 1 == name.size() || colon < pathStart)
            return;
        atlas = name.substr(0, colon);
        sprite = name.substr(colon + 1);
    }
};

/// For the log.
std::string_view kindOf(const Ref<Object>& asset)
{
    if (as<Texture>(asset))
        return "texture";
    if (as<TextureAtlas>(asset))
        return "texture atlas";
    return as<device::Sound>(asset) ? "sound" : "asset";
}

void sortIgnoringCase(std::vector<std::string>& names)
{
    auto lower = [](char letter) { return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter; };
    std::ranges::sort(names); // Equal but for their case: always in the same order.
    std::ranges::stable_sort(names, [lower](const std::string& a, const std::string& b) {
        return std::ranges::lexicographical_compare(a, b, {}, lower, lower);
    });
}

} // namespace

std::string AssetStore::getCleanedAssetPath(std::string_view path) const
{
    if (path.find(".atf") == path.npos && path.find("<platform>") == path.npos)
        return std::string(path);
    if (auto known = _cleanedPaths.find(path); known != _cleanedPaths.end())
        return known->second;
    std::string cleaned = resolvePlatform(path);
    if (isAtfDisabledFor(cleaned))
        replaceFirst(cleaned, ".atf", ".png");
    return _cleanedPaths.emplace(path, cleaned).first->second;
}

Ref<AssetReference> AssetStore::find(std::string_view name) const
{
    auto found = _references.find(name);
    return found == _references.end() ? nullptr : found->second;
}

Ref<AssetReference> AssetStore::getAssetReference(std::string_view path)
{
    const std::string name = getCleanedAssetPath(path);
    Ref<AssetReference> reference = find(name);
    if (const SpritePath parts(name); !parts.sprite.empty())
        if (const Ref<TextureAtlas> atlas = getAtlas(parts.atlas); atlas && atlas->getTexture(parts.sprite))
            reference = find(parts.atlas);
    for (std::size_t i = 0; !reference && i < _atlases.size(); ++i)
        if (_atlases[i].atlas->getTexture(name))
            reference = _atlases[i].reference;
    if (!reference)
        throwMissing(name);
    reference->incrementReference();
    return reference;
}

void AssetStore::throwMissing(const std::string& name) const
{
    if (AutoErrorHandler::isValidAssetManagerError(name))
        AutoErrorHandler::instance()->recordError();
    constexpr double megabyte = 1048576;
    const device::System::Memory memory = Runtime::current().device().system->memory();
    throw Error("AssetManager :: Asset reference for  [ ", name, " ] is null! [", memory.usedBytes / megabyte,
        "MB total memory used / ", memory.freeBytes / megabyte, "MB free memory]")
        .numbered(ASSET_MANAGER_NULL_REFERENCE);
}

std::vector<Ref<AssetReference>> AssetStore::getAssetReferences(std::string_view prefix)
{
    std::vector<Ref<AssetReference>> references;
    for (const std::string& name : getTextureNames(prefix))
        references.push_back(getAssetReference(name));
    return references;
}

Ref<Texture> AssetStore::findTexture(std::string_view path) const
{
    const std::string name = getCleanedAssetPath(path);
    if (const SpritePath parts(name); !parts.sprite.empty()) {
        const Ref<TextureAtlas> atlas = getAtlas(parts.atlas);
        return atlas ? atlas->getTexture(parts.sprite) : nullptr;
    }
    if (const Ref<AssetReference> reference = find(name)) {
        if (Ref<Texture> texture = as<Texture>(reference->asset()))
            return texture;
        if (Ref<TextureAtlas> atlas = as<TextureAtlas>(reference->asset()))
            return atlas->texture();
    }
    return getTextureFromUnknownAtlas(path);
}

bool AssetStore::hasTexture(std::string_view path) const
{
    return !path.empty() && findTexture(path) != nullptr;
}

Ref<Texture> AssetStore::getTexture(std::string_view path) const
{
    Ref<Texture> texture = findTexture(path);
    if (!texture)
        Debugger::logError(this, "Error: Failed getting texture: ", getCleanedAssetPath(path));
    return texture;
}

Ref<Texture> AssetStore::getTextureFromUnknownAtlas(std::string_view path) const
{
    auto sprite = _sprites.find(path);
    if (sprite == _sprites.end())
        sprite = _sprites.find(getCleanedAssetPath(path));
    return sprite == _sprites.end() ? nullptr : sprite->second.texture;
}

std::vector<std::string> AssetStore::getTextureNames(std::string_view prefix) const
{
    std::vector<std::string> names;
    if (const std::size_t colon = prefix.find(':'); colon != prefix.npos) {
        const std::string atlasName = getCleanedAssetPath(prefix.substr(0, colon));
        const bool isEveryAtlas = !hasAtlas(atlasName);
        for (const Atlas& atlas : _atlases)
            if (isEveryAtlas || atlas.reference->name() == atlasName)
                for (const std::string& sprite : atlas.atlas->getNames(prefix.substr(colon + 1)))
                    names.push_back(concat({atlas.reference->name(), ":", sprite}));
    } else {
        const std::string cleaned = getCleanedAssetPath(prefix);
        for (const auto& [name, reference] : _references)
            if (name.starts_with(cleaned) && as<Texture>(reference->asset()))
                names.push_back(name);
    }
    sortIgnoringCase(names);
    return names;
}

std::vector<Ref<Texture>> AssetStore::getTextures(std::string_view prefix) const
{
    std::vector<Ref<Texture>> textures;
    for (const std::string& name : getTextureNames(prefix))
        textures.push_back(getTexture(name));
    return textures;
}

Ref<TextureAtlas> AssetStore::getAtlas(std::string_view name) const
{
    const Ref<AssetReference> reference = find(name);
    return reference ? as<TextureAtlas>(reference->asset()) : nullptr;
}

int AssetStore::puppetCount() const
{
    return static_cast<int>(
        std::ranges::count_if(_references, [](const auto& entry) { return entry.first.ends_with(".pup"); }));
}

void AssetStore::addAsset(const std::string& name, const Ref<Object>& asset)
{
    const std::string_view kind = kindOf(asset);
    if (find(name)) {
        Debugger::logWarning(
            this, "Duplicate ", kind, ": ", name, ". You probably queued (and loaded) the same ", kind, " twice.");
        return;
    }
    Debugger::log(this, "Adding ", kind, " \"", name, "\"");
    _references.emplace(name, make<AssetReference>(name, asset, this));
}

void AssetStore::addTextureAtlas(const std::string& name, const Ref<TextureAtlas>& atlas, std::string description)
{
    if (hasAtlas(name)) {
        Debugger::logWarning(
            this, "Duplicate texture atlas name: ", name, ". You probably queued (and loaded) the same atlas twice.");
        return;
    }
    Debugger::log(this, "Adding texture atlas \"", name, "\"");
    Ref<AssetReference>& reference = _references[name];
    if (!reference)
        reference = make<AssetReference>(name, atlas, this);
    reference->_asset = atlas; // Holders of the source picture hold the atlas now.
    _atlases.push_back({reference, atlas, std::move(description)});
    for (const std::string& sprite : atlas->getNames())
        _sprites[sprite] = {atlas->getTexture(sprite), atlas};
}

void AssetStore::unloadAssets(const std::vector<std::string>& paths)
{
    for (const std::string& path : paths)
        if (Ref<AssetReference> reference = find(getCleanedAssetPath(path)))
            unload(reference);
}

void AssetStore::unload(const Ref<AssetReference>& reference)
{
    Debugger::log(this, "Removing ", kindOf(reference->asset()), ": ", reference->name());
    _references.erase(reference->name());
    auto atlas = std::ranges::find(_atlases, reference, &Atlas::reference);
    std::string description;
    if (atlas != _atlases.end()) {
        std::erase_if(_sprites, [&](const auto& sprite) { return sprite.second.atlas == atlas->atlas; });
        description = atlas->description;
        _atlases.erase(atlas);
    }
    onUnloaded(*reference);
    reference->_asset = nullptr;
    if (Ref<AssetReference> described = find(description)) // Else it would count as loaded and never come again.
        unload(described);
}

void AssetStore::onDispose()
{
    for (const auto& [name, reference] : std::exchange(_references, {}))
        reference->_asset = nullptr;
    _atlases.clear();
    _sprites.clear();
    Object::onDispose();
}

} // namespace corvex
