#include "base/Text.h"
#include "tests/support/OtherPlayer.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <deque>

using namespace zezuvuro;

namespace {

/// Everybody has a name, an advert and a place in the contest, and follows and writes to somebody. The first player
/// has 50 followers, 20 of whom have written five messages.
std::deque<OtherPlayer> populate(int count)
{
    const auto backend = make<InProcessBackend>();
    std::deque<OtherPlayer> players;
    for (int i = 0; i < count; ++i) {
        OtherPlayer& player = players.emplace_back(backend, concat({"player ", i}), R"({"messagingPermission": 1})");
        player.record.set("level", 12);
        player.sell("bread", 2, 40, true);
        if (i == 0)
            continue;
        const int other = i <= 50 ? players.front().uid : player.uid - 1;
        player.ask("addFollower", {{"followingId", other}});
        for (int message = 0; message < (i <= 20 ? 5 : i > 50); ++message)
            player.write(other, "Lovely weather for the mint today, is it not?", message);
    }
    return players;
}

/// One round of the five requests whose tables grow with the number of players. The counters are the milliseconds of
/// each, with signing and reading the reply.
void social_services(benchmark::State& state)
{
    const std::deque<OtherPlayer> players = populate(static_cast<int>(state.range(0)));
    const Value allMail = Value::record({{"getConversations", "all"}});
    for (auto _ : state)
        for (const char* service :
            {"getUserByName", "getDeruvaDaze", "retrieveLeaderboard", "getFollowers", "updateConversations"}) {
            const auto start = std::chrono::steady_clock::now();
            const Value reply = players.front().ask(
                service, {{"profileName", "player 500"}, {"contestId", 0}, {"conversations", allMail}});
            benchmark::Counter& millis = state.counters[service];
            millis.flags = benchmark::Counter::kAvgIterations;
            millis.value += std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
            if (reply.size() == 0 || reply.has("error"))
                state.SkipWithError(service);
        }
}
BENCHMARK(social_services)->Arg(1000)->Arg(10000)->Iterations(100)->Unit(benchmark::kMillisecond);

} // namespace
