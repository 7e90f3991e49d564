#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"

#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"

namespace zezuvuro {

Ref<IUpgradeIdentifier> restoreUpgradeIdentifier(const Value& saved)
{
    if (!saved.isRecord())
        return nullptr;
    const std::string type = toText(saved["type"]);
    if (type == IUpgradeIdentifier::TYPE_BUILDING)
        return make<UpgradeBuildingIdentifier>(toText(saved["subType"]));
    if (type == IUpgradeIdentifier::TYPE_EQUIPMENT) {
        const std::string plotKey = toText(saved["plotDataKey"]);
        return make<UpgradeEquipmentIdentifier>(toText(saved["subType"]), intOr(saved, "floorIndex", -1),
            intOr(saved, "plotIndex", -1),
            plotKey.empty() ? nullptr : StaticDataManager::instance()->getStaticData<UpgradeData>(plotKey));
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
