#pragma once

#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <string>

namespace backend {

/// A lock that goes round the players who wait for it: whoever asks more often is not served more often, and whoever
/// asks for far too much at once is refused.
class Queue {
public:
    /// Thrown instead of waiting. It has its reply ready, since values are made by whoever has the turn.
    struct Overrun {
        const char* reply = R"({"error": "You ask for too much at once."})";
    };

    /// One request's right to go on alone.
    class Turn {
    public:
        Turn(Queue& queue, const std::string& player) : _queue(queue) { _queue.lock(player); }
        ~Turn() { _queue.unlock(); }
        Turn(const Turn&) = delete;
        Turn& operator=(const Turn&) = delete;

    private:
        Queue& _queue;
    };

    /// Requests without a turn.
    std::size_t waiting()
    {
        const std::lock_guard door(_door);
        return _waiting;
    }

private:
    static constexpr std::size_t mostOfOnePlayer = 50;

    struct Comer {
        std::condition_variable wake;
        bool isNext = false;
    };

    void lock(const std::string& player)
    {
        std::unique_lock door(_door);
        if (!_isBusy) {
            _isBusy = true;
            return;
        }
        std::deque<Comer*>& own = _comers[player];
        if (own.size() >= mostOfOnePlayer)
            throw Overrun();
        if (own.empty())
            _turns.push_back(player);
        Comer self;
        own.push_back(&self);
        ++_waiting;
        self.wake.wait(door, [&] { return self.isNext; });
    }
    void unlock()
    {
        const std::lock_guard door(_door);
        if (_turns.empty()) {
            _isBusy = false;
            return;
        }
        const std::string player = std::move(_turns.front());
        _turns.pop_front();
        const auto own = _comers.find(player);
        Comer* const next = own->second.front();
        --_waiting;
        own->second.pop_front();
        if (own->second.empty())
            _comers.erase(own);
        else
            _turns.push_back(player);
        next->isNext = true;
        next->wake.notify_one();
    }

    std::mutex _door;
    std::map<std::string, std::deque<Comer*>> _comers; ///< Who waits, by player.
    std::deque<std::string> _turns;                    ///< Each waiting player once.
    std::size_t _waiting = 0;
    bool _isBusy = false;
};

} // namespace backend
