#pragma once

#include <condition_variable>
#include <mutex>

namespace backend {

/// A lock that serves its threads in the order in which they came. Under a std::mutex somebody may wait for seconds
/// while others are served again and again.
class Queue {
public:
    void lock()
    {
        std::unique_lock door(_door);
        const unsigned long number = _comers++;
        _next.wait(door, [&] { return number == _served; });
    }
    void unlock()
    {
        {
            const std::lock_guard door(_door);
            ++_served;
        }
        _next.notify_all();
    }

private:
    std::mutex _door;
    std::condition_variable _next;
    unsigned long _comers = 0, _served = 0;
};

} // namespace backend
