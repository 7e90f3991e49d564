#include "zezuvuro/ui/dialog/contraption/offerMissingInputs.h"

#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/contraption/productCosts.h"
#include "zezuvuro/ui/dialog/speedBuy/MissingItemsOffer.h"

namespace zezuvuro {

void offerMissingInputs(ContraptionInfo& contraption, SlotId slot, Callback<> start)
{
    const std::string boughtFrom = "buyout contraption input";
    std::vector<InputResourceData> costs = productCosts(contraption, slot);
    for (InputResourceData& cost : costs)
        cost.source = boughtFrom;
    MissingItemsOffer::open({.costs = std::move(costs),
        .isOpen = [building = Ref(&contraption)] { return building->isIdle(); },
        .source = std::string(ContraptionInfo::SOURCE_INPUT_BUYOUT),
        .subSource = contraption.subSourceId(),
        .itemName = contraption.data()->translatedName(),
        .itemSource = boughtFrom,
        .onBought = std::move(start)});
}

} // namespace zezuvuro
