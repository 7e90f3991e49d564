#include "zezuvuro/data/static/AwardData.h"

#include "corvex/utils/Localization.h"
#include "zezuvuro/data/rewards/Currency.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/ItemData.h"

#include <algorithm>

namespace zezuvuro {

RewardType typeOfItem(std::string_view item)
{
    if (findCurrency(item))
        return "currency";
    if (item == "xp")
        return "experience";
    for (const RewardType type : {RewardType("mysteryBox"), RewardType("gachaChest"), RewardType("mysterySeed"),
             RewardType("card"), RewardType("SpeedUp"), RewardType("EmeraldPot")})
        if (type.word() == item)
            return type;
    Ref<ItemData> data = ItemData::getItemData(item);
    return data && (data->isProduct() || data->isMaterial()) ? data->type : RewardType();
}

AwardData::AwardData(RewardType type, std::string awardItem, int quantity)
    : item(std::move(awardItem)), _type(type), _quantity(quantity)
{
}

AwardData::AwardData(std::string awardItem, int quantity) : AwardData(RewardType(), std::move(awardItem), quantity) {}

AwardData::AwardData(const Value& record)
    : AwardData(DataReader(record).textOr("type", ""), DataReader(record).textOrThrow("item"),
          DataReader(record).intOrThrow("quantity"))
{
}

RewardType AwardData::type() const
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
    return AwardableData::getNounForAward(type(), item, quantity());
}

std::string AwardData::category() const
{
    if (type() != "card")
        return Localization::translate(type()->categoryId);
    const Ref<GizmoData> gizmo = GizmoData::getGizmoById(item);
    return !gizmo ? ""
                  : Localization::parse(
                        "CATEGORY_CARD", {{"rarity", Localization::translate(concat({"RARITY_", gizmo->rarity}))}});
}

bool AwardData::isWorker() const
{
    return type()->isPerson;
}

bool AwardData::isAnyOfType(std::initializer_list<RewardType> types) const
{
    return std::ranges::find(types, type()) != types.end();
}

} // namespace zezuvuro
