#include "zezuvuro/data/serialization/player/PlayerDailyRewards.h"

#include "base/Doubtful.h"
#include "base/Json.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/LogFailure.h"
#include "corvex/utils/TimeUtils.h"
#include "device/Device.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

namespace {

constexpr double secondsPerHour = 3600;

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
    _lastUtcOffset = 0;
    _offeredSeconds = 0;
    _currentDateAdjustment = 0;
    _resetSecondsOfDay = TweakableData::getTweakableAsInt("dailyRewardResetSeconds");
}

void PlayerDailyRewards::updateLastDailyRewardReceivedTime()
{
    const double offered = std::exchange(_offeredSeconds, 0);
    countAsReceived(offered > 0 ? offered : adjustedNow());
}

void PlayerDailyRewards::countAsReceived(double time)
{
    _lastReceivedSeconds = time;
    _lastUtcOffset = utcOffsetAt(adjustedNow());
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

/// Until the next claim, no day comes earlier than where the last one was: whoever flies east would miss one, or have
/// two at once. It may come an hour earlier, since summer time may have begun.
int PlayerDailyRewards::daysSinceLastReward() const
{
    const auto dayOf = [this](double time, double utcOffset) {
        return std::floor((time + utcOffset - _resetSecondsOfDay) / secondsPerDay);
    };
    const double now = adjustedNow(), utcOffset = std::min(utcOffsetAt(now), _lastUtcOffset + secondsPerHour);
    return toInt32(dayOf(now, utcOffset) - dayOf(_lastReceivedSeconds, _lastUtcOffset));
}

bool PlayerDailyRewards::isDailyRewardDue() const
{
    return TweakableData::getDailyRewardsIsAvailable() && daysSinceLastReward() > 0;
}

bool PlayerDailyRewards::checkDailyRewards(DailyRewardCheck check)
{
    auto startAnew = [this](std::string_view reason) {
        sendAnalytic(make<QuentaActionEvent>("dailyRewards", reason));
        resetDailyRewards();
        // The next checks of today offer this chain again, and do not draw a better one.
        countAsReceived(adjustedNow() - secondsPerDay);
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
    if (daysSinceLastReward() > 1) {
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
    record.set("lastDailyRewardUtcOffset", _lastUtcOffset);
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
    _lastUtcOffset = numberOr(saved, "lastDailyRewardUtcOffset", utcOffsetAt(_lastReceivedSeconds));
    if (context.isOwn && _dailyRewardChain.empty())
        resetDailyRewards();
    for (int day = 1; Ref<AwardData>& award : _dailyRewardChain) {
        if (context.isOwn && !award->exists()) // Withdrawn since it was drawn.
            logFailure(&player(), [&] {
                award = drawReward(player(), day);
                flagForSave();
            });
        ++day;
    }
}

} // namespace zezuvuro
