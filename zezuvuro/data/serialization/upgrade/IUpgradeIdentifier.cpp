#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"

#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"

namespace zezuvuro {

namespace {

/// Migrated records have no "plotDataKey". Then, or if it was withdrawn, the definition is looked up in the generator
/// that powers the plot. Null if that has none.
Ref<UpgradeData> plotDataOf(const Value& saved)
{
    if (const Ref<UpgradeData> plot = findDefinition<UpgradeData>(toText(saved["plotDataKey"])))
        return plot;
    const int floor = toInt(saved["floorIndex"]), plotNumber = toInt(saved["plotIndex"]) + 1;
    for (const Ref<UpgradeData>& level : UpgradeData::getAllData("generator", -1, floor))
        if (const Ref<UpgradeData> plot = level->generator ? level->generator->plot(plotNumber) : nullptr)
            return plot;
    return nullptr;
}

} // namespace

Ref<IUpgradeIdentifier> restoreUpgradeIdentifier(const Value& saved)
{
    if (!saved.isRecord())
        return nullptr;
    const std::string type = toText(saved["type"]);
    if (type == IUpgradeIdentifier::TYPE_BUILDING) {
        auto building = make<UpgradeBuildingIdentifier>(toText(saved["subType"]));
        if (!building->currentLevelData())
            throw Error("There is no building ", building->subType(), ".");
        return building;
    }
    if (type == IUpgradeIdentifier::TYPE_EQUIPMENT) {
        const std::string subType = toText(saved["subType"]);
        return make<UpgradeEquipmentIdentifier>(subType, intOr(saved, "floorIndex", -1), intOr(saved, "plotIndex", -1),
            subType == "plot" ? plotDataOf(saved) : nullptr);
    }
    if (type == IUpgradeIdentifier::TYPE_OBSTACLE) {
        auto obstacle =
            make<RemoveObstacleIdentifier>(toInt(saved["row"]), toInt(saved["column"]), toText(saved["staticDataKey"]));
        if (!obstacle->nextLevelData())
            throw Error("There is no obstacle ", obstacle->staticDataKey(), " to remove.");
        return obstacle;
    }
    return nullptr;
}

} // namespace zezuvuro
