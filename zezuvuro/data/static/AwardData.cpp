#include "zezuvuro/data/static/AwardData.h"

#include "zezuvuro/data/static/ItemData.h"

#include <algorithm>

namespace zezuvuro {

std::string typeOfItem(std::string_view item)
{
    if (item == "coins" || item == "guano" || item == "zizazuvi")
        return "currency";
    if (item == "xp")
        return "experience";
    for (std::string_view word : {"mysteryBox", "gachaChest", "mysterySeed", "card", "SpeedUp", "EmeraldPot"})
        if (item == word)
            return std::string(word);
    Ref<ItemData> data = ItemData::getItemData(item);
    return data && (data->isProduct() || data->isMaterial()) ? data->type : "";
}

AwardData::AwardData(std::string type, std::string awardItem, int quantity)
    : item(std::move(awardItem)), _type(std::move(type)), _quantity(quantity)
{
}

AwardData::AwardData(const Value& record)
    : AwardData(DataReader(record).textOr("type", ""), DataReader(record).textOrThrow("item"),
        DataReader(record).intOrThrow("quantity"))
{
}

std::string AwardData::type() const
{
    return _type.empty() ? typeOfItem(item) : _type;
}

bool AwardData::isAnyOfType(std::initializer_list<std::string_view> types) const
{
    return std::ranges::find(types, type()) != types.end();
}

} // namespace zezuvuro
