#include "zezuvuro/ui/flow/sendWorkerAway.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/homeScreen/letter/LetterScreen.h"

namespace zezuvuro {

void sendWorkerAway(const Ref<WorkerInfo>& worker, std::string_view source)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const Ref<WorkerData> data = worker->data();
    SaveManager::Operation operation;
    globalEvents()->dispatch(Events::WORKER_ASSIGNED,
        Value::record(
            {{"worker", data->key()}, {"assignment", "boot"}, {"busStop", worker->id() == player->busStopWorkerId()}}));
    player->removeWorkerInfo(worker->id(), source);
    if (ZeScreenManager::isHomeScreenOpen())
        LetterScreen::open(data);
    if (worker->source() != "boot") {
        sendAnalytic(make<WorkerEvent>(
            data->key(), numberToText(worker->bonusValue()), "boot", "", worker->source(), data->rarity + 1));
        worker->setSource("boot");
    }
    if (worker->state() == WorkerInfo::WS_SLACKING_OFF)
        player->homeIsometricGridInfo()->removeSlackerWorkerMapItem(*worker);
    else
        player->homeIsometricGridInfo()->removeJobChainWorkerMapItem(*worker);
    flagForSave();
}

} // namespace zezuvuro
