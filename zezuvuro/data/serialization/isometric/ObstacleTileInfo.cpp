#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"

#include "zezuvuro/core/Events.h"
#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

void ObstacleTileInfo::onConstruct()
{
    ZeIsometricTileInfo::onConstruct();
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&ObstacleTileInfo::onUpgradeComplete>(this));
}

void ObstacleTileInfo::removeUpgradeListener()
{
    globalEvents()->unlisten(Events::UPGRADE_COMPLETE, method<&ObstacleTileInfo::onUpgradeComplete>(this));
}

void ObstacleTileInfo::generateReward(const ObstacleData&)
{
    notBuilt();
}

Ref<AwardData> ObstacleTileInfo::collect(std::uint32_t)
{
    notBuilt();
}

Value ObstacleTileInfo::serialize() const
{
    notBuilt();
}

void ObstacleTileInfo::deserialize(const Value&)
{
    notBuilt();
}

void ObstacleTileInfo::onUpgradeComplete(Event&)
{
    notBuilt();
}

} // namespace zezuvuro
