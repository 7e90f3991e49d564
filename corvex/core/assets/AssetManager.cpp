#include "corvex/core/assets/AssetManager.h"

#include "corvex/core/assets/AssetKinds.h"
#include "corvex/core/assets/AssetLoader.h"
#include "corvex/core/assets/TextureReloader.h"
#include "corvex/Corvex.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/events/Events.h"
#include "corvex/ui/FontRegistry.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"
#include "device/Zip.h"
#include "stage/text/BitmapFont.h"
#include "stage/TextureAtlas.h"

#include <algorithm>
#include <pugixml.hpp>

namespace corvex {

using stage::Texture;
using stage::TextureAtlas;

namespace {

/// Stands for a loaded archive. Its files are assets of their own.
struct Archive : Object {};

bool isExternal(std::string_view path)
{
    return path.starts_with("http") || path.starts_with("www") || path.starts_with("//");
}

/// Relative paths lie in the files that the app carries.
std::string localPath(const std::string& path)
{
    return path.starts_with('/') ? path : device::filePath(Runtime::current().device().resources->path(), path);
}

void replaceAll(std::string& text, std::string_view part, std::string_view replacement)
{
    for (std::size_t at = 0; (at = text.find(part, at)) != text.npos; at += replacement.size())
        text.replace(at, part.size(), replacement);
}

/// With the "/" at its end; empty when there is none.
std::string folderOf(std::string_view path)
{
    return std::string(path.substr(0, path.find_last_of("/\\") + 1));
}

} // namespace

void AssetManager::initialize(bool createMipmaps)
{
    _hasMipmaps = createMipmaps;
    _isInitialized = true;
    forgetCleanedPaths();
    if (!Corvex::properties().gpuHandleLostContext && Corvex::properties().reloadTexturesAfterContextLost)
        _textureReloader = make<TextureReloader>();
}

double AssetManager::scaleFactor()
{
    const double factor = Corvex::properties().scaleFactor();
    return factor > 0 ? factor : 1; // Not a number before the first choice.
}

Asset AssetManager::makeAsset(const AssetBundleItem& item) const
{
    const std::string path = getCleanedAssetPath(item.path);
    Asset asset{
        .name = item.name.empty() ? path : item.name, .path = path, .kind = item.kind, .staticData = item.staticData};
    if (!item.staticData)
        replaceAll(asset.path, "%20", " ");
    if (const std::string cached = _cacheManager->getAssetPathByName(asset.path); !cached.empty()) {
        asset.cacheKey = asset.path;
        asset.path = cached;
    } else if (!isExternal(asset.path)) {
        asset.path.insert(0, Corvex::properties().assetBaseUrl);
    }
    return asset;
}

Ref<AssetLoader> AssetManager::load(const Ref<Object>& caller, const AssetBundle& bundle, LoadCallbacks callbacks)
{
    if (!_isInitialized)
        throw Error("AssetManager.instance.initialize() must be run before loading any assets.");
    std::vector<Asset> assets;
    for (const AssetBundleItem& item : bundle)
        assets.push_back(makeAsset(item));
    const bool isAllThere = std::ranges::all_of(assets,
        [this](const Asset& asset) { return asset.path.empty() || (!asset.staticData && isAssetLoaded(asset.name)); });

    const Callback<> onLoaded = callbacks.onLoaded;
    auto load = make<AssetLoader>(this, caller, std::move(assets), std::move(callbacks));
    if (isAllThere) {
        load->dispose();
        if (onLoaded)
            onLoaded();
        return load;
    }
    _isLoading = true;
    _loads.push_back(load);
    load->gather();
    return load;
}

void AssetManager::unRegisterLoad(const Ref<Object>& caller)
{
    for (const Ref<AssetLoader>& load : std::vector(_loads))
        if (load->caller() == caller)
            load->dispose();
}

Ref<AssetLoader> AssetManager::olderLoadOf(std::string_view name, const AssetLoader& than) const
{
    // Only older ones: two loads that wait for each other would never end.
    for (const Ref<AssetLoader>& load : _loads) {
        if (load == &than)
            break;
        if (load->brings(name))
            return load;
    }
    return nullptr;
}

void AssetManager::end(const Ref<AssetLoader>& load)
{
    std::erase(_loads, load);
    if (_loads.empty() && std::exchange(_isLoading, false))
        guard([] { globalEvents()->dispatch(Events::ALL_ASSETS_LOADED); });
    if (load->isDisposed()) // By a listener of the event.
        return;
    const LoadCallbacks callbacks = load->_callbacks;
    const std::vector<device::FailedFile> failures = load->failures();
    load->dispose();
    guard([&] {
        if (failures.empty()) {
            if (callbacks.onLoaded)
                callbacks.onLoaded();
        } else if (callbacks.onError) {
            callbacks.onError(failures);
        } else {
            const Ref<Object> caller = load->caller() ? load->caller().lock() : Ref<Object>(this);
            for (const device::FailedFile& failure : failures)
                Debugger::logError(caller, "Could not load ", failure.id, ": ", failure.error);
        }
    });
    handOn(*load); // Only now: who uses the files next may unload them at once.
}

void AssetManager::cancel(const Ref<AssetLoader>& load)
{
    if (std::erase(_loads, load))
        handOn(*load);
}

void AssetManager::handOn(const AssetLoader& ended)
{
    for (const Ref<AssetLoader>& other : std::vector(_loads))
        if (!other->isDisposed())
            other->takeOver(ended);
}

void AssetManager::handleLoadedAsset(const Asset& asset, const AssetContent& content)
{
    const std::string extension = device::extensionOf(asset.path);
    if (asset.staticData)
        addStaticData(asset, content.bytes);
    else if (content.image) {
        const Ref<Texture> texture = makeTexture(std::move(*content.image));
        if (_textureReloader)
            _textureReloader->add(texture, asset.path);
        else if (!isExternal(asset.path))
            texture->setSource(
                [path = localPath(asset.path)] { return device::decodeTexture(device::readFile(path), path); });
        addAsset(asset.name, texture);
    } else if (content.sound)
        addAsset(asset.name, content.sound);
    else if (extension == "fnt" || extension == "xml")
        addDescription(asset, std::string(content.bytes));
    else if (extension == "pex")
        addAsset(asset.name, make<XmlFile>(std::string(content.bytes)));
    else if (extension == "zip")
        addArchive(asset, content.bytes);
    else if (AssetKinds::instance()->canRead(extension))
        addAsset(asset.name, AssetKinds::instance()->read(extension, content.bytes, asset.name));
    else if (extension == "atf")
        throw Error(
            asset.path, ": compressed textures are not supported. Set disableATFTextures to load the PNG file.");
    else
        Debugger::logWarning(this, "Skipping unsupported asset: ", asset.path);
}

Ref<Texture> AssetManager::makeTexture(device::Image image) const
{
    return make<Texture>(std::move(image), Texture::Options{scaleFactor(), _hasMipmaps});
}

void AssetManager::addStaticData(const Asset& asset, std::string_view bytes)
{
    const StaticDataLocation& location = *asset.staticData;
    auto add = [&](std::string_view file) {
        StaticDataManager::instance()->addStaticData(file, location.parser, location.staticDataAttributes, asset.name);
    };
    if (device::extensionOf(asset.path) != "zip")
        return add(bytes);
    const device::ZipArchive archive{std::string(bytes), asset.name};
    for (const std::string& file : archive.fileNames())
        add(archive.read(file));
}

void AssetManager::addArchive(const Asset& asset, std::string_view bytes)
{
    const device::ZipArchive archive{std::string(bytes), asset.name};
    for (const std::string& file : archive.fileNames()) {
        Asset member{.name = getCleanedAssetPath(folderOf(asset.name) + file), .path = file};
        const std::string content = archive.read(file);
        const device::FileKind kind = device::kindOf(file);
        if (isAssetLoaded(member.name))
            continue;
        if (kind == device::FileKind::image)
            addAsset(member.name, makeTexture(device::decodeTexture(content, member.name)));
        else if (kind == device::FileKind::sound)
            addAsset(member.name, make<device::Sound>(content, member.name));
        else
            handleLoadedAsset(member, {.bytes = content});
    }
    addAsset(asset.name, make<Archive>());
}

void AssetManager::addDescription(const Asset& asset, std::string text)
{
    pugi::xml_document document;
    if (const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size()); !result)
        throw Error(asset.name, ": ", result.description(), ", at byte ", result.offset);
    const pugi::xml_node root = document.document_element();
    const std::string folder = folderOf(asset.name);

