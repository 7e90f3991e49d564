#pragma once

#include <map>
#include <mutex>
#include <string>

namespace backend {

/// Who holds which session, so that a request can wait for its player's turn. May be used on any thread.
class KnownSessions {
public:
    /// Whose turn a request has to wait for. Strangers share that of their network address: they could call themselves
    /// somebody else in each request.
    std::string turnOf(const std::string& sessionKey, const std::string& client)
    {
        const std::lock_guard door(_door);
        const auto found = _players.find(sessionKey);
        return found == _players.end() ? "at " + client : std::to_string(found->second);
    }
    void note(const std::string& sessionKey, int uid)
    {
        constexpr std::size_t most = 10000;
        const std::lock_guard door(_door);
        if (_players.size() >= most)
            _players.clear(); // They are known again after their next request.
        _players[sessionKey] = uid;
    }

private:
    std::mutex _door;
    std::map<std::string, int> _players;
};

} // namespace backend
