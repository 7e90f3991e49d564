#include "base/Convert.h"
#include "base/Error.h"
#include "base/Json.h"
#include "corvex/Corvex.h"
#include "tests/support/TestDevice.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/backend/LocalBackend.h"

#include <benchmark/benchmark.h>

#include <thread>

using namespace zezuvuro;

namespace {

/// A game that has loaded its player from a backend in a process of its own.
struct PlayingGame {
    PlayingGame() : packed(device.folder + "/content"), backend(pack(packed))
    {
        backend.access().use();
        const Value player = ask("service/getUserData", Value::record({{"multiplePromos", true}}));
        Backend::instance()->setSessionKey(toText(player["user"]["sessionKey"]));
    }
    LocalBackend pack(const std::string& folder)
    {
        if (std::system(("tools/pack " + folder).c_str()) != 0)
            throw Error("The content cannot be packed.");
        return LocalBackend(device.folder + "/players", folder);
    }
    /// From the call to the reply in the game's hands.
    Value ask(const std::string& service, const Value& params)
    {
        Value reply, all = params.copy();
        all.set("platform", "android");
        all.set("platformId", "me");
        Backend::instance()->request(service, all,
            unowned([&](const Response& response) { reply = response.params(); }),
            unowned([](const Response& response) { throw Error(*response.error()); }));
        while (reply.isAbsent()) {
            std::this_thread::sleep_for(std::chrono::microseconds(50)); // Else it keeps the transfer thread waiting.
            device.http->poll();
        }
        return reply;
    }

    device::TestDevice device;
    Runtime runtime{&device};
    std::string packed;
    LocalBackend backend;
};

void settings_reply(benchmark::State& state)
{
    PlayingGame game;
    for (auto _ : state)
        game.ask("service/getGameSettings", Value::record({{"language", "en"}}));
}
BENCHMARK(settings_reply)->Unit(benchmark::kMillisecond)->UseRealTime();

/// A record of 300 KB, until it is on the disk.
void save_record(benchmark::State& state)
{
    PlayingGame game;
    Value tiles = Value::list();
    while (toJson(tiles).size() < 300'000)
        for (int i = 0; i < 500; ++i)
            tiles.push(Value::record({{"id", i}, {"type", "decoration"}, {"hash", "3nybhbi3iqa8ino29wqQcBydtNk="}}));
    const Value params = Value::record({{"userData", toJson(Value::record({{"tiles", tiles}}))}});
    for (auto _ : state)
        game.ask("service/saveUserData", params);
}
BENCHMARK(save_record)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
