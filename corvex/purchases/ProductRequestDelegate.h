#pragma once

#include "base/Callback.h"
#include "corvex/remote/http/Request.h"

#include <string>
#include <vector>

namespace corvex {

/// Asks a backend about products of the store and about receipts.
class IProductRequestDelegate : public Object {
public:
    /// Whether it worked, and the backend's list of products, or null.
    using OnProducts = Callback<void(bool, const Value&)>;
    using OnVerified = Callback<void(bool)>;

    virtual void requestProductInfo(const std::vector<std::string>& productIds, OnProducts onEnd) = 0;
    virtual void verifyPurchaseWithServer(
        const std::string& receipt, const std::string& productId, OnVerified onEnd) = 0;
};

/// Asks the game's backend. What it answers has to be signed, too.
class ProductRequestDelegate : public IProductRequestDelegate {
public:
    /// Where the player is logged in beside the game; empty when nowhere.
    struct SocialLogin {
        std::string profileId;
        std::string accessToken;
    };
    explicit ProductRequestDelegate(SocialLogin login) : _login(std::move(login)) {}
    ProductRequestDelegate() = default;

    void requestProductInfo(const std::vector<std::string>& productIds, OnProducts onEnd) override;
    void verifyPurchaseWithServer(const std::string& receipt, const std::string& productId, OnVerified onEnd) override;

private:
    void send(const std::string& path, const Value& params, Request::Handler onSuccess, Request::Handler onError);

    SocialLogin _login;
};

} // namespace corvex
