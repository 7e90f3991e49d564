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
#include "zezuvuro/rules/askToPay.h"
#include "zezuvuro/rules/sowing.h"
#include "zezuvuro/ui/dialog/cheatDialog/cheatSelectors.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchaseMysterySeedDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/Equipment.h"

namespace zezuvuro {

namespace {

bool isFree(const Ref<PlotInfo>& plot)
{
    return sowingObstacle(*plot) == SowingObstacle::none;
}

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

    if (TweakableData::isCoinsForRealMoneyActive())
        return celebrate(sow(*seed, plot));
    askToPay({.isOpen = [plot] { return isFree(plot); },
                 .price = [seed] { return Price::zizazuvi(MissingCoins::forSeed(*seed).zizazuvi); },
                 .close = unowned([=] { celebrate(buyCoinsAndSow(*seed, plot)); })},
        [seed](const Price& price, const Callback<>& onYes) {
            SpeedBuyDialog::open({.title = "BUY_MISSING_COINS_PLANT_TITLE",
                .content = "BUY_MISSING_COINS_PLANT_CONTENT",
                .cost = toInt32(price.amount),
                .missingCoins = MissingCoins::forSeed(*seed).missing,
                .onAccept = onYes});
        });
}

void offerMysterySeed(const Ref<PlotInfo>& plot)
{
    if (plot->isEquipmentUpgrading())
        return offerUpgradeSpeedUp();
    const auto plant = [plot] {
        const bool isSown = sowMysterySeed(plot);
        celebrate(isSown);
        if (isSown && CheatToggles::instance()->mysterySeedCheatEnabled)
            openCheatMysterySeedSelector(plot);
    };
    const auto price = [] {
        return Price::zizazuvi(CoreEngine::playerInfo()->mysterySeedCount() > 0 ? 0 : mysterySeedPrice());
    };
    if (checkFunds(price()))
        askToPay({.isOpen = [plot] { return isFree(plot); }, .price = price, .close = unowned(plant)},
            &PurchaseMysterySeedDialog::open);
}

} // namespace zezuvuro
