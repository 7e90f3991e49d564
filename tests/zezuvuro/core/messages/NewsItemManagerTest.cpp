#include "zezuvuro/core/messages/NewsItemManager.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct News : testing::Test {
    News()
    {
        world.define(R"({"tweakables": {"amazonImageBasePath": "https://images/", "motdImageRelativePath": "news/",
            "motdMessageDefaultImage": "default.png", "motdMailImage": "mail.png", "mailListReward": "5", "mailListUrl": "https://news"}})");
        world.player->setLastReadNews("monday"); // So no picture is fetched.
    }

    SmallWorld world;
    const Ref<NewsItemManager> news = NewsItemManager::instance();
};

TEST_F(News, areSevenAtMost)
{
    Value items = Value::list();
    for (int i = 0; i < 10; ++i)
        items.push(Value::record({{"title", i}}));
    news->deserialize(Value::record({{"messageId", "monday"}, {"items", items}}));
    EXPECT_EQ(news->getNewsItemCount(), 7);
    EXPECT_EQ(news->getItemAtIndex(6)->title(), "6");
    EXPECT_FALSE(news->getItemAtIndex(7));
    EXPECT_THROW(news->createEmptyNewsItem(), Error);
    news->reset();
    EXPECT_EQ(news->getFirstValidItemIndex(), -1);
    news->createEmptyNewsItem();
    EXPECT_EQ(news->getFirstValidItemIndex(), 0);
}

TEST_F(News, havePicturesOfOurServerOnly)
{
    auto addressOf = [](const char* image) {
        NewsItemInfo item;
        item.deserialize(Value::record({{"img", image}}));
        return item.getImageUrl();
    };
    EXPECT_EQ(addressOf("farm.png"), "https://images/news/farm.png");
    EXPECT_EQ(addressOf(""), "https://images/news/default.png");
    EXPECT_EQ(addressOf("https://other/farm.png"), "https://other/farm.png");

    NewsItemInfo item;
    item.deserialize(Value::record({{"img", "https://other/?https://images/news/"}}));
    EXPECT_FALSE(item.getAsset());
    EXPECT_EQ(world.sent("error").size(), 1);
}

TEST_F(News, inviteToTheNewsletterUntilThePlayerHasAnswered)
{
    news->deserialize(nullptr);
    EXPECT_TRUE(news->mailingListItem());
    EXPECT_FALSE(news->isMailingListHidden());
    news->mailListHide();
    EXPECT_TRUE(news->isMailingListHidden());
    news->mailListSubscribe();
    EXPECT_EQ(world.player->mailListStatus(), "");
    EXPECT_TRUE(news->isMailingListHidden()) << "The page is open.";
}

} // namespace
