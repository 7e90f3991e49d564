#include "zezuvuro/ui/screen/homeScreen/isometric/building/SleepingBagTile.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/JobChainCharacterTile.h"

namespace zezuvuro {

SleepingBagTile::SleepingBagTile() : WorkerLandingTile(Events::DEZO_STATUS_UPDATED) {}

Ref<WorkerInfo> SleepingBagTile::visitor() const
{
    const Ref<DezoInfo> dezo = player()->dezoInfo();
    return dezo->state() == WorkerInfo::WS_COOLDOWN ? nullptr : dezo;
}

Ref<Countdown> SleepingBagTile::countdown() const
{
    return player()->dezoInfo()->countdown();
}

void SleepingBagTile::updateWorker(bool needsDataReset)
{
    WorkerLandingTile::updateWorker(needsDataReset);
    _button->setVisible(!showsWorker());
}

std::optional<int> SleepingBagTile::lockedUntil() const
{
    const int level = player()->dezoInfo()->unlockLevel();
    return shownFarm()->level() < level ? std::optional(level) : std::nullopt;
}

void SleepingBagTile::onButtonTouch()
{
    if (explainLock())
        return CoreEngine::logFirstActionAfterTutorial("SleepingBagLevelLocked", false);
    CoreEngine::logFirstActionAfterTutorial("SleepingBag");
    if (showsWorker())
        _worker->triggerButtonTouch();
    else
        showWorkerUnavailableBubble();
}

} // namespace zezuvuro
