#include "device/Folder.h"
#include "tests/support/Gallery.h"
#include "tests/support/ProjectFiles.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <sstream>

namespace zezuvuro {

namespace {

struct Gallery : testing::TestWithParam<std::tuple<std::string, Tour>> {};

} // namespace

/// ScreenCheck judges every screen while it is open. To look at them: PICTURES=folder ./test Gallery, and then
/// tools/gallery folder
TEST_P(Gallery, everyScreenFitsItsTexts)
{
    const auto& [language, tour] = GetParam();
    tour.run({.language = language});
}

TEST(GalleryTours, openEveryScreenThatHasAnOpenOfItsOwn)
{
    const std::set<std::string> leftOut{"AnimationDialog", // No series of pictures is shipped for it.
        "CheatDialog", "CheatSelectorDialog",              // For developers, in English.
        "ReconnectDialog",                                 // Only while a save fails: see DialogUtilTest.
        "SpeedUpOffer"};                                   // Opens a SpeedBuyDialog.
    const std::string tours = device::readFile(projectFile("tests/support/Gallery.cpp"));
    int screens = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(projectFile("zezuvuro/ui"))) {
        if (file.path().extension() != ".h")
            continue;
        std::istringstream header(device::readFile(file.path()));
        std::string name;
        for (std::string line; std::getline(header, line);) {
            if (line.starts_with("class ") && line.find(" : public ") != std::string::npos)
                name = line.substr(6, line.find(' ', 6) - 6);
            else if (line.starts_with("};"))
                name = "";
            if (name.empty() || !line.starts_with("    static ") || line.find(" open(") == std::string::npos)
                continue;
            ++screens;
            EXPECT_TRUE(tours.find("<" + name + ">") != std::string::npos || leftOut.contains(name))
                << "Open " << name << " in one of the tours of tests/support/Gallery.cpp.";
        }
    }
    EXPECT_GT(screens, 60) << "The search does not fit the code any more.";
}

INSTANTIATE_TEST_SUITE_P(Each, Gallery, testing::Combine(testing::Values("en", "de"), testing::ValuesIn(allTours())),
    [](const auto& test) { return std::get<0>(test.param) + "_" + std::get<1>(test.param).name; });

} // namespace zezuvuro
