#include "zezuvuro/core/karma/KarmaManager.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/serialization/karma/KarmaActionInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/unlockLevelOf.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr int SAVED_CONTEST_DATE_MAX = 5;
constexpr const char* AWARD_SOURCE = "karmaContest";

/// What has to be placed or opened waits in the gift box, and so does what has no room. A reward that fails does not
/// cost the others.
void grantRewards(const Value& rewards)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    for (const Value& reward : rewards.items())
        logFailure(player.get(), [&] {
            const Ref<AwardData> award = make<AwardData>(reward);
            const bool isGift = award->type()->isGift;
            const bool overflows = DialogUtil::needGiftBoxOverflowDialog(isGift, award->type(), award->quantity());
            if (overflows)
                DialogUtil::instance()->showGiftBoxOverflowDialog(award->type());
            player->award(award, {.source = AWARD_SOURCE}, {.sendToGiftBox = isGift || overflows});
        });
}

} // namespace

KarmaManager::KarmaManager() : _contestTimer(own(make<Countdown>(method<&KarmaManager::onContestTimerFinished>(this))))
{
}

void KarmaManager::onDispose()
{
    dropActions();
    EventDispatcher::onDispose();
}

// The contest

void KarmaManager::updateContest(const Value& contestData)
{
    SaveManager::Operation operation;
    const Value data = asMap(contestData);
    Value news = Value::record();
    const Value timerEnd = data[data.has("currentContestEndDate") ? "currentContestEndDate" : "nextContestStartDate"];
    if (toNumber(timerEnd) > 0)
        _contestTimer->setEndTimeInSeconds(toNumber(timerEnd));

    // The backend repeats a new contest until a save has it, so the next reply may bring it once more.
    const Value contest = data["contest"];
    const bool isRepeated = contest.isRecord() && toInt(contest["contestId"]) == contestId();
    if (truthy(data["resetContest"]) && !isRepeated)
        endContest();
    if (contest.isRecord() && !isRepeated) {
        _contest = KarmaContestInfo(contest);
        activateKarmaActions(data["actions"]);
        playAttract = isNewContest = true;
        news.set("newContest", true);
    }
    if (const Value entry = data["lastContestEntry"]; entry.isRecord()) {
        CoreEngine::playerInfo()->lastContestEntryInfo = LeaderboardEntryInfo(entry).serialize();
        news.set("contestEnded", true);
        if (addResult(data["result"])) {
            news.set("tier", _results.back().tier);
            playAttract = true;
        }
    }
    if (news.size() > 0)
        flagForSave();

    if (data.has("rewards"))
        _rewardInfo = asMap(data["rewards"]);
    if (data.has("minKarma"))
        _minKarma = asMap(data["minKarma"]);
    _isLeaderboardValid = flagOr(data, "leaderboardValid", _isLeaderboardValid);
    _isSignupAvailable = data.has("signupAvailable");
    _isBusy = false;
    const JobBoardRules rules{.isWeighted = truthy(data["applyWeightingMultiplier"]),
        .usesEventSlot = truthy(data["eventSlotActive"]),
        .mysterySeedJobs = toInt(data["mysterySeedJobsAmount"])};
    if (std::exchange(_jobBoardRules, rules) != rules || news.has("newContest"))
        dispatch(EVENT_UPDATE_WEIGHTS);
    dispatch(KARMA_CONTEST_UPDATED, news);
    _onReady.callOnce();
}

void KarmaManager::endContest()
{
    if (contestId() != -1)
        flagForSave();
    CoreEngine::playerInfo()->resetKarma();
    dropActions();
    _contest = {};
    _leaderboard.clear();
    _leaderboardMillis.reset();
    playAttract = hasContestResults();
}

void KarmaManager::activateKarmaActions(const Value& records)
{
    _unreadActions.restoreEach(
        records, [&](const Value& record) { _actions.push_back(make<KarmaActionInfo>(record)); });
}

void KarmaManager::dropActions()
{
    _unreadActions.clear();
    for (const Ref<KarmaActionInfo>& action : std::exchange(_actions, {}))
        action->dispose();
}

void KarmaManager::setBusy(bool isBusy)
{
    _isBusy = isBusy;
    if (isBusy)
        flagForSave();
}

void KarmaManager::onContestTimerFinished()
{
    setBusy(true);
    dispatch(KARMA_CONTEST_BUSY);
}

