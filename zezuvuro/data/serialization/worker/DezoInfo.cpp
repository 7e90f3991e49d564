#include "zezuvuro/data/serialization/worker/DezoInfo.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

DezoInfo::DezoInfo()
    : _cooldownSeconds(TweakableData::getTweakableAsInt("dezoCooldownSeconds"))
    , _unlockLevel(TweakableData::getTweakableAsInt("dezoUnlockLevel"))
    , _countdown(own(make<Countdown>(method<&DezoInfo::updateDezoStatus>(this), Countdown::AfterLoad::waits)))
{
    setData(StaticDataManager::instance()->getStaticData<WorkerData>("30"));
    setState(WS_COOLDOWN);
}

void DezoInfo::activateDezoCountdown()
{
    notBuilt();
}

void DezoInfo::updateDezoStatus()
{
    notBuilt();
}

void DezoInfo::startNewDezoTasks()
{
    notBuilt();
}

void DezoInfo::resetDezoCountdown()
{
    notBuilt();
}

void DezoInfo::reduceDezoCooldownTime(double, int, int)
{
    notBuilt();
}

Value DezoInfo::serialize() const
{
    notBuilt();
}

void DezoInfo::deserialize(const Value&, RestoreContext&)
{
    notBuilt();
}

} // namespace zezuvuro
