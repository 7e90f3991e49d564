#pragma once

#include "zezuvuro/data/rewards/RewardType.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace zezuvuro {

class PlayerInfo;

/// One thing that prices are in, as a row of the table in Currency.cpp.
struct Currency {
    std::string_view id; ///< "coins"

    // Text ids
    std::string_view nameId;
    std::string_view singularId;
    std::string_view useId;    ///< What it is good for.
    std::string_view sourceId; ///< Where more of it comes from.

    // Pictures
    std::string_view rewardIcon;
    std::string_view priceIcon;       ///< Stands before a price.
    std::string_view pile, largePile; ///< For prizes.
    int pileFrom, largePileFrom;      ///< The smallest amounts that are shown so. Less has the reward's own figure.

    // On its way to the HUD
    std::string_view flightTextId;
    std::string_view flightColorKey; ///< Of the layout.
    std::string_view flightImage;

    std::uint32_t textColor;
    double (*owned)(const PlayerInfo& player);
};

std::span<const Currency> allCurrencies();
/// Null for real money, and for all that is no currency.
const Currency* findCurrency(std::string_view id);
/// Of a reward or cost: guano has a type of its own beside "currency".
const Currency* findCurrency(RewardType type, std::string_view item);
/// The same id. Throws if it is no currency, so that a definition with such a price counts as missing.
std::string needCurrency(std::string id);

} // namespace zezuvuro
