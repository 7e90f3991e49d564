#include "zezuvuro/core/store/ChestOpener.h"

#include "base/Doubtful.h"
#include "corvex/events/Events.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/ConsolidatedAwards.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/rewards/RewardRoute.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

Ref<GachaChestInfo> chests()
{
    return CoreEngine::playerInfo()->gachaChest();
}

} // namespace

void ChestOpener::onConstruct()
{
    globalEvents()->listen(corvex::Events::SCREEN_LAYER_REVEALED, method<&ChestOpener::openNext>(this));
    globalEvents()->listen(Events::GACHA_CHESTS_ADDED, {this, [this] {
                                                            _wasFailureTold = false;
                                                            openNext();
                                                        }});
}

void ChestOpener::openNext()
{
    if (_isInProgress || !PopupDialogs::instance()->canShowChest()) // The notice reveals its own layer, too.
        return;
    if (std::exchange(_isNextSkipped, false) || !chests()->bringNextChestToFront())
        return;
    const Ref<SaveManager> saves = SaveManager::instance();
    Backend::instance()->request("service/openGachaChest",
        Value::record({{"platformId", saves->userId()}, {"platform", saves->platform()},
            {"userLevel", CoreEngine::playerInfo()->level()}, {"gachaChestId", chests()->firstChest().chestId}}),
        method<&ChestOpener::onOpened>(this), method<&ChestOpener::onFailed>(this));
    _isInProgress = true;
    dispatch(STARTED);
}

void ChestOpener::onOpened(const Response& response)
{
    const Value rewards = response.params().isRecord() ? response.params()["rewards"] : Value();
    if (!rewards.isList()) {
        onFailed(response);
        return;
    }
    if (isDisposed())
        return;
    const Ref<Hold> levelUpBlock = CoreEngine::playerInfo()->blockLevelUps();
    const GachaChestInfo::PendingChest chest = chests()->firstChest();
    auto awards = make<ConsolidatedAwards>(rewards);
    {
        SaveManager::Operation operation;
        chests()->removeFirstChest();
        for (const Ref<AwardData>& award : awards->getAwards())
            logFailure(this, [&] { grant(award, chest.chestId); });
        for (const Ref<AwardData>& award : awards->awardsWithoutCategory())
            logFailure(this, [&] {
                CoreEngine::playerInfo()->addGiftItem(award->type(), award->item, award->quantity(),
                    {.source = PlayerInfo::SOURCE_GACHA_CHEST, .subSource = chest.chestId});
            });
        flagForSave();
        if (!isTutorialFlagSet(TUTORIAL_FLAG_SAVE_OVERRIDE)) // Before the player sees it: another try draws anew.
            SaveManager::instance()->save(true);
    }

    Callback<void(bool)> onReady{this, [this, block = WeakRef<Hold>(levelUpBlock)](bool isShown) {
                                     if (!isShown && block)
                                         block->dispose();
                                     complete(true);
                                 }};
    const bool wasAsked = logFailure(this, [&] {
        PopupDialogs::instance()->gachaChestAwardDialog(
            {GachaChestData::getGachaChestData(chest.chestId), awards, chest.productId,
                method<&ChestOpener::buyAgain>(this), levelUpBlock},
            onReady);
    });
    if (!wasAsked)
        onReady(false);
}

void ChestOpener::grant(const Ref<AwardData>& award, std::string_view chestId)
{
    const RewardRoute route = routeReward(*award, RewardRoad::chest);
    if (route.overflows && _fullInventory != "storage")
        _fullInventory = award->type();
    CoreEngine::playerInfo()->award(
        award, {.source = PlayerInfo::SOURCE_GACHA_CHEST, .subSource = chestId}, {.sendToGiftBox = route.toGiftBox});
}

void ChestOpener::onFailed(const Response& response)
{
    if (isDisposed())
        return;
    // What the backend refuses to open must not keep the others shut. Without a connection their order stays.
    if (const Value reply = response.params(); reply.isRecord())
        chests()->postponeFirstChest(reply.has("error") && !truthy(reply["storageFailure"]));
    if (!std::exchange(_wasFailureTold, true)) {
        // If the notice lies over another dialog, its closing reveals no layer.
        _isNextSkipped = !ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_CONFIRMATION);
        logFailure(this, [] {
            DialogUtil::instance()->oneButtonConfirmation(
                {.title = "DIALOG_FATAL_ERROR_TITLE", .message = "DIALOG_NO_GACHA_CHEST_CONTENT", .button = "Close"});
        });
    }
    complete(false);
}

void ChestOpener::complete(bool isSuccess)
{
    // Still in progress meanwhile: listeners close dialogs, and that asks for the next chest.
    guard([&] { dispatch(COMPLETE, Value::record({{"success", isSuccess}})); });
    _isInProgress = false;
}

void ChestOpener::showInventoryFullDialog()
{
    if (!_fullInventory.empty() && !chests()->hasPendingChests() && !_isInProgress)
        DialogUtil::instance()->showGiftBoxOverflowDialog(std::exchange(_fullInventory, ""));
}

void ChestOpener::buyAgain(std::string_view productKey)
{
    Ref<PurchasableItemManager> store = PurchasableItemManager::instance();
    Ref<PurchasableItemData> item = store->getItemByProductKey(productKey);
    if (item->clientData->category == "promoPack" && store->isPromoExhausted(productKey))
        DialogUtil::instance()->oneButtonConfirmation({.title = "STORE_PURCHASE_PROMO_EXHAUSTED_TITLE",
            .message = "STORE_PURCHASE_PROMO_EXHAUSTED_CONTENT",
            .button = "OKAY"});
    else
        store->startPurchaseFlow(item, {}); // What was bought comes back as a pending chest.
}

} // namespace zezuvuro
