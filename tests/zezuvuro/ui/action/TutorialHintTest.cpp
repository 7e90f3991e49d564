#include "zezuvuro/ui/action/TutorialHint.h"

#include "base/Json.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "device/Folder.h"
#include "tests/support/inLanguage.h"
#include "tests/support/ProjectFiles.h"
#include "zezuvuro/ui/flow/buildLayout.h"

#include <filesystem>

using namespace zezuvuro;

namespace {

/// The texts of all gestures in a tutorial's script.
void findHints(const Value& script, std::vector<std::string>& textIds)
{
    if (script.isRecord() && script.has("show"))
        for (const Value& gesture : script["show"].items())
            textIds.push_back(toText(gesture["text"]));
    for (const auto& [key, part] : script.entries())
        findHints(part, textIds);
    for (const Value& part : script.items())
        findHints(part, textIds);
}

} // namespace

struct TutorialHints : testing::TestWithParam<const char*> {};
INSTANTIATE_TEST_SUITE_P(
    , TutorialHints, testing::Values("en", "de"), [](const auto& info) { return std::string(info.param); });

TEST_P(TutorialHints, fitIntoTheirBubbleInLargeLetters)
{
    ScreenWorld world(inLanguage(GetParam()));
    const auto hint = buildLayout<TutorialHint>("tutorialHint");
    world.stage()->addChild(hint);
    std::vector<std::string> textIds;
    for (const auto& file : std::filesystem::directory_iterator(projectFile("content/assets/tutorials")))
        findHints(parseJson(device::readFile(file.path().string())), textIds);
    ASSERT_FALSE(textIds.empty());
    for (const std::string& id : textIds) {
        hint->show({.text = Localization::translate(id), .speaker = "character_zodav"}, 1);
        const auto label = hint->requireLayoutItem<TextField>("bubble.dialogLabel");
        EXPECT_EQ(label->textLayout().size, label->fontSize()) << id << ": " << label->text();
    }
}
