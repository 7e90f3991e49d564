/*
 * Runs the purchase delegate against a local server and checks that a reply counts as a success
 * only if it is signed with the shared secret. The fixture points the backend address and secret
 * at that server, and signedReply() makes answers that pass the check. Each test sends, runs the
 * device until the callbacks have filled a local variable, and then compares it.
 */
#include "corvex/purchases/ProductRequestDelegate.h"

#include "base/Json.h"
#include "corvex/Corvex.h"
#include "tests/support/LocalServer.h"
#include "tests/support/SentForm.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

using namespace corvex;

namespace {

const std::string secret = "not a secret";

struct ProductRequestTest : testing::Test {
    ProductRequestTest()
    {
        Corvex::properties().backendBaseUrl = server.url("/");
        Corvex::platformProperties().backendSecret = secret;
    }
    device::LocalServer::Reply signedReply(const std::string& json, double delaySeconds = 0)
    {
        Value reply = parseJson(json);
        // Signs the record before the signature is added to it, so the signature does not cover
        // itself.
        reply.set("api_signature", make<HMACAuthenticator>(secret)->createSignature(reply));
        return {.body = toJson(reply), .delaySeconds = delaySeconds};
    }

    device::LocalServer server;
    device::TestDevice device;
    Runtime runtime{&device};
    const Ref<ProductRequestDelegate> delegate = make<ProductRequestDelegate>();
};

TEST_F(ProductRequestTest, productsComeWithASignedReply)
{
    // Success may be the number 1 or the text "1". A signed refusal still hands over its list,
    // while an unsigned reply or a status of 500 gives false and null, whatever the body says.
    const std::pair<device::LocalServer::Reply, std::string> cases[] = {
        {signedReply(R"({"success": 1, "products": ["pot"]})"), R"(true ["pot"])"},
        {signedReply(R"({"success": "1"})"), "true null"},
        {signedReply(R"({"success": 0, "products": []})"), "false []"},
        {{.body = R"({"success": 1, "products": ["pot"]})"}, "false null"}, {{.status = 500}, "false null"}};
    for (const auto& [reply, expected] : cases) {
        server.answer("/purchases/productInfo", reply);
        std::string outcome;
        delegate->requestProductInfo({"pot", "seed"}, unowned([&](bool isSuccess, const Value& products) {
            outcome = concat({isSuccess, " ", toJson(products)});
        }));
        device.runUntil([&] { return !outcome.empty(); });
        EXPECT_EQ(outcome, expected);
    }
    const SentForm form(server.requests()[0].body);
    EXPECT_TRUE(form.isSignedWith(secret));
    EXPECT_EQ(form.params.at("productIds"), R"(["pot","seed"])");
    EXPECT_EQ(form.params.at("platformID"), "null");
}

TEST_F(ProductRequestTest, eachReceiptHasItsOwnAnswer)
{
    // The answer for "good" is held back by 0.1 s, so it can arrive after those to later requests
    // and must still reach its own callback.
    const std::map<std::string, device::LocalServer::Reply> replies{
        {"good", signedReply(R"({"product": {"success": true}})", 0.1)},
        {"bad", signedReply(R"({"product": {"success": false}})")},
        {"unsigned", {.body = R"({"product": {"success": true}})"}}};
    server.answer("/purchases/verify", [replies](const device::LocalServer::Request& request) {
        return replies.at(SentForm(request.body).params.at("receipt"));
    });
    std::map<std::string, bool> answers;
    // Each callback copies receipt, because the loop variable is gone by the time the answers
    // arrive.
    for (const std::string receipt : {"good", "bad", "unsigned"})
        delegate->verifyPurchaseWithServer(
            receipt, "pot", unowned([&, receipt](bool isGenuine) { answers[receipt] = isGenuine; }));
    device.runUntil([&] { return answers.size() == 3; });
    EXPECT_THAT(answers,
        testing::ElementsAre(
            testing::Pair("bad", false), testing::Pair("good", true), testing::Pair("unsigned", false)));
}

} // namespace
