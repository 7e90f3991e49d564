#pragma once

#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/rules/tryPay.h"

#include <functional>

namespace zezuvuro {

/// Something that the player is asked to pay for.
struct Deal {
    /// Whether it can still be had.
    std::function<bool()> isOpen;
    /// What it costs now.
    std::function<Price()> price;
    /// Takes that price, or says that the player has too little, and gives what it is for.
    Callback<> close;
};
/// Shows the player a price, and calls `onYes` if they agree to it.
using PriceQuestion = std::function<void(const Price& price, const Callback<>& onYes)>;

/// All that asks before it costs something asks here. The answer may come late: nobody pays more than was shown, or for
/// what has gone meanwhile. What is free is given without a question.
void askToPay(const Deal& deal, const PriceQuestion& ask);
/// Asks in a standard dialog. See withPrice().
void askToPay(const Deal& deal, const Question& question);
/// Puts the price into the message, as the inserts "amount", and "price" with its currency.
Question withPrice(Question question, const Price& price, const Callback<>& onYes);

} // namespace zezuvuro
