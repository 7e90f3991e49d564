#include "zezuvuro/data/serialization/player/PlayerDailyRewards.h"

#include "base/Doubtful.h"
#include "base/Json.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/LogFailure.h"
#include "device/Device.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <cmath>

namespace zezuvuro {

namespace {

constexpr double secondsPerDay = 86400;

Ref<AwardData> drawReward(const PlayerInfo& player, int day)
{
    const bool isLast = day == PlayerDailyRewards::NUMBER_OF_DAILY_REWARDS;
    return player.mysteryBox()->getMysteryBoxReward(isLast ? "dailyReward_7" : "dailyReward_1-6");
}

double utcOffsetAt(double seconds)
{
    return 60.0 * Runtime::current().device().clock->utcOffsetMinutes({seconds * 1000});
}

} // namespace

void PlayerDailyRewards::setUp()
{
    _dailyRewardChain.clear();
    _dailyRewardPosition = 1;
    _lastReceivedSeconds = 0;
    _lastReceivedDay = 0;
    _nextDaySeconds = 0;
    _offeredSeconds = 0;
    _currentDateAdjustment = 0;
    _resetSecondsOfDay = TweakableData::getTweakableAsInt("dailyRewardResetSeconds");
}

void PlayerDailyRewards::updateLastDailyRewardReceivedTime()
{
    const double offered = std::exchange(_offeredSeconds, 0);
    _lastReceivedSeconds = offered > 0 ? offered : adjustedNow();
    _lastReceivedDay = rewardDayAt(_lastReceivedSeconds);
    _nextDaySeconds = startOfRewardDay(_lastReceivedDay + 1);
    flagForSave();
}

void PlayerDailyRewards::setCurrentDateAdjustment(int seconds)
{
    _currentDateAdjustment = seconds;
    flagForSave();
}

double PlayerDailyRewards::adjustedNow() const
{
    return std::floor(CoreEngine::currentTime().seconds()) + _currentDateAdjustment;
}

int PlayerDailyRewards::rewardDayAt(double time) const
{
    const int day = toInt32(std::floor((time + utcOffsetAt(time)) / secondsPerDay));
    return startOfRewardDay(day) <= time ? day : day - 1;
}

/// By the time of that day's own place in the year: two days have 23 or 25 hours.
double PlayerDailyRewards::startOfRewardDay(int day) const
{
    const double onTheWall = day * secondsPerDay + _resetSecondsOfDay;
    const double about = onTheWall - utcOffsetAt(onTheWall), start = onTheWall - utcOffsetAt(about);
    const bool isSkipped = start + utcOffsetAt(start) < onTheWall; // Where summer time begins at this very time.
    return isSkipped ? about : start;
}

bool PlayerDailyRewards::isDailyRewardDue() const
{
    const double now = adjustedNow();
    return TweakableData::getDailyRewardsIsAvailable() && rewardDayAt(now) > _lastReceivedDay && now >= _nextDaySeconds;
}

bool PlayerDailyRewards::checkDailyRewards(DailyRewardCheck check)
{
    auto startAnew = [this](std::string_view reason) {
        sendAnalytic(make<QuentaActionEvent>("dailyRewards", reason));
        resetDailyRewards();
        // As after a claim yesterday: the next checks of today offer this chain again, and do not draw a better one.
        _lastReceivedDay = rewardDayAt(adjustedNow()) - 1;
        _nextDaySeconds = startOfRewardDay(_lastReceivedDay + 1);
    };
    if (!TweakableData::getDailyRewardsIsAvailable())
        return false;
    if (check.isTutorialTriggered) {
        startAnew("tutorial-trigger");
        showDailyRewards(check.showImmediately);
        return false;
    }
    if (!isDailyRewardDue())
        return false;
    if (startOfRewardDay(rewardDayAt(adjustedNow()) - 1) >= _nextDaySeconds) {
        startAnew("reset-missed-day");
    } else if (_dailyRewardPosition > NUMBER_OF_DAILY_REWARDS) {
        startAnew("reset-next-week");
    } else if (_dailyRewardChain.size() < NUMBER_OF_DAILY_REWARDS) {
        sendAnalytic(make<QuentaErrorEvent>("badDailyRewardData", toJson(serializeChain()), "dailyRewards"));
        resetDailyRewards();
    }
    showDailyRewards(check.showImmediately);
    return !_dailyRewardChain.empty();
}

void PlayerDailyRewards::showDailyRewards(bool showImmediately)
{
    if (_dailyRewardChain.empty())
        return; // It could not be drawn. The next check tries again.
    _offeredSeconds = adjustedNow();
    const Value message = Value::record(
        {{"type", MessageManager::DAILYREWARD}, {"priority", 4}, {"messageId", MessageManager::DAILYREWARD}});
    MessageManager::instance()->appendMessages(
        Value::record({{MessageManager::DAILYREWARD, message}}), showImmediately);
}

void PlayerDailyRewards::resetDailyRewards()
{
    _dailyRewardPosition = 1;
    _dailyRewardChain.clear();
    std::vector<Ref<AwardData>> chain;
    const bool isDrawn = logFailure(&player(), [&] {
        for (int day = 1; day <= NUMBER_OF_DAILY_REWARDS; ++day)
            chain.push_back(drawReward(player(), day));
    });
    if (isDrawn)
        _dailyRewardChain = chain;
    _lastReceivedSeconds = 0;
    _lastReceivedDay = 0;
    _nextDaySeconds = 0;
    _resetSecondsOfDay = TweakableData::getTweakableAsInt("dailyRewardResetSeconds");
    flagForSave();
}

// The saved record

Value PlayerDailyRewards::serializeChain() const
{
    Value chain = Value::list();
    for (const Ref<AwardData>& award : _dailyRewardChain)
        chain.push(
            Value::record({{"item", award->item}, {"type", award->type().word()}, {"quantity", award->quantity()}}));
    return chain;
}

void PlayerDailyRewards::save(Value& record) const
{
    record.set("dailyRewardChain", serializeChain());
    record.set("dailyRewardPosition", _dailyRewardPosition);
    record.set("nextRewardTime", _resetSecondsOfDay);
    record.set("lastDailyRewardReceivedTime", _lastReceivedSeconds);
    record.set("lastDailyRewardReceivedDay", _lastReceivedDay);
    record.set("nextDailyRewardTime", _nextDaySeconds);
    record.set("currentDateAdjustment", _currentDateAdjustment);
}

void PlayerDailyRewards::restore(const Value& saved, const RestoreContext& context)
{
    _dailyRewardChain.clear();
    for (const Value& award : saved["dailyRewardChain"].items())
        if (award.isRecord())
            _dailyRewardChain.push_back(
                make<AwardData>(toText(award["type"]), toText(award["item"]), toInt(award["quantity"])));

    auto orIfZero = [&](std::string_view key, int otherwise) {
        const int number = toInt(saved[key]);
        return number != 0 ? number : otherwise;
    };
    _dailyRewardPosition = orIfZero("dailyRewardPosition", _dailyRewardPosition);
    _resetSecondsOfDay = orIfZero("nextRewardTime", _resetSecondsOfDay);
    _currentDateAdjustment = orIfZero("currentDateAdjustment", _currentDateAdjustment);
    _lastReceivedSeconds = finiteNumber(saved["lastDailyRewardReceivedTime"]);
    // Older records lack these.
    _lastReceivedDay = intOr(saved, "lastDailyRewardReceivedDay", rewardDayAt(_lastReceivedSeconds));
    _nextDaySeconds = numberOr(saved, "nextDailyRewardTime", startOfRewardDay(_lastReceivedDay + 1));
    if (context.isOwn && _dailyRewardChain.empty())
        resetDailyRewards();
    for (int day = 1; Ref<AwardData> & award : _dailyRewardChain) {
        if (context.isOwn && !award->exists()) // Withdrawn since it was drawn.
            logFailure(&player(), [&] {
                award = drawReward(player(), day);
                flagForSave();
            });
        ++day;
    }
}

} // namespace zezuvuro
