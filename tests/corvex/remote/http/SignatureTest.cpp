/*
 * Pins down the exact text that signatures are made from, since both sides must build the same
 * one. QueryWriter turns a record into sorted, encoded text, and HMACAuthenticator signs that text
 * and writes the signature and the time into the same record. For replies, JSONResponse parses the
 * text and lets the authenticator compare the signature it carries.
 */
#include "base/Json.h"
#include "corvex/core/Runtime.h"
#include "corvex/remote/http/Response.h"
#include "corvex/remote/http/Writer.h"
#include "device/Crypto.h"
#include "tests/support/TestDevice.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

const std::string secret = "not a secret";

struct QueryCase {
    std::string name, params, query;

    friend void PrintTo(const QueryCase& one, std::ostream* out) { *out << one.params; }
};
class QueryWriterTest : public testing::TestWithParam<QueryCase> {};

TEST_P(QueryWriterTest, writesWhatServersSign)
{
    EXPECT_EQ(QueryWriter().writeData(parseJson(GetParam().params)), GetParam().query);
}

// Keys are ordered as if written in small letters: "a_b" comes before "aB" because "_" sorts
// before "b", though after "B". True becomes 1 at the top level but stays true inside a list,
// which is written as JSON. A space becomes "+", and "é" is encoded as its two UTF-8 bytes.
INSTANTIATE_TEST_SUITE_P(Parameters, QueryWriterTest,
    testing::Values(QueryCase{"none", "{}", ""},
        QueryCase{"keysInOrderOfTheirSmallLetters", R"({"Zeta": 1, "aB": 2, "a_b": 3, "alpha": 4, "ID": 5, "id": 6})",
            "a_b=3&aB=2&alpha=4&ID=5&id=6&Zeta=1"},
        QueryCase{"flagsAreNumbersOnlyOutside", R"({"a": true, "b": false, "c": [true]})", "a=1&b=0&c=%5Btrue%5D"},
        QueryCase{"listsAndNull", R"({"a": [1, "a b"], "b": null})", "a=%5B1%2C%22a+b%22%5D&b=null"},
        QueryCase{"numbers", R"({"a": 500, "b": 0.5, "c": 1e21})", "a=500&b=0.5&c=1e%2B21"},
        QueryCase{"marks", R"({"a": "-_.!~*()'", "b": "%20", "c": "a=b&c/d+é"})",
            "a=-_.%21%7E%2A%28%29%27&b=%2520&c=a%3Db%26c%2Fd%2B%C3%A9"}),
    [](const auto& test) { return test.param.name; });

struct SignatureTest : testing::Test {
    device::TestDevice device;
    Runtime runtime{&device};
};

TEST_F(SignatureTest, coversAllParametersAndTheTime)
{
    const Value params = parseJson(R"({"A": "x y", "b": true, "c": {"k": 1}, "d": null, "e": "a*b~"})");
    make<HMACAuthenticator>(secret, 500)->signData(params);
    const std::string text = "A=x+y&b=1&c=%7B%22k%22%3A1%7D&d=null&e=a%2Ab%7E&timestamp=500";
    // The secret is used twice, as the key and as the end of the signed text.
    EXPECT_EQ(params["signature"].text(), device::toBase64(device::hmacSha1(secret, text + secret)));
    EXPECT_EQ(params["timestamp"], Value(500));

    const Value before = params["signature"];
    // The record already holds a signature now, so an equal result shows that the old one is left
    // out of the signed text.
    make<HMACAuthenticator>(secret, 500)->signData(params);
    EXPECT_EQ(params["signature"], before) << "A request that is sent again is signed as the first time.";
}

TEST_F(SignatureTest, isMadeAtTheTimeOfSendingUnlessOneIsGiven)
{
    const double time = device::ManualClock::start.millis;
    device.manualClock->setWallTime({time + 0.7});
    // A negative time means the clock's time with its fraction cut off, so 0.7 is dropped and not
    // rounded up. Zero is a time like any other.
    for (const auto& [given, sent] : {std::pair(-1.0, time), {-5.0, time}, {0.0, 0.0}})
        EXPECT_EQ(make<HMACAuthenticator>(secret, given)->signData(Value::record())["timestamp"], Value(sent)) << given;
}

TEST_F(SignatureTest, ofAReplyHoldsOnlyForTheWholeReply)
{
    const auto signer = make<HMACAuthenticator>(secret);
    const Value reply = parseJson(R"({"product": {"success": true}, "ids": ["a"]})");
    const std::string signature = signer->createSignature(reply);

    auto isGenuine = [&](std::string json) {
        // Puts the real signature in place of the 9 letters. The search minds capitals, so the key
        // "api_signature" is not hit.
        json.replace(json.find("SIGNATURE"), 9, signature);
        const auto response = make<JSONResponse>(signer);
        EXPECT_TRUE(response->setParams(json));
        return response->authenticate();
    };
    EXPECT_TRUE(isGenuine(R"({"api_signature": "SIGNATURE", "product": {"success": true}, "ids": ["a"]})"));
    // A changed value, an added key, a signature under another key and a list instead of a record
    // must each fail, although all of them carry the right signature.
    EXPECT_FALSE(isGenuine(R"({"api_signature": "SIGNATURE", "product": {"success": true}, "ids": ["b"]})"));
    EXPECT_FALSE(isGenuine(R"({"api_signature": "SIGNATURE", "product": {"success": true}, "ids": ["a"], "x": 1})"));
    EXPECT_FALSE(isGenuine(R"({"signature": "SIGNATURE", "product": {"success": true}, "ids": ["a"]})"));
    EXPECT_FALSE(isGenuine(R"(["SIGNATURE"])"));
}

} // namespace
