#include "zezuvuro/ui/action/JobActions.h"

#include "corvex/core/GameLoop.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

CreateJobAction::CreateJobAction(const Value& requirements, int expReward, int coinReward, std::string character)
    : _requirements(requirements), _expReward(expReward), _coinReward(coinReward), _character(std::move(character))
{
    saves("requirements", _requirements);
    saves("expReward", _expReward);
    saves("coinReward", _coinReward);
    saves("character", _character);
}

Ref<JobInfo> CreateJobAction::makeJob() const
{
    std::vector<JobInfo::Requirement> requirements;
    for (const Value& each : _requirements.items())
        requirements.push_back({textOrThrow(each, "item"), intOrThrow(each, "quantity")});
    return JobInfo::createJob(
        {.requirements = requirements, .expReward = _expReward, .coinsReward = _coinReward, .character = _character});
}

void CreateJobAction::perform()
{
    CoreEngine::playerInfo()->jobList()->addJob(makeJob());
}

void FakeJobAction::perform()
{
    CoreEngine::playerInfo()->jobList()->doInstantJob(makeJob());
}

WaitForVehicleReturnedAction::WaitForVehicleReturnedAction() : WaitForEventAction(std::string(Events::VEHICLE_RETURNED))
{
}

void WaitForVehicleReturnedAction::start()
{
    WaitForEventAction::start();
    const Ref<JobInfo> job = CoreEngine::playerInfo()->jobList()->currentlyDoingJob();
    if (!job || job->jobStatus() != JobInfo::JOB_STATUS_COMPLETING)
        GameLoop::instance()->queueForNextRunLoop(method<&WaitForVehicleReturnedAction::onParked>(this));
}

void WaitForVehicleReturnedAction::onParked()
{
    if (!isDisposed())
        completeWait();
}

} // namespace zezuvuro
