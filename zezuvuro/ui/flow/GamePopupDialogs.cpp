#include "zezuvuro/ui/flow/GamePopupDialogs.h"

#include "zezuvuro/core/dialogs/Turns.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestAwardDialog.h"
#include "zezuvuro/ui/dialog/GenericDialog.h"
#include "zezuvuro/ui/dialog/news/MailListDialog.h"
#include "zezuvuro/ui/dialog/news/NewsDialog.h"
#include "zezuvuro/ui/dialog/offers/BundleDialogs.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/SuitcaseDialog.h"
#include "zezuvuro/ui/dialog/settings/PrivacyDialog.h"
#include "zezuvuro/ui/dialog/settings/RatingsDialog.h"
#include "zezuvuro/ui/dialog/system/ReconnectDialog.h"
#include "zezuvuro/ui/flow/offerMoreRoom.h"
#include "zezuvuro/ui/flow/PurchaseFlow.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HelpRewardDialog.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleDialogs.h"

namespace zezuvuro {

bool GamePopupDialogs::isHomeScreenOpen()
{
    return ZeScreenManager::isHomeScreenOpen();
}

void GamePopupDialogs::rewardDialog(const Gift& gift)
{
    RewardDialog::openGift(gift);
}

void GamePopupDialogs::suitcaseDialog(const Gift& gift)
{
    SuitcaseDialog::open(gift);
}

void GamePopupDialogs::open(std::string_view layout, Callback<> onClose)
{
    if (layout == "privacyDialog")
        return PrivacyDialog::open(onClose);
    if (layout == "newsDialog")
        return NewsDialog::open(onClose);
    if (layout == "mailListDialog")
        return MailListDialog::open(onClose);
    if (layout == "dailyRewardDialog")
        return DailyRewardDialog::open(onClose);
    throw Error("No message opens the layout \"", layout, "\".");
}

void GamePopupDialogs::ratingsDialog(std::string_view message, Callback<> onShown)
{
    RatingsDialog::open(std::string(message), onShown);
}

void GamePopupDialogs::starterPackPopup(const Ref<PurchasableItemData>& pack, Callback<void(bool)> onClosed)
{
    StarterPackPopup::open(pack, onClosed);
}

void GamePopupDialogs::purchaseFlow(const Ref<PurchasableItemData>& item, Callback<void(bool)> onEnd)
{
    PurchaseFlow::start(item, onEnd);
}

void GamePopupDialogs::openStore(std::string_view focusElement)
{
    CornerStore::openStore(focusElement);
}

void GamePopupDialogs::showUpgradeDialog(std::string_view building)
{
    makeMoreRoom(building);
}

bool GamePopupDialogs::canShowChest()
{
    return GachaChestAwardDialog::canOpenNow();
}

void GamePopupDialogs::gachaChestAwardDialog(const OpenedChest& opened, Callback<void(bool)> onReady)
{
    GachaChestAwardDialog::open(opened, onReady);
}

void GamePopupDialogs::vehicleExpiryDialog(const Ref<VehicleData>& vehicle, int coins, int experience)
{
    const VehicleExpiryDialog::Request request{.vehicle = vehicle, .coinTally = coins, .expTally = experience};
    Turns::instance()->add(Turns::news, unowned([request] { VehicleExpiryDialog::open(request); }));
}

void GamePopupDialogs::helpRewardDialog(const Ref<PendingSpiderMiteRewardData>& reward, bool hasHelped)
{
    HelpRewardDialog::open(reward, hasHelped ? HelpRewardDialog::STATE_HELP_PLANT : HelpRewardDialog::STATE_VISIT);
}

void GamePopupDialogs::chooseAccountDialog(const Value& inserts, Callback<> onDeviceChosen, Callback<> onAccountChosen)
{
    openScreen<GenericDialog>("chooseAccountDialog", SCREEN_LAYER_CONFIRMATION, [=](GenericDialog& dialog) {
        dialog.setup({.titleStringId = "DIALOG_CHOOSE_ACCOUNT_TITLE",
            .contentStringId = "DIALOG_CHOOSE_ACCOUNT_CONTENT",
            .contentData = inserts,
            .btnYesStringId = "DIALOG_CHOOSE_ACCOUNT_DEVICE_BUTTON",
            .yesCallback = onDeviceChosen,
            .btnNoStringId = "DIALOG_CHOOSE_ACCOUNT_FACEBOOK_BUTTON",
            .noCallback = onAccountChosen});
        dialog.disableBackButton();
    });
}

void GamePopupDialogs::reconnectDialog()
{
    ReconnectDialog::open();
}

} // namespace zezuvuro
