#pragma once

#include "base/Value.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

struct evp_pkey_st;

namespace backend {

/// The public half of the key with which the platform's store signs its receipts.
class StoreKey {
public:
    /// As the store shows it to the game's maker: X.509 in Base64. Throws if that is no key.
    explicit StoreKey(std::string base64);

    const std::string& base64() const { return _base64; }
    /// The signature is Base64, of RSA with SHA-1.
    bool hasSigned(std::string_view text, std::string_view signature) const;

    /// The id of the product that an order is for: {"token": the transaction's id, "sku": the product's,
    /// "transactionId": the receipt, "signature"}. Nothing unless the store has signed a receipt for just that
    /// transaction and product, and it is paid.
    std::optional<std::string> productPaidWith(const base::Value& order) const;

private:
    std::string _base64;
    std::shared_ptr<evp_pkey_st> _key;
};

} // namespace backend
