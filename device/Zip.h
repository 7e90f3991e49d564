#pragma once

#include "base/Object.h"

#include <string>
#include <string_view>
#include <vector>

struct zip;

namespace device {

using namespace base;

/// The files of a zip archive, in its order.
class ZipArchive : public Object {
public:
    /// Throws an Error with the given name when the archive is damaged.
    ZipArchive(std::string bytes, std::string name);
    ~ZipArchive() override;

    /// With their folders, in UTF-8. Folders themselves are left out.
    const std::vector<std::string>& fileNames() const { return _fileNames; }
    bool has(std::string_view fileName) const;
    /// Throws when there is no such file, or when it is damaged.
    std::string read(std::string_view fileName) const;

private:
    std::string _bytes;
    std::string _name;
    std::vector<std::string> _fileNames;
    std::vector<std::size_t> _places;
    zip* _archive = nullptr;
};

} // namespace device
