#include "corvex/remote/http/Response.h"

#include "base/Convert.h"
#include "base/Error.h"
#include "base/Json.h"

namespace corvex {

namespace {

/// What a developer needs to see of a reply that is no JSON: an error page, a warning in front of the record. Error
/// texts end up in logs, so it stops before the key of the player's session.
std::string_view beginningOf(std::string_view reply)
{
    return reply.substr(0, std::min(reply.find("sessionKey"), std::size_t(1000)));
}

} // namespace

Response::Response(Ref<Authenticator> authenticator, Value userData)
    : _authenticator(std::move(authenticator)), _userData(std::move(userData))
{
}

bool Response::setParams(std::string_view reply)
{
    keepParams(reply);
    return true;
}

void Response::keepParams(Value params)
{
    _params = std::move(params);
    if (!_params.isRecord())
        return;
    if (const Value error = _params["error"]; !error.isNothing())
        _error = toText(error);
}

bool Response::authenticate() const
{
    return !_authenticator || _authenticator->authenticateResponse(*this);
}

bool JSONResponse::setParams(std::string_view reply)
{
    try {
        keepParams(parseJson(reply));
        return true;
    } catch (const Error& error) {
        setError(concat({error.message(), " : ", beginningOf(reply)}));
        return false;
    }
}

} // namespace corvex
