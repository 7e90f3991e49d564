#include "corvex/remote/http/Authenticator.h"

#include "corvex/core/Runtime.h"
#include "corvex/data/encryption/CorvexEncryption.h"
#include "corvex/remote/http/Request.h"
#include "device/Device.h"

#include <cmath>

namespace corvex {

Value Authenticator::signRequest(const Request& request)
{
    return signData(request.params());
}

HMACAuthenticator::HMACAuthenticator(std::string secret, double timestamp)
    : _secret(std::move(secret)), _timestamp(timestamp)
{
}

Value HMACAuthenticator::signData(Value params)
{
    const bool isNow = _timestamp <= now;
    params.set("timestamp", isNow ? std::floor(Runtime::current().device().clock->wallTime().millis) : _timestamp);
    params.remove("signature"); // Of an earlier sending.
    params.set("signature", createSignature(params));
    return params;
}

std::string HMACAuthenticator::createSignature(const Value& params) const
{
    return CorvexEncryption::hashMessageAuthenticationSha1(_secret, QueryWriter().writeData(params) + _secret);
}

bool HMACAuthenticator::authenticateResponse(const Response& response) const
{
    Value signedPart = Value::record();
    Value signature;
    for (const auto& [key, value] : response.params().entries())
        if (key == "api_signature")
            signature = value;
        else
            signedPart.set(key, value);
    return signature.isText() && signature.text() == createSignature(signedPart);
}

} // namespace corvex
