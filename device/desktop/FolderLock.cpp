#include "device/desktop/FolderLock.h"

#include "base/Error.h"

#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <unistd.h>

namespace device {

FolderLock::FolderLock(const std::string& folder)
{
    std::error_code failure;
    std::filesystem::create_directories(folder, failure);
    if (failure)
        throw base::Error("Cannot make the folder \"", folder, "\": ", failure.message(), ".");
    _descriptor = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (_descriptor < 0)
        throw base::Error("Cannot open the folder \"", folder, "\": ", std::strerror(errno), ".");
    // On a file system without locks every process may go on.
    const auto isFree = [&] { return ::flock(_descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK; };
    for (int tenths = 50; !(_isHeld = isFree()) && tenths > 0; --tenths)
        ::usleep(100'000);
}

FolderLock::~FolderLock()
{
    ::close(_descriptor);
}

} // namespace device
