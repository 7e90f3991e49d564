#pragma once

#include <string>

namespace corvex {

/// One file that the server lists, or that is on the device already.
struct CacheItem {
    std::string path;            ///< Relative, as asset paths are; the file is known by it.
    std::string baseUrl = {};    ///< Where it is downloaded from, without the path.
    double size = 0;             ///< In bytes.
    std::string version = {};    ///< Any text that changes with the file.
    std::string cachedPath = {}; ///< Where it lies now; empty until it is on the device.

    static void eachField(auto& self, auto&& field)
    {
        field("path", self.path);
        field("baseUrl", self.baseUrl);
        field("cachedPath", self.cachedPath);
        field("size", self.size);
        field("version", self.version);
    }
};

} // namespace corvex
