#include "backend/StoreKey.h"

#include "backend/untrusted.h"
#include "base/Error.h"
#include "base/Json.h"
#include "device/Crypto.h"

#include <nettle/asn1.h>
#include <nettle/rsa.h>

namespace backend {

namespace {

const std::uint8_t* bytesOf(std::string_view text)
{
    return reinterpret_cast<const std::uint8_t*>(text.data());
}

struct RsaKey : rsa_public_key {
    explicit RsaKey(std::string_view base64)
    {
        rsa_public_key_init(this);
        isReadable = read(device::fromBase64(base64).value_or(""));
    }
    ~RsaKey() { rsa_public_key_clear(this); }
    RsaKey(const RsaKey&) = delete;

    /// A sequence of the algorithm and a bit string, which holds the key.
    bool read(const std::string& der)
    {
        asn1_der_iterator part;
        return asn1_der_iterator_first(&part, der.size(), bytesOf(der)) == ASN1_ITERATOR_CONSTRUCTED
            && asn1_der_decode_constructed_last(&part) == ASN1_ITERATOR_CONSTRUCTED
            && asn1_der_iterator_next(&part) == ASN1_ITERATOR_PRIMITIVE && part.type == ASN1_BITSTRING
            && asn1_der_decode_bitstring_last(&part) == ASN1_ITERATOR_CONSTRUCTED
            && rsa_public_key_from_der_iterator(this, 0, &part) == 1;
    }

    bool isReadable = false;
};

/// A purchase without an order, such as that of a gift code, has only its token.
Value transactionIdOf(const Value& receipt)
{
    const Value orderId = receipt["orderId"];
    return orderId.isText() && !orderId.text().empty() ? orderId : receipt["purchaseToken"];
}

} // namespace

StoreKey::StoreKey(std::string base64) : _base64(std::move(base64))
{
    if (!RsaKey(_base64).isReadable)
        throw base::Error("The store's public key cannot be read.");
}

bool StoreKey::hasSigned(std::string_view text, std::string_view signature) const
{
    const std::optional<std::string> bytes = device::fromBase64(signature);
    if (!bytes)
        return false;
    sha1_ctx hash;
    sha1_init(&hash);
    sha1_update(&hash, text.size(), bytesOf(text));
    mpz_t number;
    nettle_mpz_init_set_str_256_u(number, bytes->size(), bytesOf(*bytes));
    const RsaKey key(_base64);
    const bool isGenuine = rsa_sha1_verify(&key, &hash, number) == 1;
    mpz_clear(number);
    return isGenuine;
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
