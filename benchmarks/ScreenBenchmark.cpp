#include "tests/support/FarmMap.h"
#include "tests/support/FrameLog.h"
#include "tests/support/Gallery.h"

#include <benchmark/benchmark.h>

#include <atomic>
#include <cmath>
#include <malloc.h>
#include <thread>
#include <unistd.h>

using namespace zezuvuro;

namespace {

/// Opens every screen of the game, on farms that show it well.
void openAllScreens(int times, const std::function<void(const FrameLog&)>& afterFarm = {})
{
    for (const Tour& tour : allTours()) {
        const auto log = make<FrameLog>();
        tour.run({.times = times,
            .prepare = [log](ScreenWorld::Options& options) { options.window = log; },
            .beforeOpening = [log] { log->beginAction(); }});
        if (afterFarm)
            afterFarm(*log);
    }
}

/// What a screen costs is the least that was seen, since the machine may be busy. The label names those that take
/// longer than players should wait.
void screenOpen(benchmark::State& state)
{
    constexpr double mostFirstMillis = 100, mostAgainMillis = 16;
    std::map<std::pair<std::string, bool>, double> costs;
    for (auto _ : state)
        openAllScreens(3, [&](const FrameLog& log) {
            for (const FrameLog::Opening& opening : log.openings()) {
                const auto cost = costs.try_emplace({opening.screen, opening.isFirst}, opening.millis).first;
                cost->second = std::min(cost->second, opening.millis);
            }
        });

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

/// After every screen was open. "second_round_MB" is what opening them all again adds; the graphics driver keeps some
/// memory of each closed window, and there is one for each farm. Run it alone: earlier benchmarks leave memory behind.
void farmMemory(benchmark::State& state)
{
    mallopt(M_MMAP_THRESHOLD, 512 * 1024); // As in the game.
    mallopt(M_TRIM_THRESHOLD, 1024 * 1024);
    const double before = ownMegabytes();
    const auto backend = make<InProcessBackend>();
    farmAfter("level 2");
    const double takenByTests = ownMegabytes() - before;
    // Each farm is a new start of the game, which has no freed memory yet.
    const auto tidyUp = [](const FrameLog&) { malloc_trim(0); };
    for (auto _ : state) {
        const MemoryPeak peak;
        openAllScreens(1, tidyUp);
        malloc_trim(0);
        const double afterFirstRound = ownMegabytes();
        openAllScreens(1, tidyUp);
        malloc_trim(0);
        state.counters["own_peak_MB"] = peak.megabytes() - takenByTests;
        state.counters["second_round_MB"] = ownMegabytes() - afterFirstRound;
    }
}
BENCHMARK(farmMemory)->Name("farm_memory")->Iterations(1)->Unit(benchmark::kSecond);

} // namespace
