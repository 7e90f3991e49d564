#pragma once

#include "base/Value.h"
#include "device/Http.h"
#include "tests/support/ProjectFiles.h"
#include "zezuvuro/core/backend/LocalBackend.h"

#include <functional>
#include <map>

namespace zezuvuro {

using namespace base;

/// The game's real backend services without a process or a socket: it stands in for the device's HTTP client, and
/// answers each request in the next frame. It records the requests, and lets a test disturb them.
///
/// Its players stay for as long as it lives, so the worlds of several players can use it one after the other.
class InProcessBackend : public device::HttpClient {
public:
    explicit InProcessBackend(const std::string& contentFolder = packedContent());
    ~InProcessBackend() override;

    BackendAccess access() const;
    /// The server's time, in milliseconds since 1970. Whoever plays here moves it.
    double nowMillis;

    enum class Trouble {
        none,
        noConnection, ///< The request fails without reaching the backend.
        replyLost,    ///< The backend does the work, but the game sees a failure.
        silence,      ///< The request waits until the trouble is another one.
    };
    /// For one service, like "service/saveUserData", or with an empty name for all.
    void setTrouble(const std::string& service, Trouble trouble) { _troubles[service] = trouble; }
    /// Changes the replies of a service, or with an empty name of all, before the game reads them. An empty function
    /// ends that.
    void amend(const std::string& service, std::function<void(Value& reply)> change) { _changes[service] = change; }

    /// The network address that requests come from; empty for this machine's own.
    std::string client;
    /// From now on it credits what a ScriptedBilling has sold, and there is a potbuck pipe.
    void trustStore();

    std::size_t requestCount() const { return _requests.size(); }
    /// Of long games: each save is in them.
    void forgetRequests() { _requests.clear(); }
    /// The parameters of all requests to this service so far, oldest first. All values are texts.
    std::vector<Value> requests(std::string_view service) const;
    /// The backend's reply to a signed form, without trouble or record. See OtherPlayer.
    std::string answerNow(std::string_view service, std::string_view form);

    Ref<device::HttpTransfer> send(device::HttpRequest request, Callback<void(device::HttpReply&)> onEnd) override;
    void poll() override;

private:
    struct Server;
    struct Transfer;

    Trouble troubleOf(const std::string& service) const;
    device::HttpReply answer(const Transfer& transfer);

    std::unique_ptr<Server> _server;
    std::vector<Ref<Transfer>> _waiting;
    std::vector<std::pair<std::string, std::string>> _requests; // Service and form.
    std::map<std::string, Trouble> _troubles;
    std::map<std::string, std::function<void(Value&)>> _changes;
};

} // namespace zezuvuro
