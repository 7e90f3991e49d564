#include "corvex/core/BackendBase.h"

#include "base/Text.h"
#include "corvex/Corvex.h"

namespace corvex {

Ref<Request> BackendBase::request(
    std::string_view service, const Value& params, Reply onSuccess, Reply onFailure, double)
{
    return send(getServiceUrl(service) + Corvex::properties().backendVersion, Request::METHOD_POST, params,
        std::move(onSuccess), std::move(onFailure));
}

Ref<Request> BackendBase::requestVerify(
    const std::string& url, const Value& params, Reply onSuccess, Reply onFailure, double)
{
    return send(url, Request::METHOD_GET, params, std::move(onSuccess), std::move(onFailure));
}

std::string BackendBase::getServiceUrl(std::string_view endpoint) const
{
    return concat({Corvex::properties().backendBaseUrl, "/service/", endpoint});
}

Ref<Request> BackendBase::send(
    std::string url, std::string_view method, const Value& params, Reply onSuccess, Reply onFailure)
{
    auto request = make<Request>(
        std::move(url), params, make<JSONResponse>(_responseAuthenticator), method, _requestAuthenticator);
    request->setOnSuccess(std::move(onSuccess));
    request->setOnError(std::move(onFailure));
    request->send();
    return request;
}

} // namespace corvex
