#include "zezuvuro/data/static/GizmoData.h"

#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/PlayerView.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/data/static/WorkerData.h"

#include <algorithm>
#include <limits>
#include <tuple>

namespace zezuvuro {

GizmoLevelData::GizmoLevelData(const Value& record) : DataReader(record)
{
    output(); // A record without a readable one is at fault.
}

Ref<AwardData> GizmoLevelData::output() const
{
    Ref<AwardData> award = read("output", [](const Value& output) { return make<AwardData>(output); });
    award->source = "collectGizmo";
    return award;
}

std::vector<InputResourceData> GizmoLevelData::readPrice(std::string_view key, std::string_view source) const
{
    std::vector<InputResourceData> costs = read(key, zezuvuro::readPrice);
    for (InputResourceData& cost : costs)
        cost.source = source;
    return costs;
}

std::vector<LevelDataStatChange> GizmoLevelData::getUpgradeStatChangeList(const Ref<GizmoLevelData>& next) const
{
    if (!next || next == this)
        return {};
    std::vector<LevelDataStatChange> changes;
    auto add = [&](std::string title, std::string icon, std::string current, std::string after) {
        if (current != after)
            changes.push_back({std::move(title), std::move(icon), std::move(current), std::move(after)});
    };
    auto time = [](int seconds) { return TimeUtils::durationText(seconds); };
    auto amount = [](RewardType type, double quantity) {
        return type == "currency" ? NumberUtils::formatNumber(quantity) : numberToText(quantity);
    };
    auto addCosts = [&](const char* title, const std::vector<InputResourceData>& now,
                        const std::vector<InputResourceData>& after) {
        for (std::size_t i = 0; i < now.size(); ++i) {
            bool isKept = i < after.size();
            if (isKept && after[i].item == now[i].item && after[i].quantity == now[i].quantity)
                continue;
            changes.push_back(
                {Localization::translate(title), InputResourceData::getIconForInputResource(now[i].type(), now[i].item),
                    amount(now[i].type(), now[i].quantity),
                    isKept ? amount(after[i].type(), after[i].quantity)
                           : Localization::translate("CARD_UPGRADE_REMOVED_STAT")});
        }
    };

    addCosts("CARD_UPGRADE_STAT_RUN_ITEM", inputs, next->inputs);
    Ref<AwardData> now = output();
    Ref<AwardData> after = next->output();
    if (now->item != after->item || now->quantity() != after->quantity())
        changes.push_back({AwardableData::getNameForAward(after->type(), after->item, 1), after->icon(),
            amount(now->type(), now->quantity()), amount(after->type(), after->quantity())});
    add(Localization::translate("CARD_UPGRADE_STAT_OUTPUT_TIME"), "mark_time", time(collectDelay),
        time(next->collectDelay));
    add(Localization::translate("CARD_UPGRADE_STAT_SUPPLY_TIME"), "mark_broom", time(maintanceTime),
        time(next->maintanceTime));
    add(Localization::translate("CARD_UPGRADE_STAT_SUPPLY_MAX"), "mark_broom", numberToText(useLimit),
        numberToText(next->useLimit));
    addCosts("CARD_UPGRADE_STAT_SUPPLY_ITEM", maintenanceInputResources, next->maintenanceInputResources);
    return changes;
}

RarityCostData::RarityCostData(const Value& record) : DataReader(record)
{
    for (const char* type : {"coins", "zizazuvi"}) {
        if (int price = intOr(type, 0); price > 0 && !currency) {
            currency = InputResourceData("currency", type, price);
            currency->source = "gizmoUpgrade";
        }
    }
}

DataReader GizmoData::art() const
{
    Value art = data()["art"];
    return DataReader(art.isRecord() ? art : Value::record({{"animation", textOr("art", "")}}));
}

std::string GizmoData::getPuppetName() const
{
    return art().textOr("puppet", "gizmos");
}

std::string GizmoData::getAnimationName() const
{
    return art().textOr("animation", "");
}

Ref<GizmoLevelData> GizmoData::getLevelData(int level) const
{
    auto index = static_cast<std::size_t>(std::max(level - 1, 0));
    return index < _levels.size() ? _levels[index] : nullptr;
}

Ref<GizmoLevelData> GizmoData::getServingLevel(int level) const
{
    return getLevelData(std::min(level, static_cast<int>(_levels.size())));
}

Ref<AwardData> GizmoData::baseOutput() const
{
    return getLevelData(1)->output();
}

std::optional<RarityCostData> GizmoData::getUpgradeRequirementsForLevel(int level) const
{
    Ref<GizmoRarityData> costs = findDefinition<GizmoRarityData>(numberToText(rarity));
    if (!costs || level < 0 || static_cast<std::size_t>(level) >= costs->steps.size())
        return {};
    return costs->steps[static_cast<std::size_t>(level)];
}

int GizmoData::getMaxLevel() const
{
    Ref<GizmoRarityData> costs = findDefinition<GizmoRarityData>(numberToText(rarity));
    return static_cast<int>(std::min(_levels.size(), costs ? costs->steps.size() : 0));
}

bool GizmoData::isInPlayerLevelRange() const
{
    return CurrentPlayer::level() >= unlockLevel;
}

bool GizmoData::canUnlock() const
{
    return canUpgrade(0);
}

bool GizmoData::canUpgrade(int level) const
{
    std::optional<RarityCostData> step = getUpgradeRequirementsForLevel(level);
    return isInPlayerLevelRange() && level < static_cast<int>(_levels.size()) && step
        && CurrentPlayer::own().hasCards(key(), step->cards);
}

bool GizmoData::hasCurrencyToUpgrade(int level) const
{
    std::optional<RarityCostData> step = getUpgradeRequirementsForLevel(level);
    return step
        && (!step->currency || CurrentPlayer::own().hasCurrency(step->currency->item, step->currency->quantity));
}

std::vector<Ref<GizmoData>> GizmoData::getAvailableGizmos()
{
    const PlayerView& player = CurrentPlayer::own();
    return allDefinitions<GizmoData>([&](const GizmoData& gizmo) {
        return !gizmo.hidden || player.hasCards(gizmo.key(), 1) || player.getGizmoOutput(gizmo.key());
    });
}

int GizmoData::getLowestGizmoUnlockLevel()
{
    int lowest = std::numeric_limits<int>::max();
    for (const Ref<GizmoData>& gizmo : getAvailableGizmos())
        lowest = std::min(lowest, gizmo->unlockLevel);
    return lowest;
}

struct GizmoData::Standing {
    bool isMissing;    // The player has none.
    bool isOutOfReach; // … and their level does not allow one yet.
    int outputRank;
};

GizmoData::Standing GizmoData::standing() const
{
    Ref<AwardData> output = CurrentPlayer::own().getGizmoOutput(key());
    bool isMissing = !output;
    if (isMissing)
        output = baseOutput();
    std::vector<std::string> priority = TweakableData::getCollectionCardsOutputPriority();
    auto place = std::ranges::find(priority, output->item);
    return {isMissing, isMissing && !isInPlayerLevelRange(),
        place == priority.end() ? -1 : static_cast<int>(place - priority.begin())};
}

bool GizmoData::gizmoSort(const Ref<GizmoData>& a, const Ref<GizmoData>& b)
{
    auto order = [](const GizmoData& gizmo) {
        Standing standing = gizmo.standing();
        return std::tuple(standing.isMissing, standing.isOutOfReach, standing.isOutOfReach ? gizmo.unlockLevel : 0,
            standing.outputRank, gizmo.rarity, std::string_view(gizmo.key()));
    };
    return order(*a) < order(*b);
}

bool GizmoData::rarityGizmoSort(const Ref<GizmoData>& a, const Ref<GizmoData>& b)
{
    auto order = [](const GizmoData& gizmo) {
        Standing standing = gizmo.standing();
        return std::tuple(gizmo.rarity, standing.isMissing, standing.isOutOfReach, gizmo.unlockLevel);
    };
    return order(*a) < order(*b);
}

bool GizmoData::outputGizmoSort(const Ref<GizmoData>& a, const Ref<GizmoData>& b)
{
    auto order = [](const GizmoData& gizmo) {
        Standing standing = gizmo.standing();
        return std::tuple(
            standing.outputRank, standing.isMissing, standing.isOutOfReach, gizmo.rarity, gizmo.unlockLevel);
    };
    return order(*a) < order(*b);
}

std::string GizmoData::getGizmoTypeIcon(std::string_view type)
{
    return SlackerData::getSlackerTypeIcon(type);
}

} // namespace zezuvuro
