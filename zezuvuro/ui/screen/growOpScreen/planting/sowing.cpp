#include "zezuvuro/ui/screen/growOpScreen/planting/sowing.h"

#include "base/Convert.h"
#include "base/Text.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CheatToggles.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/player/PlayerWallet.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/MysterySeedData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/rules/tryPay.h"
#include "zezuvuro/ui/dialog/cheatDialog/cheatSelectors.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchaseMysterySeedDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/Equipment.h"

#include <algorithm>

namespace zezuvuro {

namespace {

bool isFree(const PlotInfo& plot)
{
    return !plot.isDisposed() && !plot.hasPlant();
}

void announcePlanting(const PlotInfo& plot, const WeakCallback<>& onPlanted = {})
{
    playEffect(ZeZuvuroSounds::plantSeed);
    sendAnalytic(make<PlantEvent>(plot.plotIndex(), plot.floorIndex().value, plot.plantId(),
        plot.currentPlantMasteryLevel(), plot.waterPumpLevel(), plot.growLightLevel()));
    onPlanted();
    globalEvents()->dispatch(
        Events::SEED_PLANTED, Value::record({{"type", plot.plantId()}, {"index", plot.plotIndex() + 1}}));
}

/// Sells the missing coins for whole zizazuvi, and tries again.
void offerCoins(int missing, const std::string& itemName, Callback<> retry, const Ref<PlotInfo>& plot)
{
    const int rate = std::max(1, TweakableData::getCoinsPerPotbuck());
    const int zizazuvi = (missing + rate - 1) / rate;
    const auto buy = [=]() mutable {
        SaveManager::Operation operation;
        if (!isFree(*plot)
            || !tryPay(Price::zizazuvi(zizazuvi),
                {.source = "plantSeed", .subSource = "buyCoins", .itemName = "buyCoins", .itemAmount = 1}))
            return;
        CoreEngine::playerInfo()->addCurrency(PlayerWallet::CURRENCY_COINS, zizazuvi * rate,
            {.source = "plantSeed", .subSource = "buyCoins", .itemName = itemName});
        retry.callOnce();
    };
    SpeedBuyDialog::open({.title = "BUY_MISSING_COINS_PLANT_TITLE",
        .content = "BUY_MISSING_COINS_PLANT_CONTENT",
        .cost = zizazuvi,
        .missingCoins = missing,
        .onAccept = unowned(buy)});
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

void plantMysterySeed(const Ref<PlotInfo>& plot, PlayerInfo::Seed seed, int price)
{
    SaveManager::Operation operation;
    const std::string plotName = concat({"plot_", plot->plotIndex()});
    if (!isFree(*plot)
        || (price > 0 && !tryPay(Price::zizazuvi(price), {.source = "mysterySeedPurchase", .subSource = plotName})))
        return;
    if (seed == PlayerInfo::Seed::bought)
        trackMysterySeedPurchase(plotName, price);
    CoreEngine::playerInfo()->plantMysterySeed(plot, seed);
    if (CheatToggles::instance()->mysterySeedCheatEnabled)
        openCheatMysterySeedSelector(plot);
    announcePlanting(*plot);
}

} // namespace

void sow(const Ref<PlantData>& seed, const Ref<PlotInfo>& plot, WeakCallback<> onPlanted)
{
    if (plot->isDisposed())
        return;
    if (plot->hasPlant())
        return DialogUtil::instance()->oneButtonDialog(
            {.title = "DIALOG_PLOT_HAS_PLANT_TITLE", .message = "DIALOG_PLOT_HAS_PLANT"});
    if (plot->isEquipmentUpgrading())
        return offerUpgradeSpeedUp();

    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const int mastery = player->getMasteryLevelForPlant(seed->key());
    const Price price{seed->getCurrency(mastery), double(seed->getCost(mastery))};
    const std::string itemName = concat({seed->key(), "_", mastery});
    if (price.currency == PlayerWallet::CURRENCY_COINS && player->coins() < price.amount
        && !TweakableData::isCoinsForRealMoneyActive())
        return offerCoins(
            toInt32(price.amount - player->coins()), itemName, unowned([=] { sow(seed, plot, onPlanted); }), plot);

    SaveManager::Operation operation;
    if (!tryPay(price, {.source = "plantSeed", .itemName = itemName, .itemAmount = 1}))
        return;
    player->plant(*seed, plot);
    announcePlanting(*plot, onPlanted);
}

int mysterySeedPrice()
{
    if (isTutorialFlagSet(TUTORIAL_FLAG_FREE_MYSTERY_SEEDS))
        return 0;
    return MysterySeedSettingsData::getCostForNextSeed(CoreEngine::playerInfo()->dailyMysterySeedsPurchased);
}

void sowMysterySeed(const Ref<PlotInfo>& plot)
{
    const int price = mysterySeedPrice();
    if (plot->isEquipmentUpgrading())
        offerUpgradeSpeedUp();
    else if (price == 0)
        plantMysterySeed(plot, PlayerInfo::Seed::bought, 0);
    else if (CoreEngine::playerInfo()->mysterySeedCount() > 0)
        plantMysterySeed(plot, PlayerInfo::Seed::owned, 0);
    else if (checkFunds(Price::zizazuvi(price)))
        PurchaseMysterySeedDialog::open(
            price, unowned([=] { plantMysterySeed(plot, PlayerInfo::Seed::bought, price); }));
}

} // namespace zezuvuro
