#include "tests/support/StoreKeyPair.h"

#include "device/Crypto.h"

#include <memory>

#include <openssl/rsa.h>
#include <openssl/x509.h>

namespace zezuvuro {

namespace {

/// The process keeps it to its end.
EVP_PKEY* key()
{
    static EVP_PKEY* const made = EVP_RSA_gen(1024);
    return made;
}

} // namespace

std::string StoreKeyPair::publicKey()
{
    std::string bytes(static_cast<std::size_t>(i2d_PUBKEY(key(), nullptr)), '\0');
    auto* at = reinterpret_cast<std::uint8_t*>(bytes.data());
    i2d_PUBKEY(key(), &at);
    return device::toBase64(bytes);
}

std::string StoreKeyPair::sign(std::string_view receipt)
{
    std::string bytes(static_cast<std::size_t>(EVP_PKEY_get_size(key())), '\0');
    std::size_t size = bytes.size();
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> signing(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    EVP_DigestSignInit(signing.get(), nullptr, EVP_sha1(), nullptr, key());
    EVP_DigestSign(signing.get(), reinterpret_cast<std::uint8_t*>(bytes.data()), &size,
        reinterpret_cast<const std::uint8_t*>(receipt.data()), receipt.size());
    return device::toBase64(bytes);
}

} // namespace zezuvuro
