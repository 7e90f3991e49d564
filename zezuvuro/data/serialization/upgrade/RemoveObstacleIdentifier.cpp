#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

RemoveObstacleIdentifier::RemoveObstacleIdentifier(int row, int column, std::string_view staticDataKey)
    : _row(row), _column(column), _staticDataKey(staticDataKey), _data(ObstacleData::getObstacleDataById(staticDataKey))
{
}

std::string RemoveObstacleIdentifier::name() const
{
    notBuilt();
}

std::string RemoveObstacleIdentifier::untranslatedName() const
{
    notBuilt();
}

bool RemoveObstacleIdentifier::matches(const IUpgradeIdentifier&) const
{
    notBuilt();
}

bool RemoveObstacleIdentifier::canUpgrade(bool) const
{
    notBuilt();
}

void RemoveObstacleIdentifier::doUpgrade()
{
    notBuilt();
}

Ref<UpgradeCompleteEventData> RemoveObstacleIdentifier::getUpgradeCompleteEvent() const
{
    notBuilt();
}

Value RemoveObstacleIdentifier::serialize() const
{
    notBuilt();
}

} // namespace zezuvuro
