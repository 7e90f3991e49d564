#include "zezuvuro/ui/dialog/speedBuy/MissingItemsOffer.h"

#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/rules/Shortfall.h"
#include "zezuvuro/rules/tryPay.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"

namespace zezuvuro {

std::string missingThingsTextId(bool lacksCoins, bool lacksItems)
{
    if (lacksCoins)
        return lacksItems ? "BUY_MISSING_COINS_AND_RESOURCES" : "BUY_MISSING_COINS_PLANT_CONTENT";
    return "BUY_MISSING_RESOURCES_CONTENT";
}

void MissingItemsOffer::open(MissingItemsOffer offer)
{
    const Shortfall shortfall(offer.costs);
    if (!shortfall.hasSomethingToBuy())
        return offer.skip();
    ZeZuvuroSounds::refuse();
    const int coins = shortfall.missingCoins();
    const bool lacksItems = shortfall.missing().size() > (coins > 0 ? 1u : 0u);
    const int price = shortfall.price();
    SpeedBuyDialog::open({.title = "BUY_MISSING_RESOURCES_TITLE",
        .content = offer.content.empty() ? missingThingsTextId(coins > 0, lacksItems) : offer.content,
        .cost = price,
        .itemsRequired = shortfall.costs(),
        .missingCoins = coins,
        .onAccept = unowned([offer, price] { offer.accept(price, StarterPack::offer); })});
}

void MissingItemsOffer::skip() const
{
    if (checkFunds(Price::zizazuvi(Shortfall(costs).zizazuviNeeded())) && onBought)
        onBought();
}

void MissingItemsOffer::accept(int shownPrice, StarterPack starterPack) const
{
    if (isStillWanted && !isStillWanted())
        return;
    const Shortfall shortfall(costs);
    if (!checkFunds(Price::zizazuvi(shortfall.zizazuviNeeded()), starterPack))
        return;
    shortfall.buy(shownPrice, {.source = source, .subSource = subSource, .itemName = itemName, .itemAmount = 1},
        itemSource.empty() ? source : itemSource, onBought);
}

} // namespace zezuvuro
