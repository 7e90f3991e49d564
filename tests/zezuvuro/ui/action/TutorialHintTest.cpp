#include "zezuvuro/ui/action/TutorialHint.h"

#include "base/Json.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "device/Folder.h"
#include "tests/support/inLanguage.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/RoomWorld.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/growOpScreen/PlantPot.h"

#include <gtest/gtest.h>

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

TEST(TutorialHint, fadesWhereItWasBeforeItShowsTheNextText)
{
    constexpr double frame = 1.0 / 60;
    using Gesture = TutorialHint::Gesture;
    ScreenWorld world;
    const auto hint = buildLayout<TutorialHint>("tutorialHint");
    ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_EFFECTS)->addChild(hint);
    const auto arrow = hint->requireLayoutItem<SpriteBase>("arrow");
    const TutorialHint::Picture tap{.text = "One", .gesture = Gesture::tap, .area = {300, 600, 100, 100}};
    hint->show(tap, 1);
    EXPECT_EQ(hint->alpha(), 1);
    const Point place = arrow->position();

    hint->show({.text = "One"}, frame); // The player has answered.
    EXPECT_TRUE(arrow->visible());
    EXPECT_GT(arrow->alpha(), 0);
    EXPECT_LT(arrow->alpha(), 1);
    EXPECT_LT(arrow->position().distanceTo(place), 5);
    hint->show({.text = "One"}, 1);
    EXPECT_FALSE(arrow->visible());

    hint->show({.text = "Two"}, frame);
    EXPECT_EQ(hint->requireLayoutItem<TextField>("bubble.dialogLabel")->text(), "One");
    EXPECT_LT(hint->alpha(), 1);
    hint->show({.text = "Two"}, 1);
    EXPECT_EQ(hint->requireLayoutItem<TextField>("bubble.dialogLabel")->text(), "Two");

    hint->leave();
    EXPECT_TRUE(hint->visible());
    world.pass(0.3);
    EXPECT_TRUE(hint->isDisposed());
}

TEST(TutorialHint, pointsAtANewPotAndNotAtItsSparkles)
{
    RoomWorld world("level 5");
    world.enter();
    const auto pot = world.find<PlantPot>("plantPot");
    const double height = shownBounds(pot, CountedParts::shown).height;
    pot->celebrate();
    world.pass(0.2);
    EXPECT_NEAR(shownBounds(pot, CountedParts::shown).height, height, 10) << "It breathes.";
}
