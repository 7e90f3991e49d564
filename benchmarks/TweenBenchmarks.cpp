#include "stage/AnimatableList.h"
#include "stage/Quad.h"
#include "stage/Tween.h"

#include <benchmark/benchmark.h>

using namespace stage;

namespace {

/// One tick of a list with a thousand tweens of two numbers each.
void tween_1000(benchmark::State& state)
{
    AnimatableList list;
    for (int i = 0; i < 1000; ++i) {
        auto tween = make<Tween>(make<Quad>(10, 10), 1, "easeInOut");
        tween->moveTo(100, 200);
        tween->setRepeat(Tween::Repeat::backAndForth);
        list.add(tween);
    }
    list.applyChanges();
    for (auto _ : state)
        list.advanceTime(1.0 / 48);
}
BENCHMARK(tween_1000)->Unit(benchmark::kMicrosecond);

} // namespace
