#include "zezuvuro/data/serialization/jobs/JobList.h"

#include "base/Fields.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/jobs/JobBoardEffectorManager.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/jobs/jobRules.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/servingLevel.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

using enum JobInfo::Status;

namespace {

/// Sets a flag for as long as it lives.
class Raised {
public:
    explicit Raised(bool& flag) : _flag(flag), _before(std::exchange(flag, true)) {}
    Raised(const Raised&) = delete;
    ~Raised() { _flag = _before; }

private:
    bool& _flag;
    bool _before;
};

Ref<PlayerInfo> player()
{
    return CoreEngine::playerInfo();
}

bool isControlledByTutorial()
{
    return isTutorialFlagSet(TUTORIAL_FLAG_JOBS_OVERRIDE);
}

void announceJobs()
{
    flagForSave();
    const auto update = make<PlayerInfoUpdateEventData>();
    update->jobListChanged = true;
    announce(update);
}

/// "mint,3|flour,1"
std::string describe(const std::vector<JobInfo::Requirement>& items)
{
    std::string text;
    for (const auto& [item, quantity] : items)
        text += concat({text.empty() ? "" : "|", item, ",", quantity});
    return text;
}

} // namespace

JobList::JobList() : _currentJobTime(own(make<Countdown>(method<&JobList::onJobTimeEnded>(this)))) {}

void JobList::onDispose()
{
    for (const Ref<JobInfo>& job : std::exchange(_list, {}))
        job->dispose();
    for (const Ref<JobInfo>& job : {std::exchange(_eventJob, nullptr), std::exchange(_currentlyDoingJob, nullptr)})
        if (job)
            job->dispose();
    EventDispatcher::onDispose();
}

bool JobList::isEventSlotShown()
{
    return TweakableData::getEventSlotEnabled() && KarmaManager::playerIsEligible();
}

int JobList::jobSlotsAt(int vehicleLevel)
{
    return servingLevel("vehicle", vehicleLevel)->jobSlot;
}

// What the player does

void JobList::updateBoard()
{
    if (!isControlledByTutorial())
        fillUpJobList();
    const bool isEventJobWanted = !JobBoardEffectorManager::instance()->getEventSlotItems().empty();
    if (isEventJobWanted && !_eventJob)
        generateNewEventJob();
    else if (!isEventJobWanted && _eventJob)
        disposeEventJob();
}

void JobList::deliver(const Ref<JobInfo>& job, const Purchase& purchase)
{
    if (job->jobStatus() != JOB_STATUS_OPEN || !job->canComplete(*player()))
        throw Error("The job of ", job->character, " is not open, or its items are not in the stash.");
    SaveManager::Operation operation;
    completeJob(Pay::now);
    player()->vehicles()->updateVehicle(); // Or a rental that is over would last for as long as jobs follow each other.
    startJob(job, purchase);
    if (isControlledByTutorial())
        forceRemoveJob(job);
    updateBoard();
}

void JobList::trash(const Ref<JobInfo>& job)
{
    if (job->jobStatus() != JOB_STATUS_OPEN)
        return;
    SaveManager::Operation operation;
    globalEvents()->dispatch(Events::JOB_TRASHED, job);
    job->disposeFor(job->trashSeconds());
    sendAnalytic(make<QuentaActionEvent>("trashJob", "jobScreen"));
    announceJobs();
}

bool JobList::collectFinishedJob()
{
    const Ref<JobInfo> job = getCollectJob();
    if (!job)
        return false;
    SaveManager::Operation operation;
    if (job == _currentlyDoingJob)
        completeJob(Pay::now);
    else
        collectJobRewards(job);
    updateBoard();
    if (const Ref<JobInfo> pending = getEarliestPending())
        swapJobs(job, pending);
    announceJobs();
    return true;
}

// The board

int JobList::count(std::initializer_list<JobInfo::Status> statuses) const
{
    return static_cast<int>(std::ranges::count_if(
        _list, [&](const Ref<JobInfo>& job) { return std::ranges::count(statuses, job->jobStatus()) > 0; }));
}

Ref<JobInfo> JobList::firstWith(JobInfo::Status status) const
{
    const auto found = std::ranges::find(_list, status, [](const Ref<JobInfo>& job) { return job->jobStatus(); });
    return found == _list.end() ? nullptr : *found;
}

Ref<JobInfo> JobList::getCollectJob() const
{
    const bool isVehicleBack = _currentlyDoingJob && _currentlyDoingJob->jobStatus() == JOB_STATUS_COLLECT;
    return isVehicleBack ? _currentlyDoingJob : firstWith(JOB_STATUS_COLLECT);
}

