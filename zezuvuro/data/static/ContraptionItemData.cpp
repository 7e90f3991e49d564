#include "zezuvuro/data/static/ContraptionItemData.h"

#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/Rndm.h"
#include "zezuvuro/data/static/ItemData.h"

namespace zezuvuro {

ContraptionItemData::ContraptionItemData(const Value& record) : DataReader(record)
{
    if (record["id"].isList())
        itemIds = listOf<std::string>("id");
    else if (std::string id = textOr("id", ""); !id.empty())
        itemIds.push_back(id);
    bool isFixed = !record["quantity"].isNothing();
    maxQuantity = isFixed ? intOrThrow("quantity") : intOr("max", 0);
    minQuantity = isFixed ? maxQuantity : intOr("min", maxQuantity);
}

int ContraptionItemData::quantity() const
{
    return minQuantity == maxQuantity ? maxQuantity : toInt32(NumberUtils::randomRange(minQuantity, maxQuantity));
}

std::string ContraptionItemData::getItemId() const
{
    if (itemIds.size() <= 1)
        return itemIds.empty() ? "" : itemIds.front();
    std::vector<std::string> unlocked;
    for (const std::string& id : itemIds)
        if (ItemData::isUnlocked(id))
            unlocked.push_back(id);
    if (unlocked.empty())
        throw Error("Attempted to get itemId for ContraptionItemData. The player is too low level for any item.");
    return unlocked[static_cast<std::size_t>(Rndm::instance()->integer(static_cast<double>(unlocked.size())))];
}

} // namespace zezuvuro
