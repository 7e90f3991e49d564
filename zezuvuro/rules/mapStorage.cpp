#include "zezuvuro/rules/mapStorage.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/rules/WorkerPlacement.h"

namespace zezuvuro {

void storeDecoration(const Ref<IsometricTileInfo>& place, std::string_view decorationId, const Callback<>& endMove)
{
    const SaveManager::Operation operation;
    CoreEngine::playerInfo()->addDecorationToStorage(decorationId, 1);
    CoreEngine::playerInfo()->homeIsometricGridInfo()->removeMapItemByInfo(place);
    endMove();
}

void storeSlacker(const Ref<IsometricTileInfo>& place, const Ref<WorkerInfo>& slacker, const Callback<>& endMove)
{
    const SaveManager::Operation operation;
    CoreEngine::playerInfo()->addWorkerToStorage(numberToText(slacker->id()), 1, "mapMove");
    leaveWaitingPlace(*slacker);
    CoreEngine::playerInfo()->homeIsometricGridInfo()->removeMapItemByInfo(place);
    endMove();
}

} // namespace zezuvuro
