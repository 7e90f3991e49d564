#pragma once

#include "corvex/core/assets/AssetManager.h"

namespace corvex {

/// One load on its way: its files and how far each of them is. Disposing it cancels it.
///
/// Each file is either in the store already, awaited from an older load, or fetched. The fetched files are then made
/// into assets, in the order of the bundle. Files that were unloaded from the store meanwhile are loaded again, so
/// everything is there when a load's callback runs.
class AssetLoader final : public Object {
public:
    AssetLoader(const Ref<AssetManager>& manager, const WeakRef<Object>& caller, std::vector<Asset> assets,
        LoadCallbacks callbacks);

    const WeakRef<Object>& caller() const { return _caller; }
    /// Of its files, from 0 to 1.
    double progress() const { return _progress; }

protected:
    void onDispose() override;

private:
    friend class AssetManager;

    enum class State {
        wanted,
        awaited, ///< An older load brings it.
        fetching,
        fetched,
        ready,
        failed,
    };
    struct File {
        Asset asset;
        State state = State::wanted;
        Ref<AssetLoader> awaitedLoad = nullptr;
        Ref<device::FileLoader> source = nullptr; ///< Has the content once it was fetched.
        bool isKept = false;                      ///< Has to be in the store when the load ends.
        device::FailedFile failure = {};
    };

    void gather();
    void fetch(File& file);
    bool isStored(const File& file) const;
    bool isAny(State state, std::string_view name = {}) const;

    void onProgress(double progress);
    void onFetched(const std::string& name);
    void onFailed(const std::vector<device::FailedFile>& failed);
    void goOn();
    void handlePass();
    void handle(File& file);
    void fail(File& file, const device::FailedFile& failure);
    std::vector<device::FailedFile> failures() const;

    /// Whether younger loads may wait for this one to bring the file.
    bool brings(std::string_view name) const;
    /// Stops waiting for an older load that has ended: takes the files that it has fetched, and loads the others.
    void takeOver(const AssetLoader& ended);

    Ref<AssetManager> _manager;
    WeakRef<Object> _caller;
    LoadCallbacks _callbacks;
    std::vector<File> _files;
    Ref<device::FileLoader> _fileLoader; // Only for files that no other load brings.
    double _progress = 0;
    bool _isHandling = false;
};

} // namespace corvex
