#include "zezuvuro/ui/dialog/slacker/PurchaseSlackerCapacityDialog.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/SlackerCapacityData.h"
#include "zezuvuro/ui/dialog/slacker/SlackerCapacityIncreaseDialog.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/screen/workers/population/population.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

namespace zezuvuro {

namespace {

constexpr double secondsUntilClosing = 1.2;

} // namespace

void PurchaseSlackerCapacityDialog::open()
{
    openScreen<PurchaseSlackerCapacityDialog>("purchaseSlackerCapacityDialog", SCREEN_LAYER_CONFIRMATION,
        [](PurchaseSlackerCapacityDialog& dialog) { dialog.setup(); });
}

void PurchaseSlackerCapacityDialog::setup()
{
    requireLayoutItem<SpriteBase>("slackerButtonIcon.picture")->setDesaturated(true);
    showCapacity();

    const auto button = onTap<PriceButton>("buyButton", {this, [this] { _confirmCallback.callOnce(); }});
    if (populationPrice() == 0) {
        button->setVisible(false);
        getLayoutItem("confirmButton")->setVisible(true);
        return requireLayoutItem<TextField>("speechBubbleText")->setTextId("PURCHASE_POPULATION_MAX_CAPACITY");
    }
    button->setEnabled(CoreEngine::playerInfo()->slackerCapacityReached());
    askToPay(populationDeal(method<&PurchaseSlackerCapacityDialog::buy>(this)),
        [this, button](const Price& price, const Callback<>& onYes) {
            button->setPrice(price.amount, price.currency);
            _confirmCallback = onYes;
        });
}

void PurchaseSlackerCapacityDialog::showCapacity()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const int capacity = SlackerCapacityData::getSlackerCapacityForPopulation(player->population());
    requireLayoutItem<TextField>("slackerButtonIcon.capacity")
        ->setText(concat({player->getNumSlackers(), "/", capacity}));
}

void PurchaseSlackerCapacityDialog::buy()
{
    if (!CoreEngine::playerInfo()->hasCurrency(PlayerInfo::CURRENCY_ZIZAZUVI, populationPrice())) {
        dismiss(); // The way to the store has to be clear.
        ScreenManager::instance()->popAllScreens(ScreenManager::SCREEN_LAYER_DIALOG);
    }
    if (!buyPopulation())
        return;

    requireLayoutItem<ButtonBase>("buyButton")->setEnabled(false);
    const auto icon = requireLayoutItem<SpriteBase>("slackerButtonIcon");
    icon->requireLayoutItem<SpriteBase>("picture")->setDesaturated(false);
    showCapacity();
    pulseOnce(icon);
    playSparkle(*icon->requireLayoutItem<SpriteBase>("sparkleContainer"), {.animation = "CollectSparkle", .place = {}});
    delayCall(secondsUntilClosing, {this, [this] { dismiss(); }});
}

} // namespace zezuvuro
