#include "zezuvuro/data/serialization/contraption/productCosts.h"

#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"

namespace zezuvuro {

std::vector<InputResourceData> productCosts(ContraptionInfo& contraption, SlotId slot)
{
    std::vector<InputResourceData> costs;
    for (const Ref<ContraptionItemInfo>& input : contraption.getSlotInputs(slot))
        costs.emplace_back(input->itemType(), input->itemId(), input->quantity());
    return costs;
}

} // namespace zezuvuro
