#include "zezuvuro/data/serialization/rewards/grantProduct.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/HudLink.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"

namespace zezuvuro {

void grantProduct(const Ref<AwardData>& product, const Reason& reason, std::string_view producerType)
{
    const int quantity = product->quantity();
    HudLink::instance()->expectReward(product->item);
    if (product->type() != "mysteryBox")
        CoreEngine::playerInfo()->award(product, reason, {.sendToGiftBox = !hasRoomFor(*product)});
    if (producerType == "contraption")
        sendAnalytic(make<ContraptionEvent>(reason.subSource, ContraptionInfo::CONTRAPTION_EVENT_TYPE_COLLECT,
            product->item, quantity, 0, concat({product->item, "_", quantity})));
    else if (producerType == "repeater")
        sendAnalytic(make<QuentaActionEvent>(WorkerInfo::ACTION_EVENT_COLLECT_FROM_REPEATER, reason.subSource));
}

} // namespace zezuvuro
