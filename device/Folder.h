#pragma once

#include "base/Error.h"
#include "base/Object.h"

#include <string>
#include <string_view>

namespace device {

using namespace base;

/// There is no room left to write something.
struct DiskFullError : Error {
    template <class... Parts>
    explicit DiskFullError(std::string_view first, const Parts&... more)
        : Error(Kind{"DiskFullError"}, concat({first, more...}))
    {
    }
};

/// A folder of the app's own. Names are relative and may hold folders, "textures/ui/icons.png"; a name that leads out
/// of the folder is refused, since names come from servers too. Failures throw an Error that names the file.
class Folder : public Object {
public:
    /// It is made when something is first written.
    explicit Folder(std::string path);

    bool has(std::string_view name) const;
    std::string read(std::string_view name) const;
    double size(std::string_view name) const;
    /// The file has either its old content or the whole new one, whatever happens meanwhile. Makes missing folders.
    virtual void write(std::string_view name, std::string_view bytes);
    /// A file, or a folder with all it holds. Does nothing when it is not there.
    void remove(std::string_view name);
    /// Replaces a file that is there already.
    void move(std::string_view name, Folder& into, std::string_view newName);

    /// Where the file lies, or would lie: the file loader takes it.
    std::string address(std::string_view name) const;
    const std::string& path() const { return _path; }

private:
    std::string _path;
};

/// The folder that a variable of the desktop names, or its usual place in the user's own.
std::string userFolder(const char* variable, const char* usual);

// On any thread:
std::string readFile(const std::string& path);
/// What Folder::write() does.
void writeFile(const std::string& path, std::string_view bytes);
/// The path of a file in a folder. Throws when the name leads out of it.
std::string filePath(std::string_view folder, std::string_view name);
/// Of a path or web address, without the dot and in small letters. What follows a "?" does not belong to the path.
std::string extensionOf(std::string_view path);

} // namespace device
