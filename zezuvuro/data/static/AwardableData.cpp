#include "zezuvuro/data/static/AwardableData.h"

#include "base/Text.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/rewards/Currency.h"
#include "zezuvuro/data/rewards/RewardKind.h"

namespace zezuvuro {

using namespace corvex;

namespace {

std::string nameWithoutAmount(RewardType type, std::string_view item, bool isPlural)
{
    return type->name ? type->name(item, isPlural) : Localization::translate(type->nameId);
}

} // namespace

bool AwardableData::exists(RewardType type, std::string_view item)
{
    return type->exists ? type->exists(item) : !type->type.empty();
}

std::string AwardableData::getIconForReward(RewardType type, std::string_view item)
{
    return type->icon ? type->icon(item) : std::string(type->image);
}

std::string AwardableData::getNameForAward(RewardType type, std::string_view item, int quantity)
{
    std::string name = nameWithoutAmount(type, item, quantity != 1);
    return quantity == 1 || name.empty() ? name : concat({NumberUtils::formatNumber(quantity), " ", name});
}

std::string AwardableData::getNounForAward(RewardType type, std::string_view item, int quantity)
{
    const Currency* const currency = findCurrency(item);
    return quantity == 1 && currency ? Localization::translate(currency->singularId)
                                     : nameWithoutAmount(type, item, quantity != 1);
}

std::uint32_t AwardableData::getTextColorForReward(RewardType type, std::string_view item)
{
    const Currency* const currency = findCurrency(item);
    return currency ? currency->textColor : type->textColor;
}

} // namespace zezuvuro
