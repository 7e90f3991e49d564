#pragma once

#include <cstdint>
#include <span>
#include <string_view>

namespace zezuvuro {

class PlayerInfo;

/// One thing that prices are in, as a row of the table in Currency.cpp. How it flies to its counter stands with the
/// other flights in ui/flow/rewardLooks.cpp.
struct Currency {
    std::string_view id; ///< "coins"

    // Text ids
    std::string_view nameId;
    std::string_view singularId;
    std::string_view useId; ///< What it is good for.

    // Pictures
    std::string_view rewardIcon;
    std::string_view priceIcon;       ///< Stands before a price.
    std::string_view pile, largePile; ///< For prizes.
    int pileFrom, largePileFrom;      ///< The smallest amounts that are shown so. Less has the reward's own figure.

    std::uint32_t textColor;
    double (*owned)(const PlayerInfo& player);
};

std::span<const Currency> allCurrencies();
/// Null for real money, and for all that is no currency.
const Currency* findCurrency(std::string_view id);

} // namespace zezuvuro