    Description description{.asset = asset.name, .xml = make<XmlFile>(std::move(text))};
    if (std::string_view(root.name()) == "TextureAtlas") {
        description.textures = {getCleanedAssetPath(folder + root.attribute("imagePath").value())};
    } else if (std::string_view(root.name()) == "font") {
        const std::string page = root.child("pages").child("page").attribute("file").value();
        const std::string pageName = page.substr(0, page.rfind('.'));
        description.font = root.child("info").attribute("face").value();
        description.textures = {description.font,
            getCleanedAssetPath(concat({"assets/textures/<platform>/ui/", pageName, ".atf"})),
            getCleanedAssetPath(folder + page)};
    } else {
        throw Error("XML contents not recognized. rootNode:", root.name(), " assetPath:", asset.name);
    }
    addAsset(asset.name, description.xml);
    _descriptions.push_back(std::move(description));
}

std::vector<device::FailedFile> AssetManager::processDescriptions()
{
    std::vector<device::FailedFile> failed;
    for (std::size_t i = 0; i < _descriptions.size();) {
        const std::vector<std::string>& textures = _descriptions[i].textures;
        const auto texture = std::ranges::find_if(textures, [this](const auto& name) { return hasTexture(name); });
        if (texture == textures.end()) {
            ++i;
            continue;
        }
        const std::string name = *texture;
        const Description description = std::move(_descriptions[i]);
        _descriptions.erase(_descriptions.begin() + static_cast<std::ptrdiff_t>(i));
        try {
            process(description, name);
            i = 0; // A sprite of this atlas may be what a font before it waits for.
        } catch (const std::exception& error) {
            failed.push_back({.id = description.asset, .error = error.what()});
            unloadAssets({description.asset});
        }
    }
    return failed;
}

