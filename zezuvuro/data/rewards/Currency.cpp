#include "zezuvuro/data/rewards/Currency.h"

#include "zezuvuro/data/serialization/PlayerInfo.h"

#include <algorithm>
#include <limits>

namespace zezuvuro {

namespace {

constexpr int never = std::numeric_limits<int>::max();

constexpr Currency currencies[] = {
    {.id = "coins",
        .nameId = "COINS",
        .singularId = "COIN",
        .useId = "TOOLTIP_USE_COINS",
        .sourceId = "TOOLTIP_FROM_JOB_BOARD",
        .rewardIcon = "RewardCoins",
        .priceIcon = "CoinPriceIcon",
        .pile = "pack_coins1",
        .largePile = "pack_coins2",
        .pileFrom = 1,
        .largePileFrom = 200,
        .flightTextId = "FLOATING_TEXT_COINS",
        .flightColorKey = "coinTextColor",
        .flightImage = "mark_coin",
        .textColor = 0xFFD258,
        .owned = [](const PlayerInfo& player) { return double(player.coins()); }},
    {.id = "zizazuvi",
        .nameId = "ZIZAZUVI",
        .singularId = "ZIZAZUVI",
        .useId = "TOOLTIP_USE_ZIZAZUVI",
        .sourceId = "TOOLTIP_FROM_REWARDS",
        .rewardIcon = "RewardPremiumBucks",
        .priceIcon = "PremiumPriceIcon",
        .pile = "pack_gems1",
        .largePile = "pack_gems2",
        .pileFrom = 2,
        .largePileFrom = 20,
        .flightTextId = "FLOATING_TEXT_ZIZAZUVI",
        .flightColorKey = "zizazuviTextColor",
        .flightImage = "mark_gem",
        .textColor = 0xA2E059,
        .owned = [](const PlayerInfo& player) { return double(player.zizazuvi()); }},
    {.id = "guano",
        .nameId = "GUANO",
        .singularId = "GUANO",
        .useId = "TOOLTIP_USE_GUANO",
        .sourceId = "TOOLTIP_FROM_IN_APP_PURCHASE",
        .rewardIcon = "RewardGuano",
        .priceIcon = "GuanoPriceIcon",
        .pile = "GuanoRewardIcon",
        .largePile = "GuanoRewardIcon",
        .pileFrom = 1,
        .largePileFrom = never,
        .flightTextId = "FLOATING_TEXT_GUANO",
        .flightColorKey = "guanoTextColor",
        .flightImage = "mark_guano",
        .textColor = 0xC6AE95,
        .owned = [](const PlayerInfo& player) { return double(player.guano()); }},
};

} // namespace

std::span<const Currency> allCurrencies()
{
    return currencies;
}

const Currency* findCurrency(std::string_view id)
{
    const auto* const found = std::ranges::find(currencies, id, &Currency::id);
    return found == std::end(currencies) ? nullptr : found;
}

const Currency* findCurrency(RewardType type, std::string_view item)
{
    return findCurrency(type == "currency" ? item : type.word());
}

std::string needCurrency(std::string id)
{
    if (!findCurrency(id))
        throw Error("There is no currency ", id, ".");
    return id;
}

} // namespace zezuvuro
