#include "zezuvuro/data/serialization/jobs/JobInfo.h"

#include "base/Fields.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/Corvex.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/jobs/jobRules.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/RecordSigning.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

namespace {

/// A rental makes a job pay more, and never less.
int multiplied(int reward, const VehicleData& vehicle, double multiplier)
{
    return vehicle.isRental() ? toInt32(reward * std::max(multiplier, 1.0)) : reward;
}

} // namespace

JobInfo::JobInfo()
    : _disposalTime(own(make<Countdown>(method<&JobInfo::onDisposalTimeEnded>(this), Countdown::AfterLoad::waits)))
{
}

Ref<JobInfo> JobInfo::createJob(Terms terms)
{
    const auto job = make<JobInfo>();
    job->requirements = std::move(terms.requirements);
    job->setExpReward(terms.expReward);
    job->setCoinsReward(terms.coinsReward);
    job->character = std::move(terms.character);
    job->isHotJob = terms.isHotJob;
    job->isMysterySeedJob = terms.isMysterySeedJob;
    return job;
}

bool JobInfo::isEventJob() const
{
    return CoreEngine::playerInfo()->jobList()->eventJob() == this;
}

std::string JobInfo::debugString() const
{
    std::string features;
    for (const std::string& feature : weightEffectingFeatures)
        features += (features.empty() ? "" : ",") + feature;
    return features.empty() ? "" : " (" + features + ")";
}

void JobInfo::setJobStatus(Status status)
{
    _status = status;
    _statusSeconds = std::floor(CoreEngine::currentTime().seconds());
}

// Delivering

bool JobInfo::canComplete(const PlayerInfo& player) const
{
    return std::ranges::all_of(requirements,
        [&](const Requirement& wanted) { return player.getNumOfStashItem(wanted.item) >= wanted.quantity; });
}

int JobInfo::expRewardWith(const VehicleData& vehicle) const
{
    return multiplied(expReward(), vehicle, vehicle.expMultiplier);
}

int JobInfo::coinsRewardWith(const VehicleData& vehicle) const
{
    return multiplied(coinsReward(), vehicle, vehicle.coinMultiplier);
}

void JobInfo::giveRewards()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const Ref<VehicleData> vehicle = player->vehicles()->currentVehicle();
    setCoinsReward(coinsRewardWith(*vehicle));
    setExpReward(expRewardWith(*vehicle));
    if (vehicle->isRental()) {
        player->vehicles()->coinTally += coinsReward();
        player->vehicles()->expTally += expReward();
    }
    player->addCurrency(PlayerInfo::CURRENCY_COINS, coinsReward(), {.source = "job", .subSource = vehicle->assetName});
    player->addExperience(expReward(), "job");
}

std::string JobInfo::signatureOfTerms() const
{
    std::string goods;
    for (const auto& [item, quantity] : requirements)
        goods += concat({item, quantity, "|"});
    return sign({character, goods, coinsReward(), "|", expReward()});
}

void JobInfo::signTerms()
{
    _termsHash = signatureOfTerms();
}

bool JobInfo::dataValidation(Report report)
{
    if (!_termsHash.empty() && _termsHash == signatureOfTerms())
        return true;
    const std::optional<JobRewards> largest = largestRewards(*this);
    if (!largest || (coinsReward() <= largest->coins && expReward() <= largest->experience))
        return true;
    if (coinsReward() > largest->coins) {
        sendAnalytic(make<QuentaFalseEarningsEvent>("JobBoard_Coins", coinsReward()));
        setCoinsReward(largest->coins);
    }
    if (expReward() > largest->experience) {
        sendAnalytic(make<QuentaFalseEarningsEvent>("JobBoard_Exp", expReward()));
        setExpReward(largest->experience);
    }
    if (report == Report::withDetails) {
        std::string details = "Requirement: ";
        for (const auto& [item, quantity] : requirements)
            details += concat({quantity, " ", item, " | "});
        details += concat({"Max Gold: ", largest->coins, " Max Xp: ", largest->experience});
        sendAnalytic(make<QuentaErrorEvent>("Rurevaduz Additional Data", details, "JobBoard"));
    }
    return false;
}

// Trashing

int JobInfo::trashSeconds() const
{
    return isEventJob() ? TweakableData::getEventSlotTrashedJobLengthInSeconds()
                        : TweakableData::getTrashedJobLengthInSeconds();
}

int JobInfo::trashSpeedUpCost() const
{
    return isEventJob() ? TweakableData::getEventSlotSpeedupCost() : TweakableData::getJobTimerSpeedupCost();
}

void JobInfo::disposeFor(int seconds)
{
    _isTrashed = true;
    _status = JOB_STATUS_DISPOSING;
    _disposalTime->setCountdownInSeconds(seconds);
    flagForSave();
}

void JobInfo::onDisposalTimeEnded()
{
    const Ref<JobInfo> self(this);
    const Ref<JobInfo> next = generateNewJob(self);
    CoreEngine::playerInfo()->jobList()->replaceJob(self, next);
    dispatch(REPLACED_WITH, next);
    dispose();
}

// The saved record

Value JobInfo::serialize() const
{
    Value record = writeFields(*this);
    record.set("expReward", expReward());
    record.set("coinsReward", coinsReward());
    record.set("jobStatus", static_cast<int>(_status));
    Value wanted = Value::list();
    for (const auto& [item, quantity] : requirements)
        wanted.push(Value::record({{"item", item}, {"quantity", quantity}}));
    record.set("requirements", wanted);
    if (Corvex::platformProperties().isDevelopment()) {
        record.set("weightEffectingFeatures", saveValue(weightEffectingFeatures));
        record.set("guaranteedItem", guaranteedItemId);
    }
    return record;
}

void JobInfo::deserialize(const Value& saved)
{
    const int status = toInt(saved["jobStatus"]);
    if (!saved["requirements"].isList() || status < JOB_STATUS_OPEN || status > JOB_STATUS_DISPOSING)
        throw Error("A saved job has no requirements, or the unknown status ", status, ".");
    readFields(*this, saved);
    _status = static_cast<Status>(status);
    setExpReward(std::max(toInt(saved["expReward"]), 0));
    setCoinsReward(std::max(toInt(saved["coinsReward"]), 0));
    requirements.clear();
    for (const Value& wanted : saved["requirements"].items())
        requirements.push_back({toText(wanted["item"]), toInt(wanted["quantity"])});
    if (Corvex::platformProperties().isDevelopment()) {
        loadValue(saved["weightEffectingFeatures"], weightEffectingFeatures);
        guaranteedItemId = saved["guaranteedItem"].isNothing() ? "" : toText(saved["guaranteedItem"]);
    }
}

} // namespace zezuvuro
