#include "base/Json.h"
#include "corvex/utils/Debugger.h"
#include "tests/support/FarmScript.h"
#include "tests/support/GameContent.h"

#include <chrono>
#include <fstream>
#include <iostream>
#include <sstream>

using namespace zezuvuro;

namespace {

constexpr const char* help =
    R"(tools/farm SCRIPT          plays the script on a new player's farm, and writes the record that would be saved
tools/farm SCRIPT RECORD   begins with the record in that file

The script ends now: what it planted an hour before its end has grown for an hour. It does, one thing a line:
)";

std::string readFile(const char* path)
{
    std::ifstream file(path);
    if (!file)
        throw Error("Cannot read \"", path, "\".");
    std::stringstream text;
    text << file.rdbuf();
    return text.str();
}

double nowMillis()
{
    using namespace std::chrono;
    return static_cast<double>(duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
}

struct Printer : FailureReporter {
    void onFailure(const Error& error) override { std::cerr << error.message() << "\n"; }
};

void play(const std::string& script, const Value& record)
{
    SmallWorld world(GameContent::read().settings);
    const Printer printer;
    CoreEngine::setCurrentTime({nowMillis() - FarmScript::duration(script) * 1000});
    world.load(record);
    FarmScript::run(world, script);
    std::cout << toJson(world.player->serialize()) << "\n";
}

} // namespace

int main(int count, char** arguments)
{
    if (count < 2 || count > 3 || arguments[1][0] == '-') {
        std::cout << help << FarmScript::help();
        return count > 1;
    }
    try {
        Debugger::enabled = false; // The record goes to the same place.
        play(readFile(arguments[1]),
            count > 2 ? parseJson(readFile(arguments[2])) : GameContent::read().newPlayer.copy());
        return 0;
    } catch (const Error& error) {
        std::cerr << arguments[1] << ": " << error.message() << "\n";
        return 1;
    }
}
