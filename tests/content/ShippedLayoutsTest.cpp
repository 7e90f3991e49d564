#include "base/Json.h"
#include "corvex/core/AudioManager.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/dialog/DialogBase.h"
#include "tests/support/inLanguage.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/ScreenWorld.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace zezuvuro {

namespace {

namespace fs = std::filesystem;

/// Relative to content/.
std::vector<std::string> layoutFiles()
{
    std::vector<std::string> files;
    for (const auto& entry : fs::recursive_directory_iterator(projectFile("content")))
        if (entry.path().extension() == ".layout")
            files.push_back(entry.path().lexically_relative(projectFile("content")));
    std::ranges::sort(files);
    return files;
}

std::vector<std::string> layoutsIn(const std::string& file)
{
    std::vector<std::string> names;
    for (const auto& [name, layout] : parseJson(device::readFile(projectFile("content/" + file))).entries())
        names.emplace_back(name.text());
    return names;
}

Ref<DisplayObject> build(ScreenWorld& world, const std::string& name)
{
    bool isLoaded = false;
    LayoutManager::instance()->preload({name}, {.onLoaded = unowned([&] { isLoaded = true; })});
    world.waitUntil([&] { return isLoaded; }, 2);
    Ref<DisplayObject> root = LayoutManager::instance()->createLayout(name);
    LayoutManager::instance()->decrementLayoutReferences(name);
    return root;
}

bool isForDevelopers(const std::string& file)
{
    return file.ends_with("cheats.layout");
}

/// A layout's author reads here what is wrong and where. To look at them: PICTURES=folder ./test ShippedLayouts
struct ShippedLayouts : testing::TestWithParam<std::string> {
    ScreenWorld world{{.environment = isForDevelopers(GetParam()) ? "dev" : "prod"}};
};

} // namespace

TEST_P(ShippedLayouts, canBeBuiltAndShownAndLeaveNothingBehind)
{
    world.log.allow("has an unfilled insert"); // No code fills these layouts here.
    Corvex::properties().debugMode = true;     // Reports keys that nobody reads.
    for (const std::string& name : layoutsIn(GetParam())) {
        SCOPED_TRACE(name);
        world.log.clear();
        Ref<DisplayObject> root = build(world, name);
        ASSERT_TRUE(root);
        if (const auto dialog = as<DialogBase>(root); dialog && name.ends_with("ButtonDialog"))
            dialog->setup({.titleStringId = "Sold out!",
                .contentStringId = "The dairy has no more cheese. Shall we send a worker for milk?",
                .btnYesStringId = "Send",
                .btnNoStringId = "Later"});
        world.stage()->addChild(root);
        world.checkScreen(root);
        world.picture(name);
        EXPECT_FALSE(world.log.has("[WARNING][Layout")) << world.log.tail();

        const WeakRef<DisplayObject> watched = root;
        std::exchange(root, nullptr)->removeFromParent(Then::dispose);
        world.pass(0.05);
        EXPECT_FALSE(watched.lock()) << "Something still holds the disposed layout.";
    }
}

INSTANTIATE_TEST_SUITE_P(File, ShippedLayouts, testing::ValuesIn(layoutFiles()), [](const auto& test) {
    std::string name = fs::path(test.param).replace_extension().lexically_proximate("assets/layouts");
    std::erase(name, '.');
    std::ranges::replace_if(name, [](unsigned char c) { return !std::isalnum(c); }, '_');
    return name;
});

TEST(ShippedLayoutTexts, haveRoomInGerman)
{
    ScreenWorld world(inLanguage("de"));
    world.log.allow("has an unfilled insert");
    for (const std::string& file : layoutFiles())
        for (const std::string& name : isForDevelopers(file) ? std::vector<std::string>() : layoutsIn(file)) {
            SCOPED_TRACE(name);
            const Ref<DisplayObject> root = build(world, name);
            world.stage()->addChild(root);
            world.checkScreen(root);
            root->removeFromParent(Then::dispose);
        }
}

TEST(ShippedLayoutNames, standOnlyOnce)
{
    std::map<std::string, std::string> fileOfName;
    for (const std::string& file : layoutFiles())
        for (const std::string& name : layoutsIn(file))
            EXPECT_TRUE(fileOfName.emplace(name, file).second) << name << " in " << file << " and " << fileOfName[name];
}

} // namespace zezuvuro
