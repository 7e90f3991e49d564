#pragma once

#include "zezuvuro/data/serialization/jobs/JobInfo.h"

#include <initializer_list>

namespace zezuvuro {

/// The own player's job board: its places, the event slot, and the job in the vehicle with its countdown.
///
/// The road of a job: the jobs screen calls deliver(), with which the vehicle's trip begins. The Vehicle on the map
/// shows the trip, and calls arrive() when it stands at the board again. A tap there calls collectFinishedJob().
///
/// Changes of the board flag a save and dispatch "PLAYER_INFO_UPDATED" with `jobListChanged`.
class JobList : public EventDispatcher {
public:
    /// Also the place that analytics report for the event job.
    static constexpr int MAX_NORMAL_JOBS = 8;
    /// Dispatched on the list when the vehicle's countdown ends.
    static constexpr std::string_view JOB_TIMER_COMPLETE = "JOB_TIMER_COMPLETE";

    /// What was bought to fill a job. For analytics.
    struct Purchase {
        int zizazuviSpent = 0;
        std::vector<JobInfo::Requirement> missingItems = {};
    };

    JobList();

    const std::vector<Ref<JobInfo>>& list() const { return _list; }
    const Ref<JobInfo>& eventJob() const { return _eventJob; }
    const Ref<JobInfo>& currentlyDoingJob() const { return _currentlyDoingJob; }
    /// True if the board shows the event slot to this player, with or without a job in it.
    static bool isEventSlotShown();
    /// The places that a van of this level gives; 0 for an unknown level.
    static int jobSlotsAt(int vehicleLevel);

    // What the player does

    /// Fills the board, unless a tutorial controls it, and fills or empties the event slot.
    void updateBoard();
    /// Sends the vehicle off with an open job whose items are in the stash. A reward that still waits is paid first.
    void deliver(const Ref<JobInfo>& job, const Purchase& purchase);
    void trash(const Ref<JobInfo>& job);
    /// Pays getCollectJob(). Returns false if there is none.
    bool collectFinishedJob();

    // The board. The counts leave out the event job and the one in the vehicle.

    int getNumberOfDisplayingJobs() const { return count({JobInfo::JOB_STATUS_OPEN, JobInfo::JOB_STATUS_DISPOSING}); }
    int getNumberOfPendingJobs() const { return count({JobInfo::JOB_STATUS_PENDING}); }
    int getNumberOfFinishedJobs() const { return count({JobInfo::JOB_STATUS_COMPLETING, JobInfo::JOB_STATUS_COLLECT}); }
    /// The vehicle's job if its reward waits, or else the first such job on the board. May be null.
    Ref<JobInfo> getCollectJob() const;
    Ref<JobInfo> getEarliestPending() const;

    /// Drops paid and surplus jobs, and fills the places that the van's level gives.
    void fillUpJobList();
    void addJob(const Ref<JobInfo>& job);
    /// On the board or in the event slot.
    void replaceJob(const Ref<JobInfo>& oldJob, const Ref<JobInfo>& newJob);
    void swapJobs(const Ref<JobInfo>& one, const Ref<JobInfo>& other);
    /// Neither flags a save nor dispatches anything.
    void forceRemoveJob(const Ref<JobInfo>& job) { std::erase(_list, job); }
    void generateNewEventJob();
    void disposeEventJob();

    // The vehicle's job

    /// Takes the items and puts the job into the vehicle. A new job takes its place, unless a tutorial controls the
    /// board.
    void startJob(const Ref<JobInfo>& job, const Purchase& purchase);
    /// Checks the reward, ends the trip and dispatches "JOB_COMPLETED". Does nothing with an empty vehicle.
    enum class Pay { later, now };
    void completeJob(Pay pay = Pay::later);
    /// For scripts: takes the items and pays at once, without the vehicle. Throws for an item that is no product.
    void doInstantJob(const Ref<JobInfo>& job);

    // The vehicle's trip

    /// The time until it comes back.
    const Ref<Countdown>& currentJobTime() const { return _currentJobTime; }
    /// From the board: the vehicle is busy, and drives for its whole time once it is out of sight.
    void leave() { setOff(secondsUntilOutOfSight); }
    /// From somewhere on the road. After a start, a trip that is not over begins anew.
    void drive() { setOff(0); }
    /// At the board again: the reward waits. Dispatches "VEHICLE_RETURNED". Does nothing if no job is being delivered.
    void arrive();

    /// After the whole player has been loaded.
    void activateJobDisposalTimers();
    Value serialize() const;
    /// A job that cannot be read is kept and saved back. A forged reward is lowered to the largest possible one, and a
    /// job that has not begun is replaced if it asks for unknown goods.
    void deserialize(const Value& saved);

protected:
    void onDispose() override;

private:
    static constexpr double secondsUntilOutOfSight = 4;

    int count(std::initializer_list<JobInfo::Status> statuses) const;
    Ref<JobInfo> firstWith(JobInfo::Status status) const;
    void removeSurplusJobs(int places);
    void collectJobRewards(const Ref<JobInfo>& job);
    void setOff(double secondsInSight);
    void onJobTimeEnded() { dispatch(JOB_TIMER_COMPLETE); }
    Ref<JobInfo> restoreJob(const Value& saved);
    Ref<JobInfo> restoreBoardJob(const Value& saved);

    std::vector<Ref<JobInfo>> _list;
    Ref<JobInfo> _eventJob;
    Ref<JobInfo> _currentlyDoingJob;
    Ref<Countdown> _currentJobTime;
    std::vector<Value> _unreadJobs;
    bool _isRearranging = false; // Listeners may ask for a fill-up in the middle of a change.
};

} // namespace zezuvuro
