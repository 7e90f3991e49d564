#include "zezuvuro/data/static/ContraptionItemData.h"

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

} // namespace zezuvuro
