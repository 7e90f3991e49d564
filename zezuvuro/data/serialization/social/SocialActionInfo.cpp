#include "zezuvuro/data/serialization/social/SocialActionInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

void SocialActionInfo::sellItemToNpc(int slotIndex)
{
    Ref<DispensarySlotInfo> slot =
        CoreEngine::playerInfo()->dispensary()->slots().at(static_cast<std::size_t>(slotIndex));
    auto sell = [slot, itemId = slot->itemId(), end = slot->npcSaleTime()->timeEndedAtInMillis()] {
        // The player may have emptied the slot, and even put up something else.
        if (slot->isDisposed() || slot->sold() || slot->itemId() != itemId
            || slot->npcSaleTime()->timeEndedAtInMillis() != end)
            return;
        if (slot->advertised()) {
            Backend::instance()->request("service/deleteAd", Value::record({{"adId", slot->adId()}}));
            sendAnalytic(make<QuentaActionEvent>("deruvaDaze", "adDeleted"));
        }
        Ref<FriendObject> buyer = SocialManager::instance()->getRandomNPC();
        slot->sellTo(buyer->platformId(), buyer->name(), buyer->profilePic());
    };
    Ref<SaveManager> saves = SaveManager::instance();
    Backend::instance()->request("service/getPendingActions",
        Value::record({{"platformId", saves->userId()}, {"platform", saves->platform()}}),
        {this,
            [this, sell](const Response& response) {
                loadPendingActions(response.params()["pendingActions"]);
                sell();
            }},
        {this, [this, sell](const Response&) {
             Debugger::logError(this, "sellItemToNpc::Error checking pending actions");
             sell();
         }});
}

} // namespace zezuvuro
