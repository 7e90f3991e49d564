#include "zezuvuro/ui/widget/ProductReward.h"
#include "tests/zezuvuro/ui/widget/FigureSheet.h"
#include "zezuvuro/data/serialization/IProductRewardCollector.h"
#include "zezuvuro/data/static/AwardData.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct Source : Object, IProductRewardCollector {
    Ref<AwardData> collect(std::uint32_t quantity) override
    {
        const int given = std::min(static_cast<int>(quantity), maxAtOnce);
        total += given;
        return make<AwardData>(item, given);
    }
    std::string item;
    int maxAtOnce = 1000;
    int total = 0;
};

struct ProductRewardTest : testing::Test {
    void offer(const std::string& item, int quantity)
    {
        source->item = item;
        bubble->setupCollect(source, unowned([this](Event& event) {
            EXPECT_EQ(event.data()["collector"], Value(source));
            ++completions;
        }));
        bubble->setup(make<AwardData>(item, quantity));
    }

    int completions = 0;
    FigureSheet sheet;
    Ref<Source> source = make<Source>();
    Ref<ProductReward> bubble = sheet.build<ProductReward>("productReward", 400, 700);
};

} // namespace

TEST_F(ProductRewardTest, goodsLeaveOneByOneAndWhatIsLeftCanBeCollectedLater)
{
    source->maxAtOnce = 3;
    offer("bread", 5);
    sheet.picture("product_reward");
    sheet.hand().tap(sheet.pointOf("productReward/bubble"));
    bubble->collect();
    EXPECT_EQ(source->total, 3);
    sheet.waitUntil([&] { return sheet.text("quantityText") == "*4"; });
    EXPECT_EQ(completions, 0);
    sheet.waitUntil([&] { return completions == 1; });
    EXPECT_EQ(sheet.text("quantityText"), "*2");

    sheet.tap("productReward/bubble");
    sheet.waitUntil([&] { return completions == 2; });
    EXPECT_EQ(source->total, 5);
    EXPECT_FALSE(bubble->visible());
}

TEST_F(ProductRewardTest, aRewardThatFliesAsAWholeLeavesItEmptyAtOnce)
{
    offer("coins", 40);
    EXPECT_TRUE(sheet.isShown("productReward/icon"));
    sheet.hand().tap(sheet.pointOf("productReward/bubble"));
    EXPECT_FALSE(sheet.isShown("productReward/icon"));
    EXPECT_FALSE(sheet.isShown("productReward/quantityText"));
    sheet.waitUntil([&] { return !bubble->visible(); });
    EXPECT_EQ(completions, 0);

    offer("coins", 5); // While the first reward still flies.
    EXPECT_TRUE(sheet.isShown("productReward/icon"));
    sheet.pass(2);
    EXPECT_EQ(completions, 1);
    EXPECT_TRUE(bubble->visible());
}

TEST_F(ProductRewardTest, completesOnceWhenItIsDisposedBeforeTheLanding)
{
    int expected = 0;
    for (const char* item : {"coins", "bread"}) {
        for (const double seconds : {0.1, 0.85}) {
            offer(item, 4);
            bubble->collect();
            sheet.pass(seconds);
            bubble->removeFromParent(Then::dispose);
            EXPECT_EQ(completions, ++expected) << item << " after " << seconds;
            bubble = sheet.build<ProductReward>("productReward");
        }
    }
    sheet.pass(2);
    EXPECT_EQ(completions, expected);
}

TEST_F(ProductRewardTest, keepsGoodsThatDoNotFitAndSaysSo)
{
    offer("bread", 9999);
    sheet.tap("productReward/bubble");
    sheet.waitUntil([&] { return sheet.showsText("The Stash Is Full"); });
    EXPECT_EQ(source->total, 0);
    EXPECT_EQ(bubble->awardData()->quantity(), 9999);
}
