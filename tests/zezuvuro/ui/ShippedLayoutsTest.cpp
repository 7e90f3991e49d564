#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/AudioManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/dialog/DialogBase.h"
#include "tests/support/FailureRecorder.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/UiTest.h"

#include <cstdlib>

using namespace corvex;

/// A layout's author reads here what is wrong and where. To look at them: PICTURES=folder ./test ShippedLayouts
TEST(ShippedLayouts, canAllBeBuilt)
{
    const char* pictures = std::getenv("PICTURES");
    TestUi ui(pictures ? HeadlessGame::Graphics::real : HeadlessGame::Graphics::none);
    ui.stage->setColor(0x8CC95A);
    Corvex::properties().debugMode = true; // Reports keys that nobody reads.
    const std::vector<std::string> names = ui.openContent(projectFile("content"));
    const Ref<DisplayObject> commonAssets = ui.load("commonAssets"); // The game holds these all the time.
    const Ref<DisplayObject> mapAssets = ui.load("mapAssets");
    const Ref<DisplayObject> startAssets = ui.load("startAssets");

    for (const std::string& name : names) {
        LogRecorder log;
        FailureRecorder failures;
        try {
            const Ref<DisplayObject> root = ui.load(name);
            ASSERT_TRUE(root) << name;
            if (Ref<DialogBase> dialog = as<DialogBase>(root))
                dialog->setup({.titleStringId = "Sold out!",
                    .contentStringId = "The dairy has no more cheese. Shall we send a worker for milk?",
                    .btnYesStringId = "Send",
                    .btnNoStringId = "Later"});
            ui.stage->addChild(root);
            ui.run(100);
            if (pictures)
                ui.savePicture(concat({pictures, "/", name, ".png"}));
            root->removeFromParent(Then::dispose);
        } catch (const Error& error) {
            ADD_FAILURE() << error.message();
        }
        for (const char* level : {"[ERROR]", "[WARNING]"})
            for (std::size_t at = 0; (at = log.text().find(level, at)) != std::string::npos; ++at)
                ADD_FAILURE() << log.text().substr(at, log.text().find('\n', at) - at);
        for (const std::string& message : failures.messages)
            ADD_FAILURE() << name << ": " << message;
    }
}

TEST(ShippedLayouts, leaveNothingBehindHoweverOftenTheyAreOpened)
{
    TestUi ui;
    const std::vector<std::string> names = ui.openContent(projectFile("content"));
    const Ref<DisplayObject> commonAssets = ui.load("commonAssets");
    const Ref<DisplayObject> mapAssets = ui.load("mapAssets");
    const Ref<DisplayObject> startAssets = ui.load("startAssets");
    const Ref<AssetReference> pictures =
        AssetManager::instance()->getAssetReference("assets/textures/<platform>/ui.png");

    for (const std::string& name : names) {
        const Ref<DisplayObject> root = ui.load(name);
        root->dispose();
        if (!as<ScreenBase>(root))
            continue;
        auto openAndClose = [&] {
            auto screen = as<ScreenBase>(ui.load(name));
            ui.screens->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, screen);
            ui.tickFor(0.5);
            ui.screens->popScreen(ScreenManager::SCREEN_LAYER_DIALOG);
            ui.tickFor(0.5);
        };
        openAndClose();
        const Ref<AudioManager> audio = AudioManager::instance();
        const ObjectWatch watch;
        const int users = pictures->count();
        for (int i = 0; i < 20; ++i)
            openAndClose();
        audio->stopAllSounds(); // They may go on without the screen that started them.
        ui.device.sound->poll();
        EXPECT_EQ(watch.report(), "") << name;
        EXPECT_EQ(pictures->count(), users) << name;
    }
}