Value KarmaManager::getRewardsForTier(std::string_view tier) const
{
    const Value rewards = _rewardInfo[tier];
    return rewards.isList() ? rewards : Value::list();
}

int KarmaManager::getMinKarmaForTier(std::string_view tier) const
{
    return toInt(_minKarma[tier]);
}

bool KarmaManager::playerIsEligible()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    return player->level() >= unlockLevelOf(OPEN_WINDOW_SOURCE_TRAILER) && !player->profileName.empty();
}

IJobBoardEffector::Items KarmaManager::getJobBoardEffectorData() const
{
    Items items;
    for (const Ref<KarmaActionInfo>& action : _actions)
        if (const std::string item = action->condition()->itemName(); !item.empty() && contestId() != -1)
            items[item] = {.isWeighted = _jobBoardRules.isWeighted,
                .usesEventSlot = _jobBoardRules.usesEventSlot,
                .mysterySeedJobs = std::max(0, _jobBoardRules.mysterySeedJobs)};
    return items;
}

// Results

bool KarmaManager::addResult(const Value& record)
{
    if (!record.isRecord())
        return false;
    const KarmaContestResultInfo result(record);
    const int id = result.contest.contestId;
    if (isContestRewardClaimed(id)
        || std::ranges::any_of(_results, [&](const auto& held) { return held.contest.contestId == id; }))
        return false;
    _results.push_back(result);
    return true;
}

void KarmaManager::claimResult()
{
    if (_results.empty())
        return;
    SaveManager::Operation operation;
    const KarmaContestResultInfo result = _results.front();
    _results.erase(_results.begin());
    flagForSave();
    if (!_claimSeconds.emplace(result.contest.contestId, CoreEngine::currentTime().seconds()).second)
        return;
    if (result.tier != TIER_NONE) {
        grantTrophy(result.tier);
        const KarmaContestInfo& ids = result.contest;
        sendAnalytic(make<QuentaAwardEvent>("trophy", "", result.tier, "", 1, 1, AWARD_SOURCE,
            concat({"Contest: ", ids.contestId, ", Cohort: ", ids.cohortId, ", Leaderboard: ", ids.leaderboardId})));
    }
    grantRewards(result.rewards);
}

void KarmaManager::grantTrophy(std::string_view tier, int amount)
{
    CoreEngine::playerInfo()->karmaTrophies[std::string(tier)] += amount;
    flagForSave();
    globalEvents()->dispatch(Events::TROPHY_COLLECTED, Value::record({{"trophyId", tier}, {"count", amount}}));
}

// The saved record

Value KarmaManager::latestClaims() const
{
    Value claims = Value::record();
    for (const auto& claim : _claimSeconds) {
        const auto isLater = [&](const auto& other) { return other.second > claim.second; };
        if (std::ranges::count_if(_claimSeconds, isLater) < SAVED_CONTEST_DATE_MAX)
            claims.set(numberToText(claim.first), claim.second);
    }
    return claims;
}

Value KarmaManager::serialize() const
{
    Value actions = Value::list(), results = Value::list();
    for (const Ref<KarmaActionInfo>& action : _actions)
        actions.push(action->serialize());
    _unreadActions.addTo(actions);
    for (const KarmaContestResultInfo& result : _results)
        results.push(result.serialize());
    return Value::record({{"karmaActions", actions},
        {"contest", contestId() == -1 ? Value(nullptr) : _contest.serialize()}, {"playAttract", playAttract},
        {"contestResults", results}, {"isFTUE", isFTUE}, {"contestRewardClaimDates", latestClaims()}});
}

void KarmaManager::deserialize(const Value& saved)
{
    const Value record = asMap(saved);
    _contest = record["contest"].isRecord() ? KarmaContestInfo(record["contest"]) : KarmaContestInfo();
    dropActions();
    activateKarmaActions(record["karmaActions"]);
    _claimSeconds.clear();
    for (const auto& [id, seconds] : asMap(record["contestRewardClaimDates"]).entries())
        _claimSeconds[toInt(id)] = toNumber(seconds);
    _results.clear();
    for (const Value& result : record["contestResults"].items())
        addResult(result);
    playAttract = truthy(record["playAttract"]);
    isFTUE = flagOr(record, "isFTUE", true);
    dispatch(EVENT_UPDATE_WEIGHTS);
}

} // namespace zezuvuro
