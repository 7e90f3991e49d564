#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/puppeteer/components/SpriteComponent.h"
#include "corvex/ui/puppeteer/Puppet.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/UiTest.h"

#include <cstdlib>
#include <filesystem>

using namespace corvex;

/// To look at them: PICTURES=folder ./test ShippedPuppets
TEST(ShippedPuppets, playAllTheirAnimationsWithAllTheirPictures)
{
    const char* pictures = std::getenv("PICTURES");
    TestUi ui(pictures ? HeadlessGame::Graphics::real : HeadlessGame::Graphics::none);
    ui.stage->setColor(0x8CC95A);
    const std::filesystem::path content = packedContent();
    ui.openContent();

    for (const auto& entry : std::filesystem::recursive_directory_iterator(content / "assets/animations")) {
        if (entry.path().extension() != ".pup")
            continue;
        const std::string path = entry.path().lexically_relative(content);
        bool isLoaded = false;
        AssetManager::instance()->load(ui.stage, {path}, {.onLoaded = unowned([&] { isLoaded = true; })});
        ui.device.runUntil([&] { return isLoaded; });
        const auto data = AssetManager::instance()->getAsset<PuppetData>(path);
        EXPECT_EQ(data->key(), entry.path().stem());

        auto puppet = make<Puppet>(data);
        ui.device.runUntil([&] { return puppet->puppetReady() || !puppet->loadError().empty(); });
        ASSERT_EQ(puppet->loadError(), "");
        puppet->setX(400);
        puppet->setY(800);
        ui.stage->addChild(puppet);
        for (const Ref<const Animation>& animation : data->animations()) {
            puppet->play(animation->name());
            for (int frame = 0; frame <= animation->frameCount(); ++frame) {
                puppet->update(1000 / Puppet::DEFAULT_FRAMES_PER_SECOND);
                if (pictures && frame == animation->frameCount() / 3) {
                    ui.run(20);
                    ui.savePicture(concat({pictures, "/", data->key(), "_", animation->name(), ".png"}));
                }
            }
            for (const Animation::Track& track : animation->tracks()) {
                const bool isPicture =
                    data->componentMap()->getComponentForKey(track.componentName)->kind == ComponentData::sprite;
                EXPECT_EQ(isPicture, puppet->getComponent<SpriteComponent>(track.componentName) != nullptr)
                    << path << " " << animation->name() << ": " << track.componentName;
            }
        }
        puppet->removeFromParent(Then::dispose);
    }
}
