#include "zezuvuro/ui/screen/growOpScreen/planting/offerSeed.h"

#include "corvex/core/AudioManager.h"
#include "zezuvuro/core/CheatToggles.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/rules/sowing.h"
#include "zezuvuro/ui/dialog/cheatDialog/cheatSelectors.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchaseMysterySeedDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/Equipment.h"

namespace zezuvuro {

namespace {

void celebrate(bool isSown)
{
    if (isSown)
        playEffect(ZeZuvuroSounds::plantSeed);
}

} // namespace

void sowOrOffer(const Ref<PlantData>& seed, const Ref<PlotInfo>& plot)
{
    if (plot->isDisposed())
        return;
    if (sowingObstacle(*plot) == SowingObstacle::plant)
        return DialogUtil::instance()->oneButtonDialog(
            {.title = "DIALOG_PLOT_HAS_PLANT_TITLE", .message = "DIALOG_PLOT_HAS_PLANT"});
    if (sowingObstacle(*plot) == SowingObstacle::upgrade)
        return offerUpgradeSpeedUp();

    const MissingCoins missing = MissingCoins::forSeed(*seed);
    if (missing.missing == 0 || TweakableData::isCoinsForRealMoneyActive())
        return celebrate(sow(*seed, plot));
    SpeedBuyDialog::open({.title = "BUY_MISSING_COINS_PLANT_TITLE",
        .content = "BUY_MISSING_COINS_PLANT_CONTENT",
        .cost = missing.zizazuvi,
        .missingCoins = missing.missing,
        .onAccept = unowned([=] {
            if (MissingCoins::forSeed(*seed).zizazuvi > missing.zizazuvi) // Something else was paid meanwhile.
                sowOrOffer(seed, plot);
            else
                celebrate(buyCoinsAndSow(missing, *seed, plot));
        })});
}

void offerMysterySeed(const Ref<PlotInfo>& plot)
{
    if (plot->isEquipmentUpgrading())
        return offerUpgradeSpeedUp();
    const int price = mysterySeedPrice();
    const auto plant = [=] {
        const bool isSown = sowMysterySeed(plot, price);
        celebrate(isSown);
        if (isSown && CheatToggles::instance()->mysterySeedCheatEnabled)
            openCheatMysterySeedSelector(plot);
    };
    if (price == 0 || CoreEngine::playerInfo()->mysterySeedCount() > 0)
        plant();
    else if (checkFunds(Price::zizazuvi(price)))
        PurchaseMysterySeedDialog::open(price, unowned(plant));
}

} // namespace zezuvuro
