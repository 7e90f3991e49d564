#include "corvex/data/encryption/CorvexEncryption.h"

#include "base/Error.h"
#include "device/Crypto.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {
const std::string data = "{\"van\": {\"price\": 5}}", key = "some key";
}

TEST(CorvexEncryption, readsWhatItWroteInEveryForm)
{
    for (bool isSigned : {false, true})
        for (bool isCompressed : {false, true}) {
            const CorvexEncryption::Form form{isSigned, isCompressed};
            const std::string file = CorvexEncryption::encryptBytes(data, key, form);
            EXPECT_EQ(CorvexEncryption::decryptBytes(file, key, form), data);
            EXPECT_NE(CorvexEncryption::encryptBytes(data, key, form), file);
            EXPECT_EQ(CorvexEncryption::checkForSignature(file), isSigned);
        }
}

TEST(CorvexEncryption, readsFilesWrittenElsewhere)
{
    // By OpenSSL, with the vector "01234567".
    const std::string body = *device::fromBase64("I6fP9v9wRNQPUAiE4bTVZGWKwS4+Up5k");
    const std::string file = std::string("\0\x14", 2) + "I0tPUlZYRU5DUllQVEVE" + "01234567" + body;
    EXPECT_EQ(CorvexEncryption::decryptBytes(file, "0123456789abcdef", {true, false}), data);
}

TEST(CorvexEncryption, refusesWhatIsNoFileOfItsKind)
{
    const std::string file = CorvexEncryption::encryptBytes(data, key, {true, false});
    for (std::size_t length : {0, 1, 2, 21})
        EXPECT_FALSE(CorvexEncryption::checkForSignature(file.substr(0, length))) << length;
    EXPECT_FALSE(CorvexEncryption::decryptBytes(data, key));
    for (std::size_t length : {22, 25, 30, 35})
        EXPECT_THROW(CorvexEncryption::decryptBytes(file.substr(0, length), key, {true, false}), base::Error) << length;
    EXPECT_THROW(CorvexEncryption::decryptBytes(file, key, {true, true}), base::Error);
}

TEST(CorvexEncryption, signsMessages)
{
    EXPECT_EQ(CorvexEncryption::hashMessageAuthenticationSha1("", ""), "+9sdGxiqbAgyS31ktx+3Y3BpDh0=");
    EXPECT_EQ(CorvexEncryption::hashMessageAuthenticationSha1("key", "The quick brown fox jumps over the lazy dog"),
        "3nybhbi3iqa8ino29wqQcBydtNk=");
}
