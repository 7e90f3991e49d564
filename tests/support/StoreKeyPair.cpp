#include "tests/support/StoreKeyPair.h"

#include "base/Error.h"
#include "device/Crypto.h"

#include <nettle/rsa.h>

namespace zezuvuro {

namespace {

void fillRandomly(void*, std::size_t count, std::uint8_t* bytes)
{
    device::randomBytes(count).copy(reinterpret_cast<char*>(bytes), count);
}

/// The process keeps them to its end.
struct Keys {
    Keys()
    {
        rsa_public_key_init(&open);
        rsa_private_key_init(&secret);
        mpz_set_ui(open.e, 65537);
        if (!rsa_generate_keypair(&open, &secret, nullptr, fillRandomly, nullptr, nullptr, 1024, 0))
            throw base::Error("No key could be made.");
    }
    static Keys& instance()
    {
        static Keys& keys = *new Keys;
        return keys;
    }
    rsa_public_key open;
    rsa_private_key secret;
};

std::string bytesOf(const mpz_t number)
{
    std::string bytes(nettle_mpz_sizeinbase_256_s(number), '\0');
    nettle_mpz_get_str_256(bytes.size(), reinterpret_cast<std::uint8_t*>(bytes.data()), number);
    return bytes;
}

/// An ASN.1 object.
std::string object(int tag, const std::string& content)
{
    std::string head{static_cast<char>(tag)};
    if (content.size() >= 128)
        head += static_cast<char>(content.size() < 256 ? 0x81 : 0x82);
    if (content.size() >= 256)
        head += static_cast<char>(content.size() >> 8);
    return head + static_cast<char>(content.size()) + content;
}

} // namespace

std::string StoreKeyPair::publicKey()
{
    enum { integer = 2, bits = 3, null = 5, identifier = 6, sequence = 0x30 };
    const std::string rsa = "\x2A\x86\x48\x86\xF7\x0D\x01\x01\x01";
    const Keys& keys = Keys::instance();
    const std::string key =
        object(sequence, object(integer, bytesOf(keys.open.n)) + object(integer, bytesOf(keys.open.e)));
    return device::toBase64(object(sequence,
        object(sequence, object(identifier, rsa) + object(null, "")) + object(bits, std::string(1, '\0') + key)));
}

std::string StoreKeyPair::sign(std::string_view receipt)
{
    sha1_ctx hash;
    sha1_init(&hash);
    sha1_update(&hash, receipt.size(), reinterpret_cast<const std::uint8_t*>(receipt.data()));
    mpz_t signature;
    mpz_init(signature);
    rsa_sha1_sign(&Keys::instance().secret, &hash, signature);
    std::string bytes(Keys::instance().secret.size, '\0');
    nettle_mpz_get_str_256(bytes.size(), reinterpret_cast<std::uint8_t*>(bytes.data()), signature);
    mpz_clear(signature);
    return device::toBase64(bytes);
}

} // namespace zezuvuro
