#pragma once

#include "base/Events.h"
#include "corvex/remote/http/Request.h"

namespace corvex {

/// Calls the services of a game's backend. The game derives its own client from it, which knows the secrets.
class BackendBase : public EventDispatcher {
public:
    using Reply = Request::Handler;
    static constexpr double now = HMACAuthenticator::now;

    // For the calls from here on.
    void setRequestAuthenticator(Ref<Authenticator> signer) { _requestAuthenticator = std::move(signer); }
    void setResponseAuthenticator(Ref<Authenticator> checker) { _responseAuthenticator = std::move(checker); }

    /// Calls a service of the backend. The timestamp, in milliseconds, is part of what is signed.
    virtual Ref<Request> request(std::string_view service, const Value& params = {}, Reply onSuccess = {},
        Reply onFailure = {}, double timestamp = now);
    /// Asks a full address, such as that of the purchase verification.
    virtual Ref<Request> requestVerify(const std::string& url, const Value& params = {}, Reply onSuccess = {},
        Reply onFailure = {}, double timestamp = now);

protected:
    virtual std::string getServiceUrl(std::string_view endpoint) const;

private:
    Ref<Request> send(std::string url, std::string_view method, const Value& params, Reply onSuccess, Reply onFailure);

    Ref<Authenticator> _requestAuthenticator;
    Ref<Authenticator> _responseAuthenticator;
};

} // namespace corvex
