#include "zezuvuro/core/LocalBackend.h"

#include "base/Convert.h"
#include "base/Error.h"
#include "base/Json.h"
#include "corvex/Corvex.h"

#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace zezuvuro {

using namespace base;

namespace {

struct Pipe {
    Pipe()
    {
        int ends[2];
        // Other programs that the game starts must not get hold of it: the backend would live on with them.
        if (::pipe2(ends, O_CLOEXEC) != 0)
            throw Error("Cannot talk to the backend: ", std::strerror(errno), ".");
        readingEnd = ends[0];
        writingEnd = ends[1];
    }
    int readingEnd;
    int writingEnd;
};

std::string programBesideThisOne(const char* name)
{
    return (std::filesystem::read_symlink("/proc/self/exe").parent_path() / name).string();
}

} // namespace

BackendAccess BackendAccess::read(std::string_view json)
{
    const Value access = parseJson(json);
    return {textOrThrow(access, "address"), textOrThrow(access, "backendSecret"), textOrThrow(access, "giftBoxSecret")};
}

void BackendAccess::use() const
{
    corvex::Corvex::properties().backendBaseUrl = address;
    corvex::Corvex::platformProperties().backendSecret = backendSecret;
    corvex::Corvex::platformProperties().giftBoxSecret = giftBoxSecret;
}

LocalBackend::LocalBackend(const std::string& dataFolder, const std::string& contentFolder)
{
    const std::string program = programBesideThisOne("zezuvuro-backend");
    std::vector<std::string> arguments{program, "--for-game", "--content", contentFolder};
    if (!dataFolder.empty())
        arguments.insert(arguments.end(), {"--data", dataFolder});
    std::vector<char*> pointers;
    for (std::string& argument : arguments)
        pointers.push_back(argument.data());
    pointers.push_back(nullptr);

    const Pipe life, output;
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, life.readingEnd, STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&files, output.writingEnd, STDOUT_FILENO);
    const int failure = ::posix_spawn(&_process, program.c_str(), &files, nullptr, pointers.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    ::close(life.readingEnd);
    ::close(output.writingEnd);
    _life = life.writingEnd;
    _output = output.readingEnd;
    if (failure != 0) {
        ::close(_life);
        ::close(_output);
        throw Error("Cannot start \"", program, "\": ", std::strerror(failure), ".");
    }
}

LocalBackend::~LocalBackend()
{
    ::close(_life);
    ::close(_output);
    while (::waitpid(_process, nullptr, 0) < 0 && errno == EINTR)
        ;
}

const BackendAccess& LocalBackend::access()
{
    if (!_access.address.empty())
        return _access;
    std::string line;
    char byte;
    ssize_t count;
    while ((count = ::read(_output, &byte, 1)) > 0 || (count < 0 && errno == EINTR)) {
        if (count > 0 && byte == '\n')
            return _access = BackendAccess::read(line);
        if (count > 0)
            line += byte;
    }
    throw Error("The backend has not started. It says why on the terminal.");
}

} // namespace zezuvuro
