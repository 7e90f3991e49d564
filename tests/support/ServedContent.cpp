/*
 * Lays out a changeable copy of the packed content and rewrites four of its JSON files on demand.
 * The constructor fills the folder, and change() reads from the packed originals but writes to the
 * copy, so one change does not build on another.
 */
#include "tests/support/ServedContent.h"

#include "base/Json.h"
#include "device/Folder.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/TestDevice.h"

#include <fstream>

namespace zezuvuro {

namespace fs = std::filesystem;

ServedContent::ServedContent() : _folder(device::TestDevice::newFolder())
{
    for (const fs::directory_entry& entry : fs::directory_iterator(packedContent())) {
        const fs::path copy = _folder / entry.path().filename();
        // Folders are linked rather than copied, so anything written inside one would reach the
        // packed content. Files at the top are real copies and can be overwritten.
        if (entry.is_directory())
            fs::create_directory_symlink(entry.path(), copy);
        else
            fs::copy_file(entry.path(), copy);
    }
}

void ServedContent::change(const std::function<void(const Files& files)>& change) const
{
    const auto read = [](const char* name) { return parseJson(device::readFile(packedContent() + "/" + name)); };
    // The stream is a temporary that closes at the end of the statement, so the file is complete
    // when change() returns.
    const auto write = [&](const char* name, const Value& value) { std::ofstream(_folder / name) << toJson(value); };
    const Files files{read("settings-en.json"), read("questChains.json"), read("contests.json"), read("chests.json")};
    change(files);
    write("settings-en.json", files.settings);
    write("questChains.json", files.questChains);
    write("contests.json", files.contests);
    write("chests.json", files.chests);
}

} // namespace zezuvuro
