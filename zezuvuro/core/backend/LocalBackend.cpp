#include "zezuvuro/core/backend/LocalBackend.h"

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
    return {textOrThrow(access, "address"), textOrThrow(access, "backendSecret"), textOrThrow(access, "giftBoxSecret"),
        access["services"].isRecord() ? access["services"] : Value::record()};
}

void BackendAccess::use() const
{
    corvex::CorvexProperties& properties = corvex::Corvex::properties();
    corvex::PlatformProperties& platform = corvex::Corvex::platformProperties();
    properties.backendBaseUrl = address;
    platform.backendSecret = backendSecret;
    platform.giftBoxSecret = giftBoxSecret;

    properties.quentaUrl = textOr(services, "quentaUrl", "");
    properties.quentaAppId = textOr(services, "quentaAppId", "");
    properties.quentaAppSecret = textOr(services, "quentaAppSecret", "");
    properties.purchasesSetupData = Value::record({{"publicKey", textOr(services, "publicKey", "")}});
    platform.socialPlatformAppKey = textOr(services, "socialPlatformAppKey", "");
    platform.platformAppId = textOr(services, "platformAppId", "");
    platform.platformAppUrl = textOr(services, "platformAppUrl", "");
    platform.newVersionUrl = textOr(services, "newVersionUrl", "");
    for (const auto& [key, setting] : services["gameSettings"].entries())
        properties.gameSettings.set(key, setting);
}

LocalBackend::LocalBackend(
    const std::string& dataFolder, const std::string& contentFolder, const std::string& friendsAccess)
    : _arguments{programBesideThisOne("zezuvuro-backend"), "--for-game", "--content", contentFolder}
{
    if (!dataFolder.empty())
        _arguments.insert(_arguments.end(), {"--data", dataFolder});
    if (!friendsAccess.empty())
        _arguments.insert(_arguments.end(), {"--friend", friendsAccess});
    start();
}

LocalBackend::~LocalBackend()
{
    stop();
}

bool LocalBackend::isRunning()
{
    if (_process != 0 && ::waitpid(_process, nullptr, WNOHANG) != 0)
        _process = 0;
    return _process != 0;
}

void LocalBackend::reviveIfEnded()
{
    if (isRunning())
        return;
    stop();
    start();
    try {
        access().use();
    } catch (const Error&) {
        stop(); // It may still be on its way out, and the next call must not take it for running.
        throw;
    }
}

void LocalBackend::start()
{
    const std::string& program = _arguments.front();
    std::vector<char*> pointers;
    for (std::string& argument : _arguments)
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
        _process = 0;
        stop();
        throw Error("Cannot start \"", program, "\": ", std::strerror(failure), ".");
    }
}

void LocalBackend::stop()
{
    for (int* file : {&_life, &_output})
        if (*file >= 0)
            ::close(std::exchange(*file, -1));
    while (_process != 0 && ::waitpid(_process, nullptr, 0) < 0 && errno == EINTR)
        ;
    _process = 0;
    _access = {};
}

const BackendAccess& LocalBackend::access()
{
    if (!_access.address.empty())
        return _access;
    std::string line;
    char byte;
    ssize_t count;
    while ((count = ::read(_output, &byte, 1)) > 0 || (count < 0 && errno == EINTR)) {
        if (count > 0 && byte == '\n') {
            if (const Value failure = parseJson(line)["error"]; failure.isText())
                throw Error(failure.text());
            return _access = BackendAccess::read(line);
        }
        if (count > 0)
            line += byte;
    }
    throw Error("\"", _arguments.front(), "\" ended before it was ready.");
}

} // namespace zezuvuro
