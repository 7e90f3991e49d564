#pragma once

#include "corvex/remote/http/Authenticator.h"

#include <optional>

namespace corvex {

/// What a server answered, or why there is no answer.
class Response : public Object {
public:
    /// `userData` is whatever the caller wants to find again when the reply arrives.
    explicit Response(Ref<Authenticator> authenticator = nullptr, Value userData = nullptr);

    /// The whole reply. Absent before it arrived, and when it could not be read.
    const Value& params() const { return _params; }
    const Value& userData() const { return _userData; }
    /// Why the request failed, or what the reply's member "error" says, which may be an empty text.
    const std::optional<std::string>& error() const { return _error; }
    void setError(std::string error) { _error = std::move(error); }

    /// Reads what arrived. False when it cannot be used; error() then has the reason.
    virtual bool setParams(std::string_view reply);
    /// Whether the reply comes from whom it should.
    bool authenticate() const;

protected:
    void keepParams(Value params);

private:
    Ref<Authenticator> _authenticator;
    Value _userData;
    Value _params;
    std::optional<std::string> _error;
};

/// Reads the reply as JSON.
class JSONResponse : public Response {
public:
    using Response::Response;
    bool setParams(std::string_view reply) override;
};

} // namespace corvex
