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

} // namespace

void PlayerDailyRewards::setUp()
{
    _dailyRewardChain.clear();
    _dailyRewardPosition = 1;
    _lastReceivedSeconds = 0;
    _currentDateAdjustment = 0;
    _resetSecondsOfDay = TweakableData::getTweakableAsInt("dailyRewardResetSeconds");
}

void PlayerDailyRewards::updateLastDailyRewardReceivedTime()
{
    _lastReceivedSeconds = adjustedNow();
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

/// Each day starts by the time of its own place in the year: two of them have 23 or 25 hours.
double PlayerDailyRewards::startOfRewardDay(int daysAgo) const
{
    const auto offsetAt = [](double seconds) {
        return 60.0 * Runtime::current().device().clock->utcOffsetMinutes({seconds * 1000});
    };
    const double now = std::floor(CoreEngine::currentTime().seconds());
    const double today = std::floor((now + offsetAt(now)) / secondsPerDay);
    const auto startOf = [&](double day) {
        const double onTheWall = day * secondsPerDay + _resetSecondsOfDay;
        const double about = onTheWall - offsetAt(onTheWall), start = onTheWall - offsetAt(about);
        const bool isSkipped = start + offsetAt(start) < onTheWall; // Where summer time begins at this very time.
        return isSkipped ? about : start;
    };
    const bool hasBegun = startOf(today) <= now;
    return startOf(today - !hasBegun - daysAgo) + _currentDateAdjustment;
}

bool PlayerDailyRewards::checkDailyRewards(DailyRewardCheck check)
{
    auto startAnew = [this](std::string_view reason) {
        sendAnalytic(make<QuentaActionEvent>("dailyRewards", reason));
        resetDailyRewards();
    };
    if (!TweakableData::getDailyRewardsIsAvailable())
        return false;
    if (check.isTutorialTriggered) {
        startAnew("tutorial-trigger");
        showDailyRewards(check.showImmediately);
        return false;
    }
    const double start = startOfRewardDay();
    if (start <= _lastReceivedSeconds)
        return false;
    if (startOfRewardDay(1) > _lastReceivedSeconds) {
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
