#pragma once

#include "backend/Content.h"
#include "backend/KnownSessions.h"
#include "backend/NewFarms.h"
#include "backend/PlayerStore.h"
#include "backend/Queue.h"
#include "backend/StoreKey.h"

#include <ctime>
#include <functional>
#include <mutex>

namespace backend {

/// Checks a request's signature and session, and hands it to its service in backend/services/, one at a time.
class Services {
public:
    /// Returns the milliseconds since 1970. Services read no other clock.
    using Clock = std::function<double()>;
    static double systemMillis();

    Services(PlayerStore& players, const Content& content, Clock nowMillis = systemMillis)
        : _players(players), _content(content), _nowMillis(std::move(nowMillis))
    {
    }

    /// Returns the reply as JSON. A refusal has the member "error", and beside it "needRefresh" if it is a
    /// FatalRefusal, or "storageFailure" if the backend's disk is at fault. `address` is the one under which the game
    /// found this backend, `client` that of the game, if it is on another machine. May be called on any thread.
    std::string answer(
        std::string_view path, std::string_view form, const std::string& address, const std::string& client = "");

    /// Lets games link their farms to accounts of the social platform on their word alone.
    bool trustsSocialIds = false;
    /// Without it, nothing that is paid for with real money is credited, and there is no potbuck pipe.
    std::optional<StoreKey> storeKey;

private:
    /// Writes one line, whatever strangers have sent: none after so many in this second, and none while nobody reads.
    void log(int mostPerSecond, std::string_view path, std::string_view problem);

    PlayerStore& _players;
    const Content& _content;
    Clock _nowMillis;
    Queue _queue;
    KnownSessions _sessions;
    NewFarms _newFarms;

    std::mutex _logDoor;
    std::time_t _loggedSecond = 0;
    int _loggedLines = 0; ///< In that second.
};

} // namespace backend
