#include "zezuvuro/rules/sowing.h"

#include "base/Convert.h"
#include "base/Text.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/MysterySeedData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/PurchasableData.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// For analytics.
std::string nameOfSeed(const PlantData& seed)
{
    return concat({seed.key(), "_", CoreEngine::playerInfo()->getMasteryLevelForPlant(seed.key())});
}

void announcePlanting(const PlotInfo& plot)
{
    sendAnalytic(make<PlantEvent>(plot.plotIndex(), plot.floorIndex().value, plot.plantId(),
        plot.currentPlantMasteryLevel(), plot.waterPumpLevel(), plot.growLightLevel()));
    globalEvents()->dispatch(
        Events::SEED_PLANTED, Value::record({{"type", plot.plantId()}, {"index", plot.plotIndex() + 1}}));
}

void trackMysterySeedPurchase(std::string_view plotName, int price)
{
    const bool isTutorial = isTutorialFlagSet(TUTORIAL_FLAG_FREE_MYSTERY_SEEDS);
    const auto event = make<QuentaCurrencyEvent>();
    event->addCurrencyIn({.currency = PlayerWallet::CURRENCY_MYSTERY_SEED,
        .amount = 1,
        .source = price > 0 ? "tendingTool"
            : isTutorial    ? "tutorial"
                            : "freeDaily",
        .subSource = plotName,
        .itemName = "mysterySeed",
        .balance = double(CoreEngine::playerInfo()->mysterySeedCount())});
    sendAnalytic(event);
}

} // namespace

SowingObstacle sowingObstacle(const PlotInfo& plot)
{
    if (plot.isDisposed() || plot.hasPlant())
        return SowingObstacle::plant;
    return plot.isEquipmentUpgrading() ? SowingObstacle::upgrade : SowingObstacle::none;
}

Price priceOfSeed(const PlantData& seed)
{
    const int mastery = CoreEngine::playerInfo()->getMasteryLevelForPlant(seed.key());
    return {seed.getCurrency(mastery), double(seed.getCost(mastery))};
}

bool sow(const PlantData& seed, const Ref<PlotInfo>& plot)
{
    SaveManager::Operation operation;
    if (sowingObstacle(*plot) != SowingObstacle::none
        || !tryPay(priceOfSeed(seed), {.source = "plantSeed", .itemName = nameOfSeed(seed), .itemAmount = 1}))
        return false;
    CoreEngine::playerInfo()->plant(seed, plot);
    announcePlanting(*plot);
    return true;
}

MissingCoins MissingCoins::forSeed(const PlantData& seed)
{
    const Price price = priceOfSeed(seed);
    const bool isPaidInCoins = price.currency == PlayerWallet::CURRENCY_COINS;
    const int missing = isPaidInCoins ? std::max(0, toInt32(price.amount - CoreEngine::playerInfo()->coins())) : 0;
    const int rate = coinsPerZizazuvi();
    const int zizazuvi = (missing + rate - 1) / rate;
    return {missing, zizazuvi, zizazuvi * rate};
}

bool buyCoinsAndSow(const PlantData& seed, const Ref<PlotInfo>& plot)
{
    SaveManager::Operation operation;
    const MissingCoins missing = MissingCoins::forSeed(seed);
    if (!tryPay(Price::zizazuvi(missing.zizazuvi),
            {.source = "plantSeed", .subSource = "buyCoins", .itemName = "buyCoins", .itemAmount = 1}))
        return false;
    if (missing.bought > 0)
        CoreEngine::playerInfo()->addCurrency(PlayerWallet::CURRENCY_COINS, missing.bought,
            {.source = "plantSeed", .subSource = "buyCoins", .itemName = nameOfSeed(seed)});
    return sow(seed, plot);
}

// Mystery seeds

int mysterySeedPrice()
{
    if (isTutorialFlagSet(TUTORIAL_FLAG_FREE_MYSTERY_SEEDS))
        return 0;
    return MysterySeedSettingsData::getCostForNextSeed(CoreEngine::playerInfo()->dailyMysterySeedsPurchased);
}

bool sowMysterySeed(const Ref<PlotInfo>& plot)
{
    const int price = mysterySeedPrice();
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const bool isOwned = price > 0 && player->mysterySeedCount() > 0;
    const std::string plotName = concat({"plot_", plot->plotIndex()});
    SaveManager::Operation operation;
    if (sowingObstacle(*plot) != SowingObstacle::none
        || (!isOwned && !tryPay(Price::zizazuvi(price), {.source = "mysterySeedPurchase", .subSource = plotName})))
        return false;
    if (!isOwned)
        trackMysterySeedPurchase(plotName, price);
    player->plantMysterySeed(plot, isOwned ? PlayerInfo::Seed::owned : PlayerInfo::Seed::bought);
    announcePlanting(*plot);
    return true;
}

} // namespace zezuvuro
