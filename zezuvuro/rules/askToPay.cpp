#include "zezuvuro/rules/askToPay.h"

#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/static/AwardableData.h"

namespace zezuvuro {

void askToPay(const Deal& deal, const PriceQuestion& ask)
{
    if (!deal.isOpen())
        return DialogUtil::instance()->oneButtonConfirmation({.title = "DEAL_OVER_TITLE", .message = "DEAL_OVER"});
    const Price shown = deal.price();
    if (shown.amount == 0)
        return deal.close();
    ask(shown, unowned([=] {
        if (deal.isOpen() && deal.price().amount <= shown.amount)
            deal.close();
        else
            askToPay(deal, ask);
    }));
}

void askToPay(const Deal& deal, const Question& question)
{
    askToPay(deal, [question](const Price& price, const Callback<>& onYes) {
        DialogUtil::instance()->twoButtonConfirmation(withPrice(question, price, onYes));
    });
}

Question withPrice(Question question, const Price& price, const Callback<>& onYes)
{
    const std::string amount = NumberUtils::formatNumber(price.amount);
    const bool isPremium = price.currency == PlayerWallet::CURRENCY_ZIZAZUVI;
    question.inserts = asMap(question.inserts);
    question.inserts.set("amount", price.amount);
    question.inserts.set("price",
        concat({amount, " ", AwardableData::getNounForAward("currency", price.currency, toInt32(price.amount))}));
    question.accept = isPremium ? amount : "STORE_BUY";
    question.accepting = isPremium ? Accepting::spendsZizazuvi : Accepting::spendsCoins;
    question.onAccept = onYes;
    return question;
}

} // namespace zezuvuro
