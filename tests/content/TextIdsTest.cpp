#include "base/Json.h"
#include "device/Folder.h"
#include "tests/support/GameContent.h"
#include "tests/support/ProjectFiles.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <regex>
#include <sstream>

namespace zezuvuro {

/// Finds the ids that stand plainly in the code. Composed ones are caught on screen, by ScreenCheck.
TEST(TextIds, thatTheCodeNamesHaveATextEach)
{
    const Value texts = GameContent::read().settings["localization"]["localization"]["dictionary"];
    const Value embedded = parseJson(device::readFile(projectFile("content/embedded/texts.json")));
    const std::regex use(
        R"re((?:translate\(|::parse\(|setTextId\(|\.(?:title|message|button|accept|cancel|\w+StringId) = ))re"
        R"re("([A-Z][A-Z0-9_]*[A-Z0-9])"[,)}])re");
    int uses = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(projectFile("zezuvuro"))) {
        if (file.path().extension() != ".cpp")
            continue;
        std::istringstream lines(device::readFile(file.path()));
        for (std::string line; std::getline(lines, line);) {
            const std::size_t quote = line.find('"');
            if (quote == std::string::npos || line.starts_with('#'))
                continue;
            for (std::sregex_iterator found(line.begin(), line.end(), use), end; found != end; ++found, ++uses) {
                const std::string id = found->str(1);
                EXPECT_TRUE(texts.has(id) || embedded.has(id)) << id << " in " << file.path().filename();
            }
        }
    }
    EXPECT_GT(uses, 0) << "The search does not fit the code any more.";
}

} // namespace zezuvuro
