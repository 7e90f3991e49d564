#include "zezuvuro/data/static/MysteryBoxData.h"

#include "corvex/data/condition/Condition.h"
#include "corvex/utils/Rndm.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/PlayerView.h"

#include <algorithm>
#include <limits>

namespace zezuvuro {

int MysteryBoxRewardData::rollQuantity() const
{
    return atPlayersLevel(Rndm::instance()->randomRange(minQuantity, maxQuantity));
}

int MysteryBoxRewardData::atPlayersLevel(double quantity) const
{
    return toInt32(levelModifier > 0 ? quantity * levelModifier * CurrentPlayer::level() : quantity);
}

bool MysteryBoxRewardPool::areConditionsMet(const PoolEntry& entry) const
{
    const Ref<MysteryBoxRewardData> prize = MysteryBoxRewardData::getMysteryBoxRewardData(entry.id);
    return prize && AwardableData::exists(prize->type, prize->item) && Pool::areConditionsMet(entry);
}

bool MysteryBoxPool::areConditionsMet(const PoolEntry& entry) const
{
    const Ref<MysteryBoxRewardPoolData> prizes = MysteryBoxRewardPoolData::getPoolDataById(entry.id);
    return prizes && Pool::areConditionsMet(entry)
        && !make<MysteryBoxRewardPool>(prizes)->getAllAvailableEntryIds().empty();
}

std::string MysteryBoxPool::getIconForID(std::string_view entryId) const
{
    for (const Value& entry : _data->data()["entries"].items())
        if (toText(entry["id"]) == entryId)
            return textOr(entry, "icon", "");
    return "";
}

int MysteryBoxPool::getMinLevelForId(std::string_view /*entryId*/) const
{
    int lowest = std::numeric_limits<int>::max();
    for (const PoolEntry& entry : _data->entries())
        for (const Ref<Condition>& condition : entry.conditions)
            if (Value minLevel = condition->params()["minLevel"]; minLevel.isNumber())
                lowest = std::min(lowest, toInt(minLevel));
    return lowest == std::numeric_limits<int>::max() ? 1 : lowest;
}

std::vector<PoolEntry> MysteryBoxPool::getAllEntriesWithMiniumLevel(int level) const
{
    auto holds = [&](const Ref<Condition>& condition) {
        Value minLevel = condition->params()["minLevel"];
        return minLevel.isNumber() ? toInt(minLevel) <= level : condition->isSatisfied();
    };
    std::vector<PoolEntry> entries;
    for (const PoolEntry& entry : _data->entries())
        if (std::ranges::all_of(entry.conditions, holds))
            entries.push_back(entry);
    return entries;
}

} // namespace zezuvuro
