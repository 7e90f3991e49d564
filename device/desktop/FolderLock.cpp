#include "device/desktop/FolderLock.h"

#include "base/Error.h"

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
    // Where several machines share a home, they see each other's locks of files, but not of folders.
    _descriptor = ::open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    // Where nothing can be locked, or even written, every process may go on.
    const auto isFree = [&] { return ::flock(_descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK; };
    for (int tenths = 50; !(_isHeld = isFree()) && tenths > 0; --tenths)
        ::usleep(100'000);
}

FolderLock::~FolderLock()
{
    ::close(_descriptor);
}

} // namespace device
