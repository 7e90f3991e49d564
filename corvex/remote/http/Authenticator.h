#pragma once

#include "base/Value.h"

#include <string>

namespace corvex {

using namespace base;

class Request;
class Response;

/// Signs what is sent, and checks whether a reply is genuine.
class Authenticator : public Object {
public:
    /// Signs the request's own parameters.
    virtual Value signRequest(const Request& request);
    /// Writes into this very record, and gives it back.
    virtual Value signData(Value params) = 0;
    virtual bool authenticateResponse(const Response& response) const = 0;
};

/// Signs with a secret that only the game and its servers know. It adds "timestamp" and "signature" to the parameters;
/// genuine replies carry an "api_signature" of the same kind.
class HMACAuthenticator : public Authenticator {
public:
    static constexpr double now = -1;

    /// The timestamp is Unix time in milliseconds.
    explicit HMACAuthenticator(std::string secret, double timestamp = now);

    Value signData(Value params) override;
    /// Of all parameters as they are. An earlier signature among them would be signed, too.
    std::string createSignature(const Value& params) const;
    bool authenticateResponse(const Response& response) const override;

private:
    std::string _secret;
    double _timestamp;
};

} // namespace corvex
