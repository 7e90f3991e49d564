#pragma once

#include "zezuvuro/data/serialization/player/PlayerWallet.h"

namespace zezuvuro {

/// An amount of "coins", "zizazuvi" or "guano".
struct Price {
    std::string currency;
    double amount = 0;

    static Price coins(double amount) { return {std::string(PlayerWallet::CURRENCY_COINS), amount}; }
    static Price zizazuvi(double amount) { return {std::string(PlayerWallet::CURRENCY_ZIZAZUVI), amount}; }
    static Price guano(double amount) { return {std::string(PlayerWallet::CURRENCY_GUANO), amount}; }
};

/// Whether the way from a "not enough" dialog to the store leads past the starter pack. Coins never do.
enum class StarterPack { offer, skip };

/// Takes the price from the player and returns true, or shows the currency's "not enough" dialog and returns false.
///
///     if (tryPay(Price::zizazuvi(cost), {.source = "speedUp", .itemName = plantId}))
///         plot->finishGrowing();
[[nodiscard]] bool tryPay(const Price& price, const Reason& reason);
/// The same without taking anything: for model calls that charge by themselves.
[[nodiscard]] bool checkFunds(const Price& price, StarterPack starterPack = StarterPack::offer);

} // namespace zezuvuro