void AssetManager::process(const Description& description, const std::string& textureName)
{
    if (description.font.empty()) {
        if (hasAtlas(textureName))
            Debugger::logWarning(this, "Ignoring duplicate TextureAtlas.");
        else
            addTextureAtlas(
                textureName, make<TextureAtlas>(getTexture(textureName), description.xml->text), description.asset);
        return;
    }
    const Ref<FontRegistry> fonts = FontRegistry::instance();
    if (fonts->getBitmapFont(description.font)) {
        Debugger::logWarning(this, "Ignoring duplicate BitmapFont.");
        return;
    }
    const bool isFromAtlas = textureName == description.font;
    Debugger::log(this, "Adding Bitmap Font from ", isFromAtlas ? "atlas: " : "file: ", textureName);
    auto font = make<stage::BitmapFont>(getTexture(textureName), description.xml->text);
    fonts->registerBitmapFont(font, description.font);
    addAsset(description.font, font);
}

void AssetManager::onUnloaded(const AssetReference& reference)
{
    std::erase_if(_descriptions, [&](const Description& each) { return each.asset == reference.name(); });
    AssetKinds::instance()->onUnloaded(reference.asset());
    if (as<Archive>(reference.asset()))
        Debugger::logWarning(this, "Unloading .zip files is not currently supported.");
}

void AssetManager::onDispose()
{
    for (const Ref<AssetLoader>& load : std::exchange(_loads, {}))
        load->dispose();
    _cacheManager->dispose();
    if (_textureReloader)
        _textureReloader->dispose();
    _descriptions.clear();
    AssetStore::onDispose();
}

} // namespace corvex
