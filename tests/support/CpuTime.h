#pragma once

#include <ctime>

namespace zezuvuro {

/// Benchmarks of whole games measure the CPU time of the thread or of the process, since this machine may be busy. In
/// tests, the backend and the checks of what is on screen run within the game's frames: they say so with OwnWork.
class CpuTime {
public:
    /// In milliseconds, without the tests' own work.
    static double ofThread() { return read(CLOCK_THREAD_CPUTIME_ID) - _ownMillis; }
    static double ofProcess() { return read(CLOCK_PROCESS_CPUTIME_ID) - _ownMillis; }

    /// What this thread does during its life does not count.
    class OwnWork {
    public:
        OwnWork() = default;
        OwnWork(const OwnWork&) = delete;
        ~OwnWork() { _ownMillis += ofThread() - _start; }

    private:
        const double _start = ofThread();
    };

private:
    static double read(clockid_t clock)
    {
        timespec time{};
        clock_gettime(clock, &time);
        return static_cast<double>(time.tv_sec) * 1000 + static_cast<double>(time.tv_nsec) / 1e6;
    }

    static inline double _ownMillis = 0;
};

} // namespace zezuvuro
