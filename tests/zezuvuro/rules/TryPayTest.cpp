#include "zezuvuro/rules/tryPay.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(TryPay, takesTheWholePriceOrShowsWhatIsMissing)
{
    SmallWorld world;
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    for (const auto& [currency, message] : {std::pair{"coins", "NOT_ENOUGH_COINS"},
             {"zizazuvi", "NOT_ENOUGH_ZIZAZUVI_TO_EARN"}, {"guano", "NOT_ENOUGH_GUANO"}}) {
        player->addCurrency(currency, 5, {.source = "test"});
        int balance = 0;
        while (player->hasCurrency(currency, balance + 1))
            ++balance;
        EXPECT_FALSE(tryPay({currency, balance + 1.0}, {.source = "test"}));
        EXPECT_EQ(world.dialogs->dialogs.back().text, message);
        EXPECT_TRUE(tryPay({currency, balance + 0.0}, {.source = "test"}));
        EXPECT_FALSE(player->hasCurrency(currency, 1));
    }
    EXPECT_EQ(world.dialogs->dialogs.size(), 3U);
    EXPECT_THROW((void)tryPay(Price::coins(-1), {.source = "test"}), Error);
}
