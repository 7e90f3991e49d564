#include "backend/FarmClock.h"
#include "backend/Relay.h"
#include "backend/Server.h"
#include "backend/Services.h"
#include "base/Convert.h"
#include "base/Error.h"
#include "base/inside.h"
#include "base/Json.h"
#include "device/Folder.h"
#include "embedded/backendHelp.h"

#include <arpa/inet.h>
#include <csignal>
#include <filesystem>
#include <ifaddrs.h>
#include <iostream>
#include <malloc.h>
#include <net/if.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

using namespace backend;
using base::concat;
using base::Error;

namespace {

struct Options {
    std::string host = "127.0.0.1";
    int port = 8080;
    std::string data;
    std::string content;
    /// A game has started this process. It takes a free port and writes one line of JSON: how to get in, or the "error"
    /// that kept it from starting. It ends when its input does, which happens even if the game crashes.
    bool isForGame = false;
    /// The access.json of the friend's backend that keeps this game's farm.
    std::string friends;
    bool trustsSocialIds = false;
    std::optional<StoreKey> storeKey;
};

/// Of this machine in its networks; empty without one.
std::string addressesOfThisMachine()
{
    std::string all;
    ifaddrs* networks = nullptr;
    if (getifaddrs(&networks) != 0)
        return all;
    for (const ifaddrs* network = networks; network; network = network->ifa_next) {
        char text[INET_ADDRSTRLEN] = {};
        if (!network->ifa_addr || network->ifa_addr->sa_family != AF_INET || (network->ifa_flags & IFF_LOOPBACK))
            continue;
        const auto* address = reinterpret_cast<const sockaddr_in*>(network->ifa_addr);
        inet_ntop(AF_INET, &address->sin_addr, text, sizeof text);
        all += all.empty() ? text : concat({" or ", text});
    }
    freeifaddrs(networks);
    return all;
}

void readAddress(std::string_view address, Options& options)
{
    const std::size_t colon = address.rfind(':');
    options.host = address.substr(0, colon);
    std::erase(options.host, '['); // An IPv6 address may stand in brackets.
    std::erase(options.host, ']');
    options.port = colon == address.npos ? 0 : base::toInt32(base::textToNumber(address.substr(colon + 1)));
    if (options.port <= 0 || options.port > 65535)
        throw Error("--address needs a port behind the host, as in ", options.host, ":8080.");
    if (options.host.empty())
        throw Error("--address needs a host before the port. This machine has ", addressesOfThisMachine(), ".");
    if (options.host == "0.0.0.0" || options.host == "::")
        throw Error("Nobody finds a backend by the address ", options.host, ". This machine has ",
            addressesOfThisMachine(), ".");
}

Options readOptions(int count, char** arguments)
{
    Options options;
    options.data = device::userFolder("XDG_DATA_HOME", ".local/share") + "/com.zezuvuro.game/backend";
    for (int i = 1; i < count; ++i) {
        const std::string_view name = arguments[i];
        if (name == "--for-game") {
            options.isForGame = true;
            options.port = 0;
            continue;
        }
        if (name == "--trust-social-ids") {
            options.trustsSocialIds = true;
            continue;
        }
        const std::string value = i + 1 < count ? arguments[++i] : "";
        if (name == "--address" && !value.empty()) {
            readAddress(value, options);
        } else if (name == "--data" && !value.empty()) {
            options.data = value;
        } else if (name == "--content" && !value.empty()) {
            options.content = value;
        } else if (name == "--friend" && !value.empty()) {
            options.friends = value;
        } else if (name == "--store-key" && !value.empty()) {
            options.storeKey.emplace(value);
        } else {
            throw Error("I do not understand \"", name, "\". --help tells what there is.");
        }
    }
    return options;
}

std::string addressOf(const Options& options, const Server& server)
{
    const bool isIpv6 = options.host.find(':') != options.host.npos;
    return concat({"http://", isIpv6 ? "[" + options.host + "]" : options.host, ":", server.port(), "/"});
}

/// What a game needs to play here.
std::string describeAccess(const Options& options, const Server& server, const Secrets& secrets)
{
    const std::string storeKey = options.storeKey ? options.storeKey->base64() : "";
    return toJson(base::Value::record({{"address", addressOf(options, server)}, {"backendSecret", secrets.backend},
        {"giftBoxSecret", secrets.giftBox}, {"services", base::Value::record({{"publicKey", storeKey}})}}));
}

void waitForGame()
{
    char byte;
    while (::read(STDIN_FILENO, &byte, 1) > 0)
        ;
    ::alarm(3); // Ends this process if a request hangs: the closed game waits for it, and keeps the next start out.
}

void waitForSignal(const sigset_t& signals)
{
    int signal = 0;
    sigwait(&signals, &signal);
}

/// A game's backend outlasts the signals that end the game (Ctrl-C, logging out, a closed terminal), so that it still
/// gets the last save.
sigset_t blockSignals(const Options& options)
{
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGINT);
    sigaddset(&signals, SIGTERM);
    if (options.isForGame)
        sigaddset(&signals, SIGHUP);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
    return signals;
}

