#pragma once

#include "corvex/data/StaticDataLocation.h"
#include "device/FileLoader.h"

#include <optional>
#include <string>
#include <vector>

namespace corvex {

/// One file to load: a path or web address, or a file of static data.
struct AssetBundleItem {
    AssetBundleItem(std::string_view assetPath, device::FileKind fileKind = device::FileKind::byExtension)
        : path(assetPath), kind(fileKind)
    {
    }
    AssetBundleItem(const std::string& assetPath) : AssetBundleItem(std::string_view(assetPath)) {}
    AssetBundleItem(const char* assetPath) : AssetBundleItem(std::string_view(assetPath)) {}
    AssetBundleItem(StaticDataLocation location)
        : path(location.location), kind(device::FileKind::bytes), staticData(std::move(location))
    {
    }

    std::string path; ///< May hold "<platform>".
    /// For addresses without a file extension: a portrait on the web is an image.
    device::FileKind kind;
    std::string name = {}; ///< What the asset is called instead of its cleaned path.
    std::optional<StaticDataLocation> staticData = {};
};

/// One file of a load, with its cleaned names.
struct Asset {
    std::string name; ///< What the store files it under.
    std::string path; ///< Where it is fetched from.
    device::FileKind kind = device::FileKind::byExtension;
    std::optional<StaticDataLocation> staticData = {};
    std::string cacheKey = {}; ///< For a downloaded copy: the path that the server lists.
};

/// What one load loads, in the order in which it is handled: {"assets/sounds/coin.mp3", puppetPath}
using AssetBundle = std::vector<AssetBundleItem>;

} // namespace corvex
