#include "base/Json.h"
#include "corvex/core/Runtime.h"
#include "corvex/remote/http/Authenticator.h"
#include "corvex/remote/http/Writer.h"
#include "tests/support/TestDevice.h"

#include <benchmark/benchmark.h>

using namespace corvex;

namespace {

/// What a save does before it is sent: a player's record of 300 KB becomes a signed form.
void sign_record(benchmark::State& state)
{
    device::TestDevice device;
    Runtime runtime(&device);
    Value tiles = Value::list();
    for (int i = 0; toJson(tiles).size() < 300'000; i += 100)
        for (int id = i; id < i + 100; ++id)
            tiles.push(Value::record({{"id", id}, {"type", "decoration"}, {"x", id % 60}, {"y", id / 60},
                {"hash", "3nybhbi3iqa8ino29wqQcBydtNk="}, {"since", 1767614400000.0 + id}}));
    const Value userData = Value::record({{"mapItems", tiles}});

    for (auto _ : state) {
        const Value params =
            Value::record({{"platform", "android"}, {"platformId", "player-1"}, {"userData", toJson(userData)}});
        make<HMACAuthenticator>("not a secret")->signData(params);
        benchmark::DoNotOptimize(QueryWriter().writeData(params));
    }
}
BENCHMARK(sign_record)->Unit(benchmark::kMillisecond);

} // namespace
