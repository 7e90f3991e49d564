#include "zezuvuro/rules/GoldenPotOffer.h"

#include "base/Text.h"
#include "corvex/purchases/IabConstants.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PotData.h"

namespace zezuvuro {

namespace {

bool isGolden(const PlotInfo& plot)
{
    return plot.potData()->key() == "gold";
}

} // namespace

GoldenPotOffer GoldenPotOffer::forPlot(const PlotInfo& plot)
{
    const Ref<PurchasableItemManager> store = PurchasableItemManager::instance();
    const bool takesMoney = store->corvexPurchaser()->initErrorCode() == IabConstants::PURCHASE_NO_ERROR;
    if (!takesMoney || CoreEngine::isVisiting() || plot.potData()->key() != PlotInfo::DEFAULT_POT_TYPE
        || TutorialManager::instance()->hasActiveTutorials())
        return {};
    const int index = plot.plotIndex();
    int lastGoldenIndex = -1;
    bool isPreviousGolden = index == 0;
    for (const auto& other : CoreEngine::playerInfo()->getGrowOpFloor(FloorNumber(plot.floorIndex()))->plotList()) {
        if (isGolden(*other)) {
            lastGoldenIndex = other->plotIndex();
            isPreviousGolden = isPreviousGolden || lastGoldenIndex == index - 1;
        }
    }
    GoldenPotOffer offer{.product = index <= lastGoldenIndex + 2 ? store->getGoldenPot(index) : nullptr};
    if (!offer.product)
        return {};

    const bool isLevelMet = offer.product->clientData->isUnlockLevelMet();
    const std::string_view plural = index > 1 ? "_PLURAL" : "";
    offer.inserts = Value::record({{"level", offer.product->clientData->unlockLevel}, {"count", index}});
    offer.isAwaited = store->isGoldenPotBought(index);
    if (offer.isAwaited)
        offer.obstacle = "GOLDEN_POT_BUTTON_DISABLED_REQUIRES_VERIFY_PURCHASE";
    else if (!isPreviousGolden && isLevelMet)
        offer.obstacle = concat({"GOLDEN_POT_BUTTON_DISABLED_REQUIRES_POT_CONTENT", plural});
    else if (!isPreviousGolden)
        offer.obstacle = concat({"GOLDEN_POT_BUTTON_DISABLED_CONTENT", plural});
    else if (!isLevelMet)
        offer.obstacle = "UPGRADE_LEVEL_LOCKED";
    return offer;
}

} // namespace zezuvuro
