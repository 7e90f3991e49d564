#include "zezuvuro/data/static/GizmoData.h"

#include "zezuvuro/data/static/PlayerView.h"
#include "zezuvuro/data/static/WorkerData.h"

#include <algorithm>
#include <limits>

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

std::vector<InputResourceData> GizmoLevelData::readCosts(std::string_view key, std::string_view source) const
{
    std::vector<InputResourceData> costs = read(key, zezuvuro::readCosts);
    for (InputResourceData& cost : costs)
        cost.source = source;
    return costs;
}

RarityCostData::RarityCostData(const Value& record) : DataReader(record)
{
    for (const char* type : {"coins", "zizazuvi"}) {
        if (int price = intOr(type, 0); price > 0 && !currency) {
            currency.emplace("currency", type, price);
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

std::string GizmoData::getGizmoTypeIcon(std::string_view type)
{
    return SlackerData::getSlackerTypeIcon(type);
}

} // namespace zezuvuro
