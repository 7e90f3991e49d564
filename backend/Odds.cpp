#include "backend/Odds.h"

#include "backend/Chests.h"
#include "base/Convert.h"
#include "base/Error.h"
#include "base/Text.h"

#include <algorithm>
#include <cmath>

namespace backend {

namespace {

double& chanceOf(std::vector<PrizeOdds>& odds, const std::string& type, const std::string& item)
{
    const auto found =
        std::ranges::find_if(odds, [&](const PrizeOdds& known) { return known.type == type && known.item == item; });
    return found != odds.end() ? found->chance : odds.emplace_back(type, item).chance;
}

bool holdsAt(int level, const Value& condition, const Value& definitions)
{
    const std::string kind = toText(condition["classType"]);
    if (kind.ends_with("ItemUnlockedCondition"))
        return level >= intOr(definitions["Item"][toText(condition["args"][0]["item"])], "unlockLevel", 0);
    if (!kind.ends_with("LevelRangeCondition"))
        return true;
    const Value range = condition["args"][0];
    const int maxLevel = intOr(range, "maxLevel", 0);
    return level >= intOr(range, "minLevel", 0) && (maxLevel == 0 || level <= maxLevel);
}

bool isAvailable(const Value& entry, int level, const Value& definitions)
{
    for (const Value& condition : entry["conditions"].items())
        if (!holdsAt(level, condition, definitions))
            return false;
    return true;
}

/// The ids of a pool that can be drawn, each with its chance.
std::vector<std::pair<std::string, double>> sharesOf(const Value& pool, int level, const Value& definitions)
{
    std::vector<std::pair<std::string, double>> shares;
    double total = 0;
    for (const Value& entry : pool["entries"].items())
        if (const int weight = intOr(entry, "weight", 1); weight > 0 && isAvailable(entry, level, definitions)) {
            shares.emplace_back(toText(entry["id"]), weight);
            total += weight;
        }
    for (auto& [id, share] : shares)
        share /= total;
    return shares;
}

} // namespace

std::vector<PrizeOdds> chestOdds(const Value& slots)
{
    std::vector<PrizeOdds> odds;
    for (const Value& prizes : slots.items()) {
        double total = 0;
        for (const Value& prize : prizes.items())
            total += Chests::weightOf(prize);
        std::vector<PrizeOdds> inSlot;
        for (const Value& prize : prizes.items())
            if (const double weight = Chests::weightOf(prize); weight > 0)
                chanceOf(inSlot, toText(prize["type"]), toText(prize["item"])) += weight / total;
        for (const PrizeOdds& prize : inSlot) {
            double& chance = chanceOf(odds, prize.type, prize.item);
            chance += (1 - chance) * prize.chance;
        }
    }
    return odds;
}

std::vector<PrizeOdds> boxOdds(const Value& definitions, std::string_view boxId, int level)
{
    const Value box = definitions["MysteryBoxPool"][boxId];
    if (!box.isRecord())
        throw base::Error("There is no mystery box \"", boxId, "\".");
    std::vector<PrizeOdds> odds;
    for (const auto& [poolId, poolChance] : sharesOf(box, level, definitions))
        for (const auto& [prizeId, chance] :
            sharesOf(definitions["MysteryBoxRewardPool"][poolId], level, definitions)) {
            const Value prize = definitions["MysteryBoxReward"][prizeId];
            chanceOf(odds, toText(prize["type"]), toText(prize["item"])) += poolChance * chance;
        }
    return odds;
}

Value listOdds(std::vector<PrizeOdds> odds)
{
    std::ranges::stable_sort(odds, std::greater(), &PrizeOdds::chance);
    Value list = Value::list();
    for (const auto& [type, item, chance] : odds)
        list.push(Value::record(
            {{"name", item}, {"type", type}, {"odds", base::numberToText(std::round(chance * 10000) / 100)}}));
    return list;
}

} // namespace backend
