#include "device/Folder.h"

#include "base/Text.h"

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <pwd.h>
#include <unistd.h>

namespace device {

namespace fs = std::filesystem;

namespace {

/// While a file is written it has this name beside the old one.
constexpr const char* unfinished = ".unfinished";

/// A file descriptor that is closed at the end of the block.
class OpenFile {
public:
    OpenFile(const std::string& path, int flags) : _descriptor(::open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    ~OpenFile() { close(); }
    OpenFile(const OpenFile&) = delete;

    bool isOpen() const { return _descriptor >= 0; }
    bool write(std::string_view bytes)
    {
        while (!bytes.empty()) {
            const ssize_t count = ::write(_descriptor, bytes.data(), bytes.size());
            if (count < 0 && errno == EINTR)
                continue;
            if (count < 0)
                return false;
            bytes.remove_prefix(static_cast<std::size_t>(count));
        }
        return true;
    }
    ssize_t read(char* into, std::size_t room)
    {
        ssize_t count;
        do
            count = ::read(_descriptor, into, room);
        while (count < 0 && errno == EINTR);
        return count;
    }
    /// To the disk, not only to the system's memory.
    bool flush() { return ::fsync(_descriptor) == 0 || errno == EINVAL; } // Devices have nothing to flush.
    bool close() { return _descriptor < 0 || ::close(std::exchange(_descriptor, -1)) == 0; }

private:
    int _descriptor;
};

[[noreturn]] void throwFailure(std::string_view what, const std::string& path, int code)
{
    if (code == ENOSPC || code == EDQUOT)
        throw DiskFullError(what, " \"", path, "\": the disk is full.");
    throw Error(what, " \"", path, "\": ", std::strerror(code), ".");
}

void makeParentFolder(const std::string& path)
{
    std::error_code failure;
    fs::create_directories(fs::path(path).parent_path(), failure);
    if (failure)
        throwFailure("Cannot make the folder for", path, failure.value());
}

} // namespace

Folder::Folder(std::string path) : _path(std::move(path))
{
    while (_path.size() > 1 && _path.ends_with('/'))
        _path.pop_back();
}

std::string Folder::address(std::string_view name) const
{
    return filePath(_path, name);
}

bool Folder::has(std::string_view name) const
{
    std::error_code failure;
    return fs::exists(address(name), failure);
}

std::string Folder::read(std::string_view name) const
{
    return readFile(address(name));
}

double Folder::size(std::string_view name) const
{
    const std::string path = address(name);
    std::error_code failure;
    const auto bytes = fs::file_size(path, failure);
    if (failure)
        throwFailure("Cannot tell the size of", path, failure.value());
    return static_cast<double>(bytes);
}

void Folder::write(std::string_view name, std::string_view bytes)
{
    writeFile(address(name), bytes);
}

void Folder::remove(std::string_view name)
{
    const std::string path = address(name);
    std::error_code failure;
    fs::remove_all(path, failure);
    if (failure && failure != std::errc::not_a_directory) // Below a file is nothing to delete.
        throwFailure("Cannot delete", path, failure.value());
}

void Folder::move(std::string_view name, Folder& into, std::string_view newName)
{
    const std::string from = address(name), to = into.address(newName);
    makeParentFolder(to);
    if (::rename(from.c_str(), to.c_str()) == 0)
        return;
    if (errno != EXDEV)
        throwFailure("Cannot move", from, errno);
    into.write(newName, read(name)); // The two folders lie on different disks.
    remove(name);
}

std::string filePath(std::string_view folder, std::string_view name)
{
    const fs::path relative(name);
    const bool leadsOut = name.empty() || relative.is_absolute() || name.find('\0') != name.npos
        || std::find(relative.begin(), relative.end(), "..") != relative.end();
    if (leadsOut)
        throw Error("\"", name, "\" is no name of a file in \"", folder, "\".");
    return concat({folder, "/", name});
}

std::string extensionOf(std::string_view path)
{
    path = path.substr(0, path.find('?'));
    path.remove_prefix(path.find_last_of("/\\") + 1);
    const std::size_t dot = path.rfind('.');
    return dot == path.npos ? "" : toLowerCase(path.substr(dot + 1));
}

std::string readFile(const std::string& path)
{
    OpenFile file(path, O_RDONLY);
    if (!file.isOpen())
        throwFailure("Cannot read", path, errno);
    std::error_code unknownSize;
    const auto size = fs::file_size(path, unknownSize);

    std::string bytes(unknownSize ? 0 : size + 1, '\0'); // With room to find its end.
    std::size_t filled = 0;
    while (true) {
        if (filled == bytes.size())
            bytes.resize(filled + 4096); // The file is longer than its stated size.
        const ssize_t count = file.read(bytes.data() + filled, bytes.size() - filled);
        if (count < 0)
            throwFailure("Cannot read", path, errno);
        if (count == 0)
            break;
        filled += static_cast<std::size_t>(count);
    }
    bytes.resize(filled);
    return bytes;
}

void writeFile(const std::string& path, std::string_view bytes)
{
    const std::string newPath = path + unfinished;
    makeParentFolder(path);

    OpenFile file(newPath, O_WRONLY | O_CREAT | O_TRUNC);
    if (!file.isOpen())
        throwFailure("Cannot write", path, errno);
    if (!file.write(bytes) || !file.flush() || !file.close() || ::rename(newPath.c_str(), path.c_str()) != 0) {
        const int code = errno;
        ::unlink(newPath.c_str());
        throwFailure("Cannot write", path, code);
    }
}

std::string userFolder(const char* variable, const char* usual)
{
    const char* chosen = std::getenv(variable);
    if (chosen && *chosen == '/')
        return chosen;
    const char* home = std::getenv("HOME");
    if (!home || !*home) { // A service that the system starts has none.
        const passwd* user = ::getpwuid(::getuid());
        home = user ? user->pw_dir : "";
    }
    return concat({home, "/", usual});
}

} // namespace device