Ref<JobInfo> JobList::getEarliestPending() const
{
    Ref<JobInfo> earliest;
    for (const Ref<JobInfo>& job : _list)
        if (job->jobStatus() == JOB_STATUS_PENDING && (!earliest || job->jobStatusTime() < earliest->jobStatusTime()))
            earliest = job;
    return earliest;
}

void JobList::fillUpJobList()
{
    if (_isRearranging)
        return;
    const Raised rearranging(_isRearranging);
    std::erase_if(_list, [](const Ref<JobInfo>& job) { return job->jobStatus() == JOB_STATUS_DONE; });
    const int places = jobSlotsAt(player()->vehicles()->vehicleLevel());
    if (places == 0)
        return;
    if (!isControlledByTutorial())
        removeSurplusJobs(places);

    for (int missing = places - getNumberOfDisplayingJobs() - getNumberOfPendingJobs(); missing > 0; --missing) {
        const Ref<JobInfo> job = generateNewJob();
        if (!job->isTrashed() && getNumberOfPendingJobs() < getNumberOfFinishedJobs())
            job->setJobStatus(JOB_STATUS_PENDING);
        addJob(job);
    }
    while (!isControlledByTutorial() && getNumberOfDisplayingJobs() < places && getEarliestPending())
        getEarliestPending()->setJobStatus(JOB_STATUS_OPEN);
}

/// Only open jobs go: the others have cost the player something.
void JobList::removeSurplusJobs(int places)
{
    if (std::cmp_greater(_list.size(), places))
        _list.erase(std::remove_if(_list.begin() + places, _list.end(),
                        [](const Ref<JobInfo>& job) { return job->jobStatus() == JOB_STATUS_OPEN; }),
            _list.end());
}

void JobList::addJob(const Ref<JobInfo>& job)
{
    _list.push_back(job);
    announceJobs();
}

void JobList::replaceJob(const Ref<JobInfo>& oldJob, const Ref<JobInfo>& newJob)
{
    if (const auto place = std::ranges::find(_list, oldJob); place != _list.end())
        *place = newJob;
    else if (oldJob == _eventJob)
        _eventJob = newJob;
    announceJobs();
}

void JobList::swapJobs(const Ref<JobInfo>& one, const Ref<JobInfo>& other)
{
    const auto first = std::ranges::find(_list, one), second = std::ranges::find(_list, other);
    if (first != _list.end() && second != _list.end())
        std::iter_swap(first, second);
    announceJobs();
}

void JobList::generateNewEventJob()
{
    _eventJob = generateEventJob();
    announceJobs();
}

void JobList::disposeEventJob()
{
    if (const Ref<JobInfo> job = std::exchange(_eventJob, nullptr); job && job != _currentlyDoingJob)
        job->dispose();
    announceJobs();
}

// The vehicle's job

void JobList::startJob(const Ref<JobInfo>& started, const Purchase& purchase)
{
    const Ref<JobInfo> job = started; // The argument may be the very place that is filled anew.
    const Raised rearranging(_isRearranging);
    SaveManager::Operation operation;
    for (const auto& [item, quantity] : job->requirements) {
        player()->removeItemFromStash(item, quantity);
        globalEvents()->dispatch(Events::SOLD_ITEM,
            Value::record({{"itemId", item}, {"amount", quantity}, {"price", -1}, {"saleLocation", "jobBoard"}}));
    }
    _currentlyDoingJob = job;
    if (!TutorialManager::instance()->hasActiveTutorials())
        job->dataValidation(JobInfo::Report::withDetails);
    job->signTerms();
    job->setJobStatus(JOB_STATUS_COMPLETING);
    leave();
    globalEvents()->dispatch(Events::JOB_STARTED, Value::record({{"jobInfo", job}}));

    const auto onBoard = std::ranges::find(_list, job);
    const int boardPlace = onBoard == _list.end() ? -1 : static_cast<int>(onBoard - _list.begin());
    const int place = job == _eventJob ? MAX_NORMAL_JOBS : boardPlace;
    if (!isControlledByTutorial())
        replaceJob(job, generateNewJob(job));
    sendAnalytic(make<QuentaJobCompletedEvent>(place, describe(job->requirements), purchase.zizazuviSpent,
        describe(purchase.missingItems), job->coinsReward(), job->expReward(), "1"));
}

void JobList::completeJob(Pay pay)
{
    const Ref<JobInfo> job = _currentlyDoingJob;
    if (!job)
        return;
    SaveManager::Operation operation;
    if (!TutorialManager::instance()->hasActiveTutorials())
        job->dataValidation(JobInfo::Report::withDetails);
    _currentJobTime->stop();
    player()->vehicles()->setVehicleBusy(false);
    flagForSave();
    globalEvents()->dispatch(Events::JOB_COMPLETED, job);
    if (pay == Pay::now)
        collectJobRewards(job);
}

