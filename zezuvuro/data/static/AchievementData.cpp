#include "zezuvuro/data/static/AchievementData.h"

#include "zezuvuro/data/rewards/RewardKind.h"

namespace zezuvuro {

AchievementData::AchievementData(std::string achievementKey, const Value& data)
    : Definition(std::move(achievementKey), data)
{
    auto tiers = static_cast<std::size_t>(std::max(numOfTiers, 0));
    if (tiers == 0 || _tiers.size() < tiers || _awards.size() < tiers)
        throw Error("numOfTiers: There are ", _tiers.size(), " tiers and ", _awards.size(), " awards.");
    for (const Ref<AwardData>& award : _awards)
        award->sendToGiftBox = !award->type()->owned && award->type() != "worker";
}

Value AchievementData::getTierInfo(int tier) const
{
    return tier < numOfTiers ? _tiers.at(static_cast<std::size_t>(tier)) : _tiers.back();
}

Ref<AwardData> AchievementData::getTierAwardData(int tier) const
{
    return tier < numOfTiers ? _awards.at(static_cast<std::size_t>(tier)) : nullptr;
}

} // namespace zezuvuro
