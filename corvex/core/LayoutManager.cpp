/*
 * Loads the files that layouts need and keeps a list of the names that have arrived, so that trees
 * can be built from them. A preload turns names into one request of layouts with their
 * sub-layouts, takes a reference on each, and starts a load for those not in the list. All
 * requests under way share that list, so an arrival for one can complete another. Screens are
 * built directly once every part is listed; until then a ProxyScreen takes their place.
 */
#include "corvex/core/LayoutManager.h"

#include "base/Error.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/ui/layout/Layout.h"
#include "corvex/ui/screen/ProxyScreen.h"
#include "corvex/utils/Debugger.h"
#include "device/FileLoader.h"

#include <algorithm>

namespace corvex {

namespace {

Ref<LayoutData> recordOf(std::string_view name)
{
    return StaticDataManager::instance()->getStaticData<LayoutData>(name);
}

} // namespace

void LayoutManager::onDispose()
{
    // Asks only for a manager that exists already, so that an ending game does not make a new one
    // just to cancel loads.
    if (auto assets = Runtime::current().serviceIfMade<AssetManager>())
        assets->unRegisterLoad(this);
    _loadingLayouts.clear();
    _loadedLayouts.clear();
    _layoutsLoadProgressCallback = nullptr;
    Object::onDispose();
}

void LayoutManager::preload(const std::vector<std::string>& names, PreloadCallbacks callbacks)
{
    if (!callbacks.onLoaded)
        throw ArgumentError("layoutsPreLoadedCallback must not be null.");
    auto request = make<Request>();
    // A sub-layout shared by two names enters the request twice and is held twice, which matches
    // one decrementLayoutReferences() for each name.
    for (const std::string& name : names) {
        auto layouts = recordOf(name)->withSubLayouts();
        request->layouts.insert(request->layouts.end(), layouts.begin(), layouts.end());
    }
    request->callbacks = callbacks;

    _layoutsLoadProgressCallback = callbacks.onProgress;
    _preLoadLoadedLayoutCount = static_cast<int>(_loadedLayouts.size());
    // The request must be listed before any load starts: a layout without files is reported as
    // loaded from inside loadFilesOf(), and onLayoutLoaded() finds the waiting requests only here.
    _loadingLayouts.push_back(request);
    std::vector<Ref<LayoutData>> missing;
    for (const Ref<LayoutData>& layout : request->layouts) {
        layout->incrementReference();
        if (!hasFilesOf(*layout))
            missing.push_back(layout);
    }
    // A missing layout that occurs twice counts twice here, is loaded twice and enters
    // _loadedLayouts twice, so the progress still adds up to 1.
    _totalLayouts = static_cast<int>(missing.size());
    if (missing.empty()) {
        std::erase(_loadingLayouts, request);
        reportProgress(1);
        callbacks.onLoaded();
        return;
    }
    for (const Ref<LayoutData>& layout : missing)
        loadFilesOf(layout, request);
}

void LayoutManager::loadFilesOf(const Ref<LayoutData>& layout, const Ref<Request>& request)
{
    const std::vector<std::string>& paths = layout->getAssetPaths();
    if (isDisposed()) // By whom one of the others has called back.
        return;
    if (paths.empty())
        return onLayoutLoaded(layout->key());
    AssetManager::instance()->load(this, AssetBundle(paths.begin(), paths.end()),
        {.onLoaded = {this, [this, layout] { onLayoutLoaded(layout->key()); }},
            .onError = {this, [this, request](const auto& failed) { onLoadFailed(request, failed); }}});
}

void LayoutManager::onLayoutLoaded(const std::string& name)
{
    if (isDisposed())
        return;
    _loadedLayouts.push_back(name);
    try {
        recordOf(name)
            ->getAssetReferences(); // Else others could unload its files before the rest of the request is there.
    } catch (const Error&) {
        // Somebody has just done so. Who builds the layout reports it.
    }
    // Goes through a copy, because the callbacks may start or finish other requests and so change
    // the list.
    for (const Ref<Request>& request : std::vector(_loadingLayouts)) {
        bool isComplete =
            std::ranges::all_of(request->layouts, [this](const auto& layout) { return hasFilesOf(*layout); });
        // The erase leaves the request alone if an earlier callback has removed it already, so
        // onLoaded runs once at most.
        if (isComplete && std::erase(_loadingLayouts, request))
            request->callbacks.onLoaded();
    }
    // Progress counts the names added since the preload began. With 3 names listed before it and 4
    // layouts missing, the second arrival gives (5 - 3) / 4 = 0.5.
    if (_totalLayouts > 0) // Else one of the callbacks has begun another preload.
        reportProgress(
            static_cast<double>(static_cast<int>(_loadedLayouts.size()) - _preLoadLoadedLayoutCount) / _totalLayouts);
}

void LayoutManager::onLoadFailed(const Ref<Request>& request, const std::vector<device::FailedFile>& failed)
{
    if (!std::erase(_loadingLayouts, request))
        return; // It was satisfied otherwise, or another of its layouts has failed already.
    // Gives back what preload() took, for the layouts that had arrived as well as for those that
    // had not.
    for (const Ref<LayoutData>& layout : request->layouts)
        layout->decrementReference();
    if (!request->callbacks.onError)
        throw Error("failed to load item: ", failed.empty() ? "" : failed.front().id);
    request->callbacks.onError(failed);
}

void LayoutManager::reportProgress(double progress)
{
    // Called from a copy, after the member is cleared: the callback may begin another preload,
    // whose own progress callback must not be wiped out afterwards.
    Callback<void(double)> callback = _layoutsLoadProgressCallback;
    if (progress >= 1)
        _layoutsLoadProgressCallback = nullptr;
    if (callback)
        callback(progress);
}

bool LayoutManager::hasFilesOf(const LayoutData& layout) const
{
    return std::ranges::count(_loadedLayouts, layout.key()) > 0;
}

bool LayoutManager::isLayoutPreloaded(std::string_view name) const
{
    // Its parts have other users, too, and may have left with the last of them.
    return std::ranges::count(_loadedLayouts, name) > 0
        && std::ranges::all_of(
            recordOf(name)->withSubLayouts(), [this](const auto& layout) { return hasFilesOf(*layout); });
}

void LayoutManager::decrementLayoutReferences(std::string_view name)
{
    // Walks the same sub-layouts as preload() did, so one call undoes one preload of the name.
    for (const Ref<LayoutData>& layout : recordOf(name)->withSubLayouts())
        layout->decrementReference();
}

void LayoutManager::unloadLayout(std::string_view name)
{
    // Removes a single entry, whereas forgetLayout() removes all of them.
    if (auto place = std::ranges::find(_loadedLayouts, name); place != _loadedLayouts.end())
        _loadedLayouts.erase(place);
}

void LayoutManager::forgetLayout(std::string_view name)
{
    std::erase(_loadedLayouts, name);
}

Ref<ScreenBase> LayoutManager::createScreen(const std::string& name)
{
    if (!isLayoutPreloaded(name)) {
        Debugger::log(this, "Using ProxyScreen for: ", name);
        return make<ProxyScreen>(name);
    }
    Ref<DisplayObject> root = createLayout(name);
    Ref<ScreenBase> screen = as<ScreenBase>(root);
    // A root that is no screen is disposed here, as the caller gets null and could not do it. A
    // root that could not be made also gives null, but without this message.
    if (root && !screen) {
        Debugger::logError(this, "The root of layout \"", name, "\" is no screen but a ", className(*root), ".");
        root->dispose();
    }
    return screen;
}

Ref<DisplayObject> LayoutManager::createLayout(std::string_view name)
{
    return make<Layout>(LayoutData::getLayoutData(name))->create();
}

} // namespace corvex
