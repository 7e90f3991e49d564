#include "app/DemoScene.h"

#include "base/Json.h"
#include "corvex/Corvex.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/Engine.h"
#include "corvex/utils/Debugger.h"
#include "device/desktop/Desktop.h"
#include "device/Image.h"
#include "zezuvuro/data/static/GameDefinitions.h"

#include <cstdlib>
#include <cstring>
#include <fstream>
#include <iostream>

using namespace stage;

namespace {

constexpr const char* help = R"(./run                                 plays the game
./run --picture FILE --after SECONDS  runs without a window, writes a PNG of what it shows then, and ends
)";

struct Options {
    std::string picture;
    double seconds = 1;
};

Options readOptions(int count, char** arguments)
{
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view name = arguments[i];
        const char* value = i + 1 < count ? arguments[++i] : nullptr;
        if (name == "--picture" && value)
            options.picture = value;
        else if (name == "--after" && value && textToNumber(value) >= 0)
            options.seconds = textToNumber(value);
        else
            throw Error("I do not understand \"", name, "\". --help tells what there is.");
    }
    return options;
}

void loadContent(const device::Folder& files)
{
    zezuvuro::GameDefinitions::addSettings(parseJson(files.read("settings-en.json")));
    for (const char* name : {"mapItems", "scenery", "farm"})
        corvex::StaticDataManager::instance()->addStaticData(
            parseJson(files.read(concat({"assets/layouts/", name, ".layout"}))),
            {{"", corvex::staticDataClass<corvex::LayoutData>}});
}

void play(const Options& options)
{
    device::DesktopSettings settings{.app = {"com.zezuvuro.game", "Zezuvuro", "0.1"}, .resources = "build/content"};
    if (!options.picture.empty()) {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        settings.width = 800;
        settings.height = 1280;
    }
    device::Desktop device(settings);
    corvex::Runtime runtime(&device);
    corvex::CorvexProperties& properties = corvex::Corvex::properties();
    properties.debugMode = true;
    properties.debugVerbosity = corvex::Debugger::VERBOSITY_WARNING;
    properties.bgColor = 0x8CC95A;
    properties.addContentScale(1, 800, "mobile", "hd");
    const Ref<Display>& display = corvex::Corvex::current()->display();
    const auto engine = make<corvex::Engine>();
    corvex::Corvex::current()->start(engine);
    loadContent(*device.resources);
    engine->addChild(make<DemoScene>(device, display));

    const device::SteadyTime start = device.clock->steadyTime();
    while (!device.shouldQuit()) {
        device.round();
        if (options.picture.empty() || device.clock->steadyTime() - start < options.seconds * 1000)
            continue;
        std::ofstream file(options.picture, std::ios::binary);
        file << device::encodePng(display->takePicture());
        if (!file.flush())
            throw Error("Cannot write the picture ", options.picture, ".");
        break;
    }
}

} // namespace

int main(int count, char** arguments)
{
    if (count == 2 && std::strcmp(arguments[1], "--help") == 0) {
        std::cout << help;
        return EXIT_SUCCESS;
    }
    try {
        play(readOptions(count, arguments));
        return EXIT_SUCCESS;
    } catch (const Error& error) {
        std::cerr << error.message() << "\n";
        return EXIT_FAILURE;
    }
}
