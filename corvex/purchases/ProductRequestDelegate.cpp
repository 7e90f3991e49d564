#include "corvex/purchases/ProductRequestDelegate.h"

#include "base/Convert.h"
#include "base/Doubtful.h"
#include "corvex/Corvex.h"

namespace corvex {

namespace {

bool isProductVerified(const Value& reply)
{
    return truthy(member(member(reply, "product"), "success"));
}

} // namespace

void ProductRequestDelegate::requestProductInfo(const std::vector<std::string>& productIds, OnProducts onEnd)
{
    const Value params = Value::record({{"productIds", toValue(productIds)},
        {"platformID", _login.profileId.empty() ? Value(nullptr) : Value(_login.profileId)},
        {"accessToken", _login.accessToken}});
    send(Corvex::properties().infoServiceCall, params,
        {this,
            [onEnd](const Response& response) {
                const Value& reply = response.params();
                const bool isRecord = reply.isRecord();
                if (onEnd)
                    onEnd(isRecord && looseEquals(reply["success"], 1),
                        isRecord && reply.has("products") ? reply["products"] : Value(nullptr));
            }},
        {this, [onEnd](const Response&) {
             if (onEnd)
                 onEnd(false, nullptr);
         }});
}

void ProductRequestDelegate::verifyPurchaseWithServer(
    const std::string& receipt, const std::string& productId, OnVerified onEnd)
{
    const PlatformProperties& platform = Corvex::platformProperties();
    // Without an answer that can be trusted there are no params.
    const Request::Handler onReply = {this, [onEnd](const Response& response) {
                                          if (onEnd)
                                              onEnd(!response.error() && isProductVerified(response.params()));
                                      }};
    send(Corvex::properties().verifyServiceCall,
        Value::record({{"receipt", receipt}, {"productId", productId}, {"platformId", platform.platformUserId},
            {"platform", platform.platformName}}),
        onReply, onReply);
}

void ProductRequestDelegate::send(
    const std::string& path, const Value& params, Request::Handler onSuccess, Request::Handler onError)
{
    const CorvexProperties& properties = Corvex::properties();
    std::string url = properties.backendBaseUrl;
    if (url.ends_with('/') && path.starts_with('/'))
        url.pop_back();
    const std::string& secret = Corvex::platformProperties().backendSecret;
    auto request = make<Request>(url + path + properties.backendVersion, params,
        make<JSONResponse>(make<HMACAuthenticator>(secret)), Request::METHOD_POST, make<HMACAuthenticator>(secret));
    request->setOnSuccess(std::move(onSuccess));
    request->setOnError(std::move(onError));
    request->send();
}

} // namespace corvex
