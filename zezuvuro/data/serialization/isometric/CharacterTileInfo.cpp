#include "zezuvuro/data/serialization/isometric/CharacterTileInfo.h"

#include "base/Convert.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

Value CharacterTileInfo::serialize() const
{
    Value record = ZeIsometricTileInfo::serialize();
    record.set("classType", savedName(classType()));
    record.set("workerId", _workerId);
    return record;
}

void CharacterTileInfo::deserialize(const Value& saved)
{
    _workerId = toInt(saved["workerId"]);
    ZeIsometricTileInfo::deserialize(saved);
}

void JobChainCharacterTileInfo::onAddedToMap()
{
    if (workerId() != noWorker)
        return;
    setWorkerId(CoreEngine::playerInfo()->addWorkerInfoByKey(staticDataKey())->id());
    JobChainManager::instance()->activateJobChainByCharacter(staticDataKey());
    flagForSave();
}

std::string_view JobChainCharacterTileInfo::classType() const
{
    return "JobChainCharacterTileInfo";
}

std::string_view SlackerTileInfo::classType() const
{
    return "SlackerTileInfo";
}

} // namespace zezuvuro
