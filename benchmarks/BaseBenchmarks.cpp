#include "base/Error.h"
#include "base/Events.h"
#include "base/Json.h"

#include <benchmark/benchmark.h>

using namespace base;

namespace {

/// Like the game's definitions: records of a few keys with short texts and numbers, 5 MB.
std::string definitions()
{
    Value items = Value::record();
    for (int i = 0; i < 16000; ++i) {
        Value rewards = Value::list();
        for (int k = 0; k < 4; ++k)
            rewards.push(Value::record({{"type", "coins"}, {"amount", i * k}, {"chance", k / 8.0}}));
        items.set(concat({"item", i}),
            Value::record(
                {{"id", i}, {"name", concat({"A thing with number ", i})}, {"price", i * 0.25}, {"locked", i % 2 == 0},
                    {"layout", "com.example.ui.SomeLayoutName"}, {"none", nullptr}, {"rewards", rewards}}));
    }
    return toJson(items);
}

void json_read(benchmark::State& state)
{
    std::string text = definitions();
    for (auto _ : state)
        benchmark::DoNotOptimize(parseJson(text));
    state.counters["MB"] = static_cast<double>(text.size()) / 1e6;
}
BENCHMARK(json_read)->Unit(benchmark::kMillisecond);

void json_write(benchmark::State& state)
{
    Value value = parseJson(definitions());
    for (auto _ : state)
        benchmark::DoNotOptimize(toJson(value));
}
BENCHMARK(json_write)->Unit(benchmark::kMillisecond);

struct Receiver : Object {
    void onEvent() { ++calls; }
    int calls = 0;
};

void event_dispatch(benchmark::State& state)
{
    EventDispatcher source;
    std::vector<Ref<Receiver>> receivers;
    for (int i = 0; i < state.range(0); ++i)
        source.listen("x", method<&Receiver::onEvent>(receivers.emplace_back(make<Receiver>())));
    for (auto _ : state)
        source.dispatch("x");
}
BENCHMARK(event_dispatch)->Arg(0)->Arg(1)->Arg(5);

} // namespace
