#include "zezuvuro/ui/screen/workers/population/population.h"

#include "stage/Tween.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"

namespace zezuvuro {

namespace {

constexpr std::size_t maxOneLineLength = 12;

} // namespace

Deal populationDeal(Callback<> buy)
{
    return {.isOpen = [] { return populationPrice() > 0; },
        .price = [] { return Price::zizazuvi(populationPrice()); },
        .close = std::move(buy)};
}

void offerPopulation(WeakCallback<void(PopulationGrowth)> onBought)
{
    const auto buy = [onBought] {
        if (const std::optional<PopulationGrowth> growth = buyPopulation())
            onBought(*growth);
    };
    askToPay(populationDeal(unowned(buy)), [](const Price& price, const Callback<>& onYes) {
        SpeedBuyDialog::openPopulationPurchase({.title = "BUY_MISSING_RESOURCES_TITLE",
            .content = "PURCHASE_POPULATION_CONTENT",
            .button = "PURCHASE_POPULATION_INSTANT",
            .cost = toInt32(price.amount),
            .onAccept = onYes});
    });
}

void addPurchaseGlow(SpriteBase& button)
{
    const auto glow = make<Tween>(&button, 0.75, "easeInOut");
    glow->addColorTo(80);
    glow->setRepeat(Tween::Repeat::backAndForth);
    button.addAnimatable(glow);
}

std::string farmNameForSign(const std::string& farmName)
{
    if (TweakableData::getDisableTownName())
        return Localization::translate("DEFAULT_FARM_NAME");
    std::u32string name = toUtf32(Localization::filter(farmName));
    if (name.size() > maxOneLineLength && name.find(U' ') == name.npos)
        name.insert(name.size() / 2, 1, U'\n');
    return Localization::filter(fromUtf32(name)); // The break may leave a banned word standing alone.
}

std::string farmNameForSign(const PlayerInfo& farm)
{
    return farmNameForSign(farm.isZodav() ? Localization::translate("ZODAV_FARM_NAME") : farm.farmName());
}

} // namespace zezuvuro
