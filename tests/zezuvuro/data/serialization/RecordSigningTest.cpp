#include "zezuvuro/data/serialization/RecordSigning.h"
#include "corvex/Corvex.h"
#include "device/Crypto.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct RecordSigningTest : testing::Test {
    SmallWorld world;
};

} // namespace

TEST_F(RecordSigningTest, signsTheTextsWithTheSecretAndThePlayer)
{
    const std::string key = Corvex::platformProperties().giftBoxSecret + "0";
    EXPECT_EQ(
        sign({7, "mint", -1, 1767614400000.0}), device::toBase64(device::hmacSha1(key, "7mint-11767614400000" + key)));
}

TEST_F(RecordSigningTest, aGiftThatWasChangedOutsideTheGameIsFound)
{
    auto gift = make<GiftItemInfo>();
    gift->setupGiftItem("storage", "wood", 3, "credit", 1000, GiftItemInfo::neverExpires);
    Value saved = gift->serialize();
    gift->deserialize(saved);
    EXPECT_TRUE(gift->verifyGift());
    EXPECT_FALSE(gift->inGiftBox());
    world.player->giftItems().push_back(gift);
    EXPECT_TRUE(gift->inGiftBox());

    saved.set("quantity", 30);
    gift->deserialize(saved);
    EXPECT_FALSE(gift->verifyGift());
    Corvex::platformProperties().environment = "dev";
    EXPECT_TRUE(gift->verifyGift()) << "Developers write records by hand.";
}
