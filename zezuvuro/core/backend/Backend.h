#pragma once

#include "corvex/core/BackendBase.h"
#include "corvex/core/Runtime.h"

namespace zezuvuro {

using namespace corvex;

class LocalBackend;

/// The game's backend. Its services have names like "service/saveUserData".
///
/// Session key, version and signature are added here, to a copy of the parameters. A reply that says that the version
/// is too old, the backend is down for maintenance or the session is lost shows its dialog for every request; like
/// every other error it goes to `onFailure`.
class Backend : public BackendBase {
public:
    static constexpr Life life = Life::process;
    static Ref<Backend> instance() { return Runtime::current().service<Backend>(); }

    Ref<Request> request(std::string_view service, const Value& params = {}, Reply onSuccess = {}, Reply onFailure = {},
        double timestamp = now) override;
    Ref<Request> requestVerify(const std::string& url, const Value& params = {}, Reply onSuccess = {},
        Reply onFailure = {}, double timestamp = now) override;
    /// Forgets the requests in flight: no reply of theirs arrives.
    virtual void reset();

    const std::string& sessionKey() const { return _sessionKey; }
    void setSessionKey(std::string key) { _sessionKey = std::move(key); }

    /// The process that the game has started, and asks. Once that has ended, the next request starts it again.
    void setOwnProcess(LocalBackend* process) { _ownProcess = process; }
    /// "192.168.1.5:8080" if the game plays at the backend of a friend, whom the player may ask why it does not answer.
    /// Otherwise empty.
    const std::string& friendsHost() const { return _friendsHost; }
    void setFriendsHost(std::string_view address);
    /// For `onFailure`: what is wrong with which file, if the backend's disk is at fault and not the connection.
    /// Otherwise empty.
    const std::string& storageFailure() const { return _storageFailure; }

protected:
    void onDispose() override;
    std::string getServiceUrl(std::string_view endpoint) const override;

private:
    void reviveOwnProcess();
    /// Signs the next request, and adds what every one carries.
    Value prepare(const Value& params, double timestamp);
    Ref<Request> keep(Ref<Request> request);
    void forget(const Response& response);

    /// For replies that arrive. Always there, so that their dialogs show.
    Reply screened(Reply onSuccess, Reply onFailure);
    /// For everything else: no connection, an unreadable reply.
    Reply unscreened(Reply onFailure);
    bool isAccepted(const Response& response);

    LocalBackend* _ownProcess = nullptr;
    std::string _friendsHost;
    std::string _storageFailure;
    std::string _sessionKey;
    std::vector<Ref<Request>> _inFlight;
};

} // namespace zezuvuro
