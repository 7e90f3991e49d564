#include "zezuvuro/ui/dialog/speedBuy/MissingItemsOffer.h"

#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/rules/Shortfall.h"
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
    askToPay(offer.deal(StarterPack::offer), [offer](const Price& price, const Callback<>& onYes) {
        const Shortfall shortfall(offer.costs);
        const int coins = shortfall.missingCoins();
        const bool lacksItems = shortfall.missing().size() > (coins > 0 ? 1u : 0u);
        ZeZuvuroSounds::refuse();
        SpeedBuyDialog::open({.title = "BUY_MISSING_RESOURCES_TITLE",
            .content = offer.content.empty() ? missingThingsTextId(coins > 0, lacksItems) : offer.content,
            .cost = toInt32(price.amount),
            .itemsRequired = shortfall.costs(),
            .missingCoins = coins,
            .onAccept = onYes});
    });
}

Deal MissingItemsOffer::deal(StarterPack starterPack) const
{
    const auto buy = [offer = *this, starterPack] {
        const Shortfall shortfall(offer.costs);
        if (checkFunds(Price::zizazuvi(shortfall.zizazuviNeeded()), starterPack))
            shortfall.buy(
                {.source = offer.source, .subSource = offer.subSource, .itemName = offer.itemName, .itemAmount = 1},
                offer.itemSource.empty() ? offer.source : offer.itemSource, offer.onBought);
    };
    return {.isOpen = isOpen,
        .price = [costs = costs] { return Price::zizazuvi(Shortfall(costs).price()); },
        .close = unowned(buy)};
}

} // namespace zezuvuro
