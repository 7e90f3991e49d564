#include "device/Folder.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/TestDevice.h"

#include <gtest/gtest.h>

#include <cstdio>

namespace {

/// What the program says that makes puppets of descriptions.
std::string runTool(const std::string& arguments)
{
    std::string output;
    FILE* tool = popen(("\"" + projectFile("tools/puppet") + "\" " + arguments + " 2>&1").c_str(), "r");
    for (char part[256]; std::fgets(part, sizeof part, tool);)
        output += part;
    pclose(tool);
    return output;
}

struct MistakeCase {
    std::string name, line, answer;
};
class PuppetDescription : public testing::TestWithParam<MistakeCase> {};

} // namespace

TEST_P(PuppetDescription, tellsWhatIsWrongInWhichLine)
{
    device::TestDevice device;
    device.resources->write("puppets/frog.puppet",
        "file frog\n"
        "node belly\n" // Places need no pictures.
            + GetParam().line + "\n");
    EXPECT_EQ(runTool("frog --content " + device.resources->path()), GetParam().answer + "\n");
}

INSTANTIATE_TEST_SUITE_P(Mistakes, PuppetDescription,
    testing::Values(
        MistakeCase{"none", "animation Sit 10\n    belly y 0:0 5:-3 10:0", "frog: 1 animations, 0 pictures"},
        MistakeCase{"word", "prat leg", "puppets/frog.puppet:3: Nothing begins with \"prat\"."},
        MistakeCase{"parent", "\nnode leg on bely", "puppets/frog.puppet:4: There is no part \"bely\"."},
        MistakeCase{"animatedPart", "animation Sit 10 # frames\n    leg y 0:0",
            "puppets/frog.puppet:4: There is no part \"leg\"."},
        MistakeCase{"order", "animation Sit 10\n    belly y 5:0 3:1", "puppets/frog.puppet:4: Frame 3 comes after 5."},
        MistakeCase{
            "number", "node leg joint 0 0 o", "puppets/frog.puppet:3: \"o\" is no number: name 'o' is not defined"},
        MistakeCase{"place", "places lilies\n    .5:.3 -.5:.3\nnode fly[1-3] among lilies",
            "puppets/frog.puppet:5: \"lilies\" has 2 places, and none for \"fly3\"."},
        MistakeCase{"ring", "like frog", "puppets/frog.puppet:3: \"frog\" cannot be like itself."}),
    [](const auto& each) { return each.param.name; });

TEST(PuppetDescriptions, areWhatTheirPicturesWereRenderedOf)
{
    EXPECT_EQ(runTool("--check"), "");
}
