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

TestUi::TestUi()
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
    machine.manualClock->advance(millis);
    machine.timers->runDue();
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
    std::string json(item);
    for (std::size_t at = 0; (at = json.find("\"Sprite\"", at)) != json.npos;)
        json.replace(at, 8, "\"com.zezuzudedodoruvazu.corvex.ui.SpriteBase\"");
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
