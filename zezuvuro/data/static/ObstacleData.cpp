#include "zezuvuro/data/static/ObstacleData.h"

namespace zezuvuro {

namespace {

Value asUpgrade(const Value& obstacle)
{
    DataReader reader(obstacle);
    Value upgrade = obstacle.copy();
    upgrade.set("type", "obstacle");
    upgrade.set("level", 1);
    upgrade.set("icon", concat({reader.textOrThrow("obstacleId"), "Icon"}));
    upgrade.set("buildUpgradeTime", reader.intOr("removalTime", 0));
    return upgrade;
}

} // namespace

ObstacleData::ObstacleData(std::string key, const Value& data) : UpgradeData(std::move(key), asUpgrade(data)) {}

} // namespace zezuvuro