void JobList::collectJobRewards(const Ref<JobInfo>& job)
{
    if (job->jobStatus() == JOB_STATUS_DONE)
        return;
    job->setJobStatus(JOB_STATUS_DONE);
    if (job == _currentlyDoingJob)
        _currentlyDoingJob = nullptr;
    job->giveRewards();
}

void JobList::doInstantJob(const Ref<JobInfo>& job)
{
    SaveManager::Operation operation;
    for (const auto& [item, quantity] : job->requirements)
        player()->removeItemFromStash(ItemData::getProductData(item)->key(), quantity);
    globalEvents()->dispatch(Events::JOB_COMPLETED, job);
    collectJobRewards(job);
}

// The vehicle's trip

void JobList::setOff(double secondsInSight)
{
    const Ref<VehicleInfo> vehicles = player()->vehicles();
    vehicles->setVehicleBusy(true);
    const int secondsAway = isTutorialFlagSet(TUTORIAL_FLAG_VAN_DELAY) ? 0 : vehicles->currentVehicle()->jobTime;
    _currentJobTime->setCountdownInSeconds(secondsInSight + secondsAway);
    flagForSave();
}

void JobList::arrive()
{
    const Ref<JobInfo> job = _currentlyDoingJob ? _currentlyDoingJob : firstWith(JOB_STATUS_COMPLETING);
    if (!job)
        return;
    _currentJobTime->stop();
    job->setJobStatus(JOB_STATUS_COLLECT);
    announceJobs();
    globalEvents()->dispatch(Events::VEHICLE_RETURNED);
}

// The saved record

void JobList::activateJobDisposalTimers()
{
    for (const Ref<JobInfo>& job : _list)
        job->disposalTime()->activate();
    if (_eventJob)
        _eventJob->disposalTime()->activate();
    if (!_currentlyDoingJob)
        player()->vehicles()->setVehicleBusy(false);
}

Value JobList::serialize() const
{
    Value jobs = saveValue(_list);
    for (const Value& unread : _unreadJobs)
        jobs.push(unread.copy());
    Value record = Value::record({{"currentJobTimer", _currentJobTime->serialize()}, {"list", jobs}});
    if (_currentlyDoingJob)
        record.set("currentlyDoingJob", _currentlyDoingJob->serialize());
    if (_eventJob)
        record.set("eventJob", _eventJob->serialize());
    return record;
}

void JobList::deserialize(const Value& saved)
{
    if (!saved.isRecord())
        return;
    if (const Ref<JobInfo> job = restoreJob(saved["currentlyDoingJob"]); job && job->jobStatus() != JOB_STATUS_DONE) {
        job->dataValidation(JobInfo::Report::brief); // Its goods are gone, so it is never trashed.
        if (job->jobStatus() == JOB_STATUS_OPEN)
            job->setJobStatus(JOB_STATUS_COMPLETING);
        _currentlyDoingJob = job;
        _currentJobTime->deserialize(saved["currentJobTimer"]);
    }
    for (const Value& entry : saved["list"].items())
        if (const Ref<JobInfo> job = restoreBoardJob(entry)) {
            if (job->jobStatus() == JOB_STATUS_COMPLETING && !_currentlyDoingJob)
                job->setJobStatus(JOB_STATUS_COLLECT); // From a time when the van held none: nobody would bring it.
            _list.push_back(job);
        }
    _eventJob = restoreBoardJob(saved["eventJob"]);
}

Ref<JobInfo> JobList::restoreJob(const Value& saved)
{
    if (saved.isNothing())
        return nullptr;
    try {
        const auto job = make<JobInfo>();
        job->deserialize(saved);
        return job;
    } catch (const Error& error) {
        Debugger::logWarning(this, "A job is kept unread: ", error.message());
        _unreadJobs.push_back(saved.copy());
        return nullptr;
    }
}

Ref<JobInfo> JobList::restoreBoardJob(const Value& saved)
{
    const Ref<JobInfo> job = restoreJob(saved);
    if (!job)
        return nullptr;
    job->dataValidation(JobInfo::Report::brief);
    const bool isUnstarted = job->jobStatus() == JOB_STATUS_OPEN || job->jobStatus() == JOB_STATUS_PENDING;
    if (isUnstarted && !areGoodsKnown(*job)) // Nobody could deliver them.
        job->disposalRush();
    return job;
}

} // namespace zezuvuro
