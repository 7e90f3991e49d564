#include "tests/support/GameProgram.h"

#include "tests/support/ProjectFiles.h"
#include "tests/support/TestDevice.h"

#include <csignal>
#include <filesystem>
#include <sys/wait.h>

namespace zezuvuro {

using namespace base;
namespace files = std::filesystem;

GameProgram::GameProgram()
    : folder(device::TestDevice::newFolder())
    , data(folder + "/data/com.zezuvuro.game")
    , downloads(data + "/storage/downloads")
{
    files::create_directory(folder + "/build");
    files::create_directory_symlink(packedContent(), folder + "/build/content");
    files::create_directory_symlink(projectFile("content"), folder + "/content");
}

GameProgram::~GameProgram()
{
    waitForEnd();
    files::remove_all(folder);
}

void GameProgram::start(const std::string& options)
{
    waitForEnd();
    output.clear();
    const std::string program = files::read_symlink("/proc/self/exe").replace_filename("zezuvuro-game");
    const std::string command = concat(
        {"echo $$; cd '", folder, "' && XDG_DATA_HOME=\"$PWD/data\" XDG_CACHE_HOME=\"$PWD/cache\" exec setsid \"",
            program, "\" ", options, " 2>&1"});
    _process = popen(command.c_str(), "re");
    if (!_process)
        throw Error("Cannot start ", program, ".");
    _processGroup = std::stoi(readLine());
    output.clear();
}

void GameProgram::waitForLine(std::string_view text)
{
    for (std::string line; (line = readLine()).find(text) == line.npos;)
        if (line.empty())
            throw Error("The game has ended without writing \"", text, "\":\n", output);
}

void GameProgram::signalBoth(int signal)
{
    if (_process)
        ::kill(-_processGroup, signal);
}

std::string GameProgram::readLine()
{
    std::string line;
    for (int letter; _process && !line.ends_with('\n') && (letter = std::fgetc(_process)) != EOF;)
        line += static_cast<char>(letter);
    output += line;
    return line;
}

int GameProgram::waitForEnd()
{
    while (!readLine().empty()) {
    }
    const int status = _process ? pclose(std::exchange(_process, nullptr)) : -1;
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

void GameProgram::forgetDownloads()
{
    waitForEnd();
    files::remove_all(downloads);
    files::remove_all(data + "/cache");
}

} // namespace zezuvuro
