#include "tests/support/ProjectFiles.h"

#include "tests/support/TestDevice.h"

#include <cstdlib>
#include <filesystem>

using namespace base;

// The only source that is told the path, so that all others compile to the same in every tree.
std::string projectFile(std::string_view name)
{
    return concat({PROJECT_FOLDER, "/", name});
}

const std::string& packedContent()
{
    if (const char* given = std::getenv("PACKED_CONTENT")) {
        static const std::string folder = given;
        return folder;
    }
    static const struct Packed {
        Packed()
        {
            if (std::system(concat({"\"", projectFile("tools/pack"), "\" ", folder}).c_str()) != 0)
                throw Error("The content cannot be packed.");
        }
        ~Packed() { std::filesystem::remove_all(folder); }
        const std::string folder = device::TestDevice::newFolder();
    } packed;
    return packed.folder;
}
