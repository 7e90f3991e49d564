#pragma once

#include <string>

namespace device {

/// Claims a folder for one process. The claim ends with this object or with the process, also in a crash, and programs
/// that the process starts do not inherit it.
class FolderLock {
public:
    /// Makes the folder if it is missing, and throws if that fails. Another holder has five seconds to end.
    explicit FolderLock(const std::string& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

    /// False if another process has kept the folder.
    bool isHeld() const { return _isHeld; }

private:
    int _descriptor = -1;
    bool _isHeld = false;
};

} // namespace device
