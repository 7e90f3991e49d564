#include "tests/support/UiTest.h"

#include "base/Json.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/Corvex.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/puppet/PuppetData.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/utils/Localization.h"
#include "device/Image.h"
#include "stage/Texture.h"
#include "tests/support/ProjectFiles.h"
#include "zezuvuro/start/CustomObjectConstructorCore.h"

#include <filesystem>
#include <fstream>

namespace corvex {

namespace {

std::string readFile(const std::filesystem::path& path)
{
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

/// Of all files with this ending, in the order of their names.
std::vector<std::filesystem::path> findFiles(const std::string& folder, std::string_view extension)
{
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == extension)
            files.push_back(entry.path());
    std::ranges::sort(files);
    return files;
}

} // namespace

TestUi::TestUi(Graphics graphics) : HeadlessGame(graphics)
{
    GameLoop::instance();
    ObjectConstructor::instance();
    LayoutManager::instance();
    PuppetData::registerFiles();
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

std::vector<std::string> TestUi::openContent()
{
    const std::string folder = projectFile("content");
    device.resources = make<device::Folder>(packedContent()); // Only there are the sprites in atlases.
    runtime.provide<ObjectConstructor>(make<zezuvuro::CustomObjectConstructorCore>());
    Corvex::properties().addContentScale(1, 800, "mobile", "hd");
    Corvex::properties().updateContentScale();

    Value texts = Value::record();
    for (const auto& [id, languages] : parseJson(readFile(folder + "/embedded/texts.json")).entries())
        texts.set(id, languages["en"]);
    for (const auto& file : findFiles(folder + "/texts/en", ".json"))
        for (const auto& [id, text] : parseJson(readFile(file)).entries())
            texts.set(id, text);
    Localization::setDictionary(make<LocalizationData>("localization", Value::record({{"dictionary", texts}})));

    std::vector<std::string> names;
    for (const auto& file : findFiles(folder, ".layout"))
        for (const std::string& name : StaticDataManager::instance()->addStaticData(
                 parseJson(readFile(file)), {{"", staticDataClass<LayoutData>}}))
            names.push_back(name);
    return names;
}

Ref<DisplayObject> TestUi::load(const std::string& layout)
{
    bool isOver = false;
    std::string failure;
    LayoutManager::instance()->preload({layout},
        {.onLoaded = unowned([&] { isOver = true; }),
            .onError = unowned([&](const std::vector<device::FailedFile>& failed) {
                isOver = true;
                for (const device::FailedFile& file : failed)
                    failure += file.id + ": " + file.error + " ";
            })});
    device.runUntil([&] { return isOver; });
    if (!failure.empty())
        throw Error("Layout \"", layout, "\": ", failure);
    Ref<DisplayObject> root = LayoutManager::instance()->createLayout(layout);
    LayoutManager::instance()->decrementLayoutReferences(layout);
    return root;
}

} // namespace corvex
