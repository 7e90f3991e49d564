#include "tests/support/UiTest.h"

#include "base/Json.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/Corvex.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "device/Image.h"
#include "stage/Texture.h"

namespace corvex {

TestUi::TestUi(Graphics graphics) : HeadlessGame(graphics)
{
    GameLoop::instance();
    ObjectConstructor::instance();
    LayoutManager::instance();
    AssetManager::instance()->initialize();
    screens = ScreenManager::instance();
    screens->init(stage, Corvex::properties().screenLayers);
    GameLoop::instance()->addUpdateable(screens);
}

void TestUi::tick(double millis)
{
    device.manualClock->advance(millis);
    device.timers->runDue();
}

void TestUi::tickFor(double seconds)
{
    for (double passed = 0; passed < seconds * 1000; passed += 25)
        tick(25);
}

void TestUi::addTexture(const std::string& name, int width, int height)
{
    device::Image pixels{width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width * height * 4), 255)};
    AssetManager::instance()->addAsset(name, make<Texture>(std::move(pixels)));
}

void TestUi::addLayouts(std::string_view json)
{
    StaticDataManager::instance()->addStaticData(parseJson(json), {{"", staticDataClass<LayoutData>}});
}

Ref<SpriteBase> TestUi::build(std::string_view item)
{
    static const std::string classType = "\"classType\": \"";
    std::string json(item);
    for (std::size_t at = 0; (at = json.find(classType, at)) != json.npos;) {
        at += classType.size();
        const std::string name = json.substr(at, json.find('"', at) - at);
        if (name == "Sprite")
            json.replace(at, name.size(), "com.zezuzudedodoruvazu.corvex.ui.SpriteBase");
        else if (name.find('.') == name.npos)
            json.insert(at, "com.zezuzudedodoruvazu.corvex.ui.widget.");
    }
    addLayouts(concat({"{\"test\": {\"layout\": ", json, "}}"}));
    return as<SpriteBase>(LayoutManager::instance()->createLayout("test"));
}

void TestUi::resize(int width, int height)
{
    stage->setStageSize(width, height);
    Corvex::properties().setStageSize(width, height, width, height);
    globalEvents()->dispatch("resize");
}

} // namespace corvex
