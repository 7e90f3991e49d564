#include "zezuvuro/data/serialization/worker/WorkerInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

WorkerInfo::WorkerInfo(std::string_view dataId, int id)
    : _id(id), _slackerTime(own(make<Countdown>(method<&WorkerInfo::onSlackerTimeFinished>(this))))
{
    if (!dataId.empty())
        notBuilt();
}

std::string WorkerInfo::subSourceId() const
{
    notBuilt();
}

void WorkerInfo::setAsSlacker(double)
{
    notBuilt();
}

void WorkerInfo::stopSlacking()
{
    notBuilt();
}

void WorkerInfo::putInStorage()
{
    notBuilt();
}

void WorkerInfo::startContraption()
{
    notBuilt();
}

Ref<AwardData> WorkerInfo::collectSlackerItem()
{
    notBuilt();
}

std::string WorkerInfo::slackerQuestKey() const
{
    notBuilt();
}

void WorkerInfo::completeSlackerQuest()
{
    notBuilt();
}

void WorkerInfo::reduceSlackerWorkingTime(double, int, int)
{
    notBuilt();
}

bool WorkerInfo::isMaintenanceRequired() const
{
    notBuilt();
}

void WorkerInfo::doMaintenance()
{
    notBuilt();
}

std::string WorkerInfo::createSignature() const
{
    notBuilt();
}

Value WorkerInfo::serialize() const
{
    notBuilt();
}

void WorkerInfo::deserialize(const Value&, RestoreContext&)
{
    notBuilt();
}

void WorkerInfo::onSlackerTimeFinished()
{
    notBuilt();
}

} // namespace zezuvuro
