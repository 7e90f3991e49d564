// The part of SocialActionInfo that settles sales between players.
//
// A slot's index does not say which goods are meant, since the seller may have filled it again. So a sale names its
// batch, and the backend gives each batch to one taker: a buyer, or the seller who takes it back.
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"

#include <algorithm>

namespace zezuvuro {

namespace {

Ref<DispensarySlotInfo> slotOf(const PlayerInfo& farm, int index)
{
    return farm.dispensary()->slots().at(static_cast<std::size_t>(index));
}

/// The batch with its slot.
Value saleOf(const PlayerInfo& seller, int slotIndex)
{
    Value sale = slotOf(seller, slotIndex)->batch();
    sale.set("type", "sale");
    sale.set("checkId", concat({"sale_", slotIndex}));
    sale.set("slot", slotIndex);
    return sale;
}

DispensarySlotInfo::Buyer buyerOf(const Value& sale)
{
    return {toText(sale["buyerPlatformId"]), toText(sale["buyerName"]), toText(sale["buyerPic"])};
}

} // namespace

bool SocialActionInfo::addTradePartner(Goods goods, std::string_view partnerId)
{
    if (partnerId == PlayerInfo::ZODAV_PLATFORM_ID)
        return true;
    const std::string trade = concat({goods == Goods::bought ? "bought " : "sold ", partnerId});
    if (std::ranges::count(_tradesToday, trade) > 0)
        return false;
    _tradesToday.push_back(trade);
    startFirstDay();
    flagForSave();
    return true;
}

// Buying

void SocialActionInfo::buyItemFromFriend(
    int slotIndex, const Ref<PlayerInfo>& seller, Callback<void(const SaleAnswer&)> onAnswer)
{
    const Ref<PlayerInfo> buyer = CoreEngine::playerInfo();
    Value sale = saleOf(*seller, slotIndex);
    sale.set("buyerPlatformId", numberToText(buyer->internalId())); // The seller will see it: never the device's id.
    sale.set("buyerName", buyer->firstName());
    sale.set("buyerPic", buyer->hideRedorovAvatar ? Value(nullptr) : Value(buyer->picture()));

    const auto onSuccess = [this, onAnswer](const Response& response) {
        if (!isDisposed())
            onAnswer(readSaleAnswer(asMap(response.params())));
    };
    const auto onFailure = [this, onAnswer](const Response& response) {
        if (isDisposed())
            return;
        sendAnalytic(make<QuentaErrorEvent>("buyItemFromFriend::onFailure", response.error().value_or(""), ""));
        Debugger::logError(this, "Error buying item from friend");
        onAnswer({SaleAnswer::failed});
    };
    setPendingAction(*seller, sale, Value::record({{"adId", slotOf(*seller, slotIndex)->adId()}}), {this, onSuccess},
        {this, onFailure});
}

SocialActionInfo::SaleAnswer SocialActionInfo::readSaleAnswer(const Value& reply)
{
    if (reply["pendingAction"].isNothing())
        return {SaleAnswer::unclear};
    const Value action = asMap(reply["pendingAction"]);
    const Value sale = action["actionIdentifier"];
    if (!sale.isRecord())
        return {SaleAnswer::refused};
    if (action["actionId"].isNothing())
        return {SaleAnswer::refused, buyerOf(sale)};
    const std::string id = toText(action["actionId"]);
    return {isHandled(id) ? SaleAnswer::repeated : SaleAnswer::bought, buyerOf(sale), id};
}

/// The backend has given the goods to this player, but no answer came, or the game ended before its save. The player
/// may have spent the coins meanwhile: then the goods wait, and come again with the next reply.
void SocialActionInfo::receivePurchase(const std::string& id, const Value& purchase)
{
    SaveManager::Operation operation;
    if (Trade::receive(purchase))
        markHandled(id);
}

// Selling

/// The mark on the slot and the handled id go out in one save: after a crash both are there, or the sale comes again.
void SocialActionInfo::applySale(const std::string& id, const Value& sale)
{
    SaveManager::Operation operation;
    if (isOwn()) {
        markHandled(id);
        flagForSave();
    }
    const Ref<PlayerInfo> farm = _farm.lock();
    const auto slotCount = farm->dispensary()->slots().size();
    const double index = toNumber(sale["slot"]);
    if (!(index >= 0 && index < static_cast<double>(slotCount))) {
        const std::string place = concat({"slot: ", toText(sale["slot"]), "/", slotCount});
        Debugger::logWarning(this, "loadPendingActions::RangeError:", id, ":", place);
        sendAnalytic(make<QuentaErrorEvent>("loadPendingActions::RangeError",
            concat({isOwn() ? "playerSocialActions" : "visitingSocialActions", " : ",
                CoreEngine::isVisiting() ? "visiting" : "home"}),
            place));
    } else if (const Ref<DispensarySlotInfo> slot = slotOf(*farm, toInt32(index)); slot->offers(sale)) {
        const DispensarySlotInfo::Buyer buyer = buyerOf(sale);
        slot->sellTo(buyer.id, buyer.name, buyer.pic);
    }
}

void SocialActionInfo::withdrawSale(int slotIndex, Callback<void(bool)> onDone)
{
    requestPendingActions(Value::record({{"withdraw", saleOf(*CoreEngine::playerInfo(), slotIndex)}}), onDone);
}

void SocialActionInfo::sellItemToNpc(int slotIndex)
{
    const Ref<DispensarySlotInfo> slot = slotOf(*CoreEngine::playerInfo(), slotIndex);
    const auto sell = [this, slot, batch = slot->batch()](bool isAnswered) {
        if (!isAnswered)
            Debugger::logError(this, "sellItemToNpc::Error checking pending actions");
        if (slot->isDisposed() || !slot->offers(batch))
            return;
        if (slot->adId() != 0)
            deleteAd(slot->adId());
        const Ref<FriendObject> buyer = SocialManager::instance()->getRandomNPC();
        slot->sellTo(buyer->platformId(), buyer->name(), buyer->profilePic());
    };
    refreshPendingActions({this, sell});
}

void SocialActionInfo::deleteAd(int adId)
{
    Backend::instance()->request("service/deleteAd", Value::record({{"adId", adId}}));
    sendAnalytic(make<QuentaActionEvent>("deruvaDaze", "adDeleted"));
}

} // namespace zezuvuro
