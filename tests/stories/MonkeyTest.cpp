#include "tests/support/Monkey.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/data/LayoutData.h"
#include "tests/support/Phone.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/SlowWorkers.h"
#include "zezuvuro/data/static/Definition.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <iostream>
#include <sstream>

using namespace zezuvuro;

namespace {

std::string readFile(const std::string& path)
{
    std::ifstream file(path);
    if (!file)
        throw Error("There is no file ", path, ".");
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
}

std::vector<std::string> readLines(const std::string& path)
{
    std::istringstream text(readFile(path));
    std::vector<std::string> lines;
    for (std::string line; std::getline(text, line);)
        lines.push_back(line);
    return lines;
}

/// "new" for a new player with the lessons, "lessons 9" for an empty farm at level 9 whose lessons are still to come,
/// "played 5" for one that the play-through has brought to level 5, "worn" for one where everything waits for the
/// player, or the level of a farm that has everything.
ScreenWorld::Options farmFor(const std::string& name)
{
    if (name == "new")
        return {.hasTutorials = true};
    if (name.starts_with("lessons "))
        return {.farm = "build mill\nlevel " + name.substr(name.find(' ')), .hasTutorials = true};
    if (name.starts_with("played "))
        return {.playedFarm = "level" + name.substr(name.find(' ') + 1), .hasTutorials = true};
    if (name == "worn")
        return {.farm = readFile(projectFile("tools/farms/worn.farm"))};
    const std::string farm = readFile(projectFile("tools/farms/everything.farm"));
    return {.farm = concat({"level ", name, farm.substr(farm.find('\n', farm.find("level ")))})};
}

/// The layouts of screens and dialogs, but for those that others only build on.
std::set<std::string> allScreens()
{
    std::set<std::string> bases, screens;
    const std::vector<Ref<LayoutData>> layouts = allDefinitions<LayoutData>();
    for (const Ref<LayoutData>& layout : layouts)
        bases.insert(layout->getSubLayouts().begin(), layout->getSubLayouts().end());
    const Ref<ObjectConstructor> classes = ObjectConstructor::instance();
    for (const Ref<LayoutData>& layout : layouts) {
        const Value root = LayoutData::getLayoutData(layout->key())->rawData();
        const ClassInfo* info = classes->find(toText(root["classType"]));
        if (info && info->isA(classes->of<ScreenBase>()) && !bases.contains(layout->key()))
            screens.insert(layout->key());
    }
    return screens;
}

/// tools/monkey sets these variables for its long runs.
std::string setting(const char* name, std::string usual = "")
{
    const char* text = std::getenv(name);
    return text ? text : std::move(usual);
}

} // namespace

TEST(Monkey, findsNothingThatBreaks)
{
    const std::string seed = setting("MONKEY_SEED", "1"), farm = setting("MONKEY_FARM", "10");
    std::cout << "The monkey plays with seed " << seed << " on the farm \"" << farm << "\"." << std::endl;
    constexpr std::string_view onPhone = "phone ";
    Phone phone;
    ScreenWorld::Options world =
        farm.starts_with(onPhone) ? phone.with(farmFor(farm.substr(onPhone.size()))) : farmFor(farm);
    if (!setting("MONKEY_SLOW").empty())
        world.beforeStart = [first = world.beforeStart, seed](ScreenWorld& started) {
            if (first)
                first(started);
            started.device.workers = make<device::SlowWorkers>(std::stoi(seed));
        };
    world.backend = make<InProcessBackend>();
    world.backend->nowMillis += std::stoi(seed) % 30 * 86400e3; // Contests and quest chains have their days.
    Monkey monkey({.world = world, .seed = unsigned(std::stoi(seed)), .logFile = setting("MONKEY_LOG")});
    if (const std::string file = setting("MONKEY_REPLAY"); !file.empty())
        monkey.replay(readLines(file));
    else
        monkey.play(std::stoi(setting("MONKEY_STEPS", "100")));
    monkey.checkFarm();

    for (const auto& [screen, steps] : monkey.seenScreens())
        std::cout << "Seen: " << screen << " " << steps << "\n";
    for (const std::string& screen : allScreens())
        if (!monkey.builtLayouts().contains(screen))
            std::cout << "Not opened: " << screen << "\n";
}
