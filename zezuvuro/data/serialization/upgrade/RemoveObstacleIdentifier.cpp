#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

RemoveObstacleIdentifier::RemoveObstacleIdentifier(int row, int column, std::string_view staticDataKey)
    : _row(row), _column(column), _staticDataKey(staticDataKey), _data(ObstacleData::getObstacleDataById(staticDataKey))
{
}

std::string RemoveObstacleIdentifier::name() const
{
    return _data->translatedName();
}

std::string RemoveObstacleIdentifier::untranslatedName() const
{
    return _data->untranslatedName();
}

bool RemoveObstacleIdentifier::matches(const IUpgradeIdentifier& other) const
{
    const auto* obstacle = dynamic_cast<const RemoveObstacleIdentifier*>(&other);
    return obstacle && obstacle->_row == _row && obstacle->_column == _column
        && obstacle->_staticDataKey == _staticDataKey;
}

Ref<ObstacleTileInfo> RemoveObstacleIdentifier::findObstacle() const
{
    return as<ObstacleTileInfo>(
        CoreEngine::playerInfo()->homeIsometricGridInfo()->getMapItem(_staticDataKey, _row, _column));
}

bool RemoveObstacleIdentifier::canUpgrade(bool resourceCheck) const
{
    const auto obstacle = findObstacle();
    return _data && obstacle && obstacle->isStanding() && _data->canUpgrade(*CoreEngine::playerInfo(), resourceCheck);
}

void RemoveObstacleIdentifier::doUpgrade()
{
    if (const auto obstacle = findObstacle())
        obstacle->generateReward(*_data);
    CoreEngine::logFirstActionAfterTutorial("ObstacleRemoval");
}

Ref<UpgradeCompleteEventData> RemoveObstacleIdentifier::getUpgradeCompleteEvent() const
{
    auto event = make<UpgradeCompleteEventData>();
    event->type = type();
    event->row = _row;
    event->column = _column;
    event->staticDataKey = _staticDataKey;
    return event;
}

Value RemoveObstacleIdentifier::serialize() const
{
    return Value::record({{"type", type()}, {"row", _row}, {"column", _column}, {"staticDataKey", _staticDataKey}});
}

} // namespace zezuvuro
