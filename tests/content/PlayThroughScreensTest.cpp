#include "device/Folder.h"
#include "tests/support/knownScreens.h"
#include "tests/support/ProjectFiles.h"

#include <gtest/gtest.h>

#include <sstream>

namespace {

/// The play-through itself takes long, and so runs only with ./test --all.
TEST(PlayThroughScreens, everyScreenIsOnTheWayOfTheBotOrOfAnotherTest)
{
    std::istringstream lines(device::readFile(projectFile(screensOfPlayThrough)));
    const std::set<std::string> seen{std::istream_iterator<std::string>(lines), {}};
    for (const std::string& screen : registeredScreens())
        EXPECT_TRUE(seen.contains(screen) || screensOfOtherTests.contains(screen))
            << "Who opens " << screen << "? Add a way there to tests/support/farmer/FarmerOnTour.cpp and run "
            << "./play-through, or name another test in tests/support/knownScreens.cpp.";
}

} // namespace
