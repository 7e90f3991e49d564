#include "device/Crypto.h"

#include "base/Error.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

namespace device {
namespace {

using base::Error;

// Published test values: RFC 2202, RFC 4648, RFC 6229, and Schneier's for Blowfish.
TEST(Crypto, agreesWithThePublishedValues)
{
    EXPECT_EQ(toHex(hmacSha1("Jefe", "what do ya want for nothing?")), "effcdf6ae5eb2fa2d27416d5f184df9c259a7c79");
    EXPECT_EQ(toBase64(hmacSha1("", "")), "+9sdGxiqbAgyS31ktx+3Y3BpDh0=");
    EXPECT_EQ(toBase64("fooba"), "Zm9vYmE=");
    EXPECT_EQ(fromBase64("Zm9vYmE="), "fooba");
    EXPECT_EQ(fromBase64("Zm9v*"), std::nullopt);
    EXPECT_EQ(fromHex("00fF"), std::string("\0\xFF", 2));
    EXPECT_EQ(fromHex("0"), std::nullopt);
    EXPECT_EQ(toHex(rc4(std::string(8, '\0'), "\x01\x02\x03\x04\x05")), "b2396305f03dc027");

    const std::string key = *fromHex("0123456789abcdeff0e1d2c3b4a59687"), vector = *fromHex("fedcba9876543210");
    const std::string text("7654321 Now is the time for \0\0\0\0", 32);
    EXPECT_EQ(toHex(encryptBlowfish(text, key, vector)).substr(0, 64),
        "6b77b4d63006dee605b156e27403979358deb9e7154616d959f1652bd5ff92cc");
}

TEST(Crypto, blowfishGivesBackWhatItGot)
{
    const std::string vector = randomBytes(8);
    for (const std::string key : {"k", "a longer key"})
        for (std::size_t length : {0, 1, 7, 8, 9, 1000}) {
            const std::string bytes = randomBytes(length);
            const std::string encrypted = encryptBlowfish(bytes, key, vector);
            EXPECT_EQ(encrypted.size(), length / 8 * 8 + 8);
            EXPECT_EQ(decryptBlowfish(encrypted, key, vector), bytes);
        }
    EXPECT_THROW(decryptBlowfish("1234567", "key", vector), Error);
    EXPECT_THROW(decryptBlowfish("", "key", vector), Error);
    EXPECT_THROW(decryptBlowfish(std::string(64, 'x'), "another key", "12345678"), Error);
}

TEST(Crypto, compressedDataIsCheckedAndBounded)
{
    const std::string text(100000, 'a');
    const std::string compressed = deflateRaw(text);
    EXPECT_LT(compressed.size(), 1000);
    EXPECT_EQ(inflateRaw(compressed), text);
    EXPECT_EQ(inflateRaw(deflateRaw("")), "");
    EXPECT_THROW(inflateRaw(compressed, 50000), Error);
    EXPECT_THROW(inflateRaw(compressed.substr(0, compressed.size() / 2)), Error);
    EXPECT_THROW(inflateRaw(""), Error);
}

TEST(Crypto, everyUuidIsAnotherOne)
{
    EXPECT_THAT(
        newUuid(), testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    EXPECT_NE(newUuid(), newUuid());
}

} // namespace
} // namespace device
