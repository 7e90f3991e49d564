#include "zezuvuro/data/static/AwardData.h"

#include "corvex/utils/Localization.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/GizmoData.h"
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

bool AwardData::exists() const
{
    return AwardableData::exists(type(), item);
}

std::string AwardData::icon() const
{
    return AwardableData::getIconForReward(type(), item);
}

std::string AwardData::simpleName() const
{
    return AwardableData::getNameForAward(type(), item, 1);
}

std::string AwardData::category() const
{
    if (isAnyOfType({"currency", "storage", "stash", "decoration", "vehicle", "slacker"}))
        return Localization::translate("CATEGORY_" + toUpperCase(type()));
    Ref<GizmoData> gizmo = type() == "card" ? GizmoData::getGizmoById(item) : nullptr;
    if (!gizmo)
        return "";
    return Localization::parse(
        "CATEGORY_CARD", {{"rarity", Localization::translate(concat({"RARITY_", gizmo->rarity}))}});
}

bool AwardData::isAnyOfType(std::initializer_list<std::string_view> types) const
{
    return std::ranges::find(types, type()) != types.end();
}

} // namespace zezuvuro
