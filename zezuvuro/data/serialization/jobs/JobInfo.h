#pragma once

#include "corvex/data/encryption/SecureNumber.h"
#include "zezuvuro/data/serialization/Countdown.h"

#include <string>
#include <vector>

namespace zezuvuro {

class PlayerInfo;
struct VehicleData;

/// One order on the job board: who wants what, and what it pays before the vehicle's multipliers. JobList owns the
/// jobs; jobRules.h draws new ones.
class JobInfo : public EventDispatcher {
public:
    /// Dispatched on a trashed job when its wait is over, with the job that has taken its place.
    static constexpr std::string_view REPLACED_WITH = "REPLACED_WITH";
    static constexpr std::string_view EVENT_CUSTOMER = "voriz";

    /// Saved as numbers.
    enum Status {
        JOB_STATUS_OPEN,       ///< On the board.
        JOB_STATUS_COMPLETING, ///< The vehicle is delivering it.
        JOB_STATUS_COLLECT,    ///< Delivered; the reward waits.
        JOB_STATUS_DONE,       ///< Paid.
        JOB_STATUS_PENDING,    ///< Held back until a place on the board is free.
        JOB_STATUS_DISPOSING,  ///< Trashed; it keeps its place until disposalTime() ends.
    };

    struct Requirement {
        std::string item;
        int quantity = 0;
    };

    /// For scripts, which bring their own job.
    struct Terms {
        std::vector<Requirement> requirements;
        int expReward = 0;
        int coinsReward = 0;
        std::string character;
        bool isHotJob = false;
        bool isMysterySeedJob = false;
    };
    static Ref<JobInfo> createJob(Terms terms);

    JobInfo();

    std::string character;                 ///< The customer's key.
    std::vector<Requirement> requirements; ///< In the order in which they are shown.
    bool isHotJob = false;                 ///< Built around the item of which the player has most.
    bool isMysterySeedJob = false;
    /// True while it is in the event slot of the own job list.
    bool isEventJob() const;

    // For the debug view; saved only in development.
    std::string guaranteedItemId; ///< What a hot or event job is built around.
    std::vector<std::string> weightEffectingFeatures;
    /// " (karma,ltq)", or empty.
    std::string debugString() const;

    int expReward() const { return toInt32(_expReward.value()); }
    void setExpReward(int experience) { _expReward.setValue(experience); }
    int coinsReward() const { return toInt32(_coinsReward.value()); }
    void setCoinsReward(int coins) { _coinsReward.setValue(coins); }
    // What it pays if this vehicle delivers it.
    int expRewardWith(const VehicleData& vehicle) const;
    int coinsRewardWith(const VehicleData& vehicle) const;

    Status jobStatus() const { return _status; }
    /// Also notes the time, by which pending jobs are ordered.
    void setJobStatus(Status status);
    /// Whole seconds of the game clock.
    double jobStatusTime() const { return _statusSeconds; }

    /// True if that player's stash holds everything.
    bool canComplete(const PlayerInfo& player) const;
    /// Pays the own player. A rented vehicle's multipliers are applied to the job's rewards first.
    void giveRewards();
    /// Signs what the vehicle has set off for. The job keeps these terms, whatever the definitions say later.
    void signTerms();
    /// Lowers a reward that is higher than any that could have been drawn by the player's level to the highest one,
    /// reports it, and returns false. A job with goods that were withdrawn or with signed terms keeps its reward.
    enum class Report { brief, withDetails };
    bool dataValidation(Report report);

    bool isTrashed() const { return _isTrashed; }
    /// Trashes it. After the wait a new job takes its place.
    void disposeFor(int seconds);
    /// The new job comes with the next tick.
    void disposalRush() { disposeFor(0); }
    /// Stands still after loading until it is activated.
    const Ref<Countdown>& disposalTime() const { return _disposalTime; }
    /// The whole wait for a job of this kind, and the zizazuvi that end it.
    int trashSeconds() const;
    int trashSpeedUpCost() const;

    Value serialize() const;
    /// Throws if it is no job.
    void deserialize(const Value& saved);

    static void eachField(auto& self, auto&& field)
    {
        field("isHotJob", self.isHotJob);
        field("isMysterySeedJob", self.isMysterySeedJob);
        field("character", self.character);
        field("disposalTime", *self._disposalTime);
        field("disposed", self._isTrashed);
        field("jobStatusTime", self._statusSeconds);
        field("hash", self._termsHash);
    }

private:
    void onDisposalTimeEnded();
    std::string signatureOfTerms() const;

    SecureNumber _expReward;
    SecureNumber _coinsReward;
    Status _status = JOB_STATUS_OPEN;
    double _statusSeconds = 0;
    bool _isTrashed = false;
    std::string _termsHash; // Empty until the vehicle sets off.
    Ref<Countdown> _disposalTime;
};

} // namespace zezuvuro
