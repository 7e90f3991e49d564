#include "tests/support/FarmMap.h"
#include "tests/support/FrameLog.h"
#include "tests/support/gallery/Gallery.h"
#include "tests/support/UndrawnWindow.h"

#include <benchmark/benchmark.h>

#include <atomic>
#include <cmath>
#include <malloc.h>
#include <thread>
#include <unistd.h>

using namespace zezuvuro;

namespace {

/// What a screen costs is the least that was seen, since the machine may be busy. The label names those that take
/// longer than players should wait.
void screenOpen(benchmark::State& state)
{
    constexpr double mostFirstMillis = 100, mostAgainMillis = 16;
    std::map<std::pair<std::string, bool>, double> costs;
    for (auto _ : state)
        for (const Tour& tour : allTours()) {
            const auto log = make<FrameLog>();
            tour.run({.times = 3,
                .prepare = [log](ScreenWorld::Options& options) { options.window = log; },
                .beforeOpening = [log] { log->beginAction(); }});
            for (const FrameLog::Opening& opening : log->openings()) {
                const auto cost = costs.try_emplace({opening.screen, opening.isFirst}, opening.millis).first;
                cost->second = std::min(cost->second, opening.millis);
            }
        }

    double worstFirst = 0, worstAgain = 0;
    std::string slow;
    for (const auto& [opening, millis] : costs) {
        const auto& [screen, isFirst] = opening;
        double& worst = isFirst ? worstFirst : worstAgain;
        worst = std::max(worst, millis);
        if (millis > (isFirst ? mostFirstMillis : mostAgainMillis))
            slow += concat({"\n    ", screen, isFirst ? " first: " : " again: ", std::lround(millis), " ms"});
    }
    state.counters["worst_first_ms"] = worstFirst;
    state.counters["worst_again_ms"] = worstAgain;
    state.SetLabel(slow);
}
BENCHMARK(screenOpen)->Name("screen_open")->Iterations(1)->Unit(benchmark::kSecond);

/// Resident, without mapped files. A renderer in software keeps the textures here.
double ownMegabytes()
{
    double all = 0, resident = 0, shared = 0;
    std::sscanf(device::readFile("/proc/self/statm").c_str(), "%lf %lf %lf", &all, &resident, &shared);
    return (resident - shared) * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

/// The most that the process takes while this lives.
class MemoryPeak {
public:
    ~MemoryPeak() { _isOver = true; }
    double megabytes() const { return _peak; }

private:
    std::atomic<double> _peak = ownMegabytes();
    std::atomic<bool> _isOver = false;
    std::jthread _watcher{[this] {
        for (; !_isOver; std::this_thread::sleep_for(std::chrono::milliseconds(5)))
            _peak = std::max<double>(_peak, ownMegabytes());
    }};
};

/// Opens all screens of each farm three times in the same game. "second_round_MB" is what the second time adds, as a
/// sum over the farms. That includes caches that fill late, such as the programs of the graphics driver; a leak adds to
/// both later rounds: "each_round_MB" sums up the smaller growth of each farm. Run it alone: earlier benchmarks leave
/// memory behind.
void farmMemory(benchmark::State& state)
{
    mallopt(M_MMAP_THRESHOLD, 512 * 1024); // As in the game.
    mallopt(M_TRIM_THRESHOLD, 1024 * 1024);
    const double before = ownMegabytes();
    const auto backend = make<InProcessBackend>();
    farmAfter("level 2");
    const double takenByTests = ownMegabytes() - before;
    for (auto _ : state) {
        const MemoryPeak peak;
        double secondRound = 0, eachRound = 0;
        for (const Tour& tour : allTours()) {
            std::vector<double> after;
            tour.run({.rounds = 3,
                .prepare = [](ScreenWorld::Options& options) { options.window = make<UndrawnWindow>(); },
                .afterRound =
                    [&](ScreenWorld& world) {
                        world.backend->forgetRequests(); // Only tests keep them and the log.
                        world.log.clear();
                        malloc_trim(0);
                        after.push_back(ownMegabytes());
                    }});
            secondRound += after.at(1) - after.at(0);
            eachRound += std::min(after.at(1) - after.at(0), after.at(2) - after.at(1));
            malloc_trim(0); // The next game is a new start, which has no freed memory yet.
        }
        state.counters["own_peak_MB"] = peak.megabytes() - takenByTests;
        state.counters["second_round_MB"] = secondRound;
        state.counters["each_round_MB"] = eachRound;
    }
}
BENCHMARK(farmMemory)->Name("farm_memory")->Iterations(1)->Unit(benchmark::kSecond);

} // namespace
