#include "backend/StoreKey.h"

#include "backend/untrusted.h"
#include "base/Error.h"
#include "base/Json.h"
#include "device/Crypto.h"

#include <openssl/x509.h>

namespace backend {

namespace {

const std::uint8_t* bytesOf(std::string_view text)
{
    return reinterpret_cast<const std::uint8_t*>(text.data());
}

/// A purchase without an order, such as that of a gift code, has only its token.
Value transactionIdOf(const Value& receipt)
{
    const Value orderId = receipt["orderId"];
    return orderId.isText() && !orderId.text().empty() ? orderId : receipt["purchaseToken"];
}

} // namespace

StoreKey::StoreKey(std::string base64) : _base64(std::move(base64))
{
    const std::string bytes = device::fromBase64(_base64).value_or("");
    const std::uint8_t* at = bytesOf(bytes);
    _key.reset(d2i_PUBKEY(nullptr, &at, static_cast<long>(bytes.size())), EVP_PKEY_free);
    if (!_key)
        throw base::Error("The store's public key cannot be read.");
}

bool StoreKey::hasSigned(std::string_view text, std::string_view signature) const
{
    const std::optional<std::string> bytes = device::fromBase64(signature);
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> check(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    return bytes && EVP_DigestVerifyInit(check.get(), nullptr, EVP_sha1(), nullptr, _key.get()) == 1
        && EVP_DigestVerify(check.get(), bytesOf(*bytes), bytes->size(), bytesOf(text), text.size()) == 1;
}

std::optional<std::string> StoreKey::productPaidWith(const Value& order) const
{
    const Value text = member(order, "transactionId"), signature = member(order, "signature");
    if (!text.isText() || !signature.isText() || !hasSigned(text.text(), signature.text()))
        return {};
    const Value receipt = base::parseJson(text.text());
    const bool isPaid = toInt(receipt["purchaseState"]) == 0;
    if (!isPaid || receipt["productId"] != order["sku"] || transactionIdOf(receipt) != order["token"])
        return {};
    return toText(order["sku"]);
}

} // namespace backend