/// It has nothing to finish when the game ends.
void relay(const Options& options)
{
    blockSignals(options);
    const std::string invitation = device::readFile(options.friends);
    base::Value access;
    const std::string address = base::inside(options.friends, [&] {
        access = base::parseJson(invitation);
        return textOrThrow(access, "address");
    });
    Content content(options.content);
    Relay friends(address, content);
    Server server(std::bind_front(&Relay::answer, &friends), content, options.host, options.port);
    access.set("address", addressOf(options, server));
    std::cout << toJson(access) << std::endl;
    std::thread([] {
        waitForGame();
        std::_Exit(EXIT_SUCCESS);
    }).detach();
    server.run();
}

void serve(const Options& options)
{
    const sigset_t signals = blockSignals(options);
    ::umask(S_IRWXG | S_IRWXO);
    std::error_code failure;
    if (std::filesystem::create_directories(options.data, failure); failure)
        throw StorageError(options.data, failure.message());
    PlayerStore players(options.data + "/players.db");
    Content content(options.content);
    Services services(players, content, FarmClock(players.database()));
    services.trustsSocialIds = options.trustsSocialIds;
    services.storeKey = options.storeKey;
    Server server(std::bind_front(&Services::answer, &services), content, options.host, options.port);

    const std::string access = describeAccess(options, server, players.secrets());
    if (options.isForGame) {
        std::cout << access << std::endl;
    } else {
        const std::string file = options.data + "/access.json";
        if (!std::filesystem::exists(file)
            || device::readFile(file) != access) // A full disk is no reason not to start.
            device::writeFile(file, access);
        std::cout << "Listening at " << options.host << ":" << server.port() << ". Players are kept in " << options.data
                  << "." << std::endl;
    }
    std::thread end([&] {
        options.isForGame ? waitForGame() : waitForSignal(signals);
        server.stop();
    });
    server.run();
    end.join();
}

} // namespace

int main(int count, char** arguments)
{
    // Requests are answered one after the other, but by many threads, and each would keep the most that it ever needed.
    mallopt(M_ARENA_MAX, 1);
    std::signal(SIGXFSZ, SIG_IGN); // A limit for the size of files is then a full disk.
    if (count == 2 && std::string_view(arguments[1]) == "--help") {
        std::cout.write(reinterpret_cast<const char*>(backendHelp), sizeof backendHelp);
        return EXIT_SUCCESS;
    }
    Options options;
    try {
        options = readOptions(count, arguments);
        options.friends.empty() ? serve(options) : relay(options);
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        if (options.isForGame)
            std::cout << toJson(base::Value::record({{"error", error.what()}})) << std::endl;
        else
            std::cerr << "Backend: " << error.what() << std::endl;
        return EXIT_FAILURE;
    }
}
