/*
 * Runs the player's recurring deadlines: the daily starter pack, the mystery seed limits, the
 * mailing list prompt and a cross-promotion timer. setUp() must come first, as it creates the
 * countdowns that the other methods use. When one of the first three ends, its handler updates the
 * state and usually starts the next round. save() and restore() carry the countdowns along with
 * the counters and the status.
 */
#include "zezuvuro/data/serialization/player/PlayerRollovers.h"

#include "corvex/Corvex.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

/// On the game clock; NaN without the setting.
double secondsTo(std::string_view setting)
{
    // Both times are in milliseconds: a setting 5000 ahead of the clock gives 5, and one that has
    // passed gives a negative number.
    return (toNumber(Corvex::properties().gameSettings[setting]) - CoreEngine::currentTime().millis) / 1000;
}

} // namespace

PlayerRollovers::PlayerRollovers(PlayerInfo& player) : PlayerPart(player) {}

void PlayerRollovers::setUp()
{
    auto countdown = [this](void (PlayerRollovers::*onEnd)()) {
        return make<Countdown>(WeakCallback<>(&player(), [this, onEnd] { (this->*onEnd)(); }));
    };
    _starterPackDailyRefresh = countdown(&PlayerRollovers::refreshStarterPackTrigger);
    _mysterySeedsRefresh = countdown(&PlayerRollovers::refreshMysterySeeds);
    _mailListRefresh = countdown(&PlayerRollovers::checkMailList);
    _crossPromoCountdown = make<Countdown>();
}

void PlayerRollovers::release()
{
    for (const Ref<Countdown>& countdown :
        {_starterPackDailyRefresh, _mysterySeedsRefresh, _mailListRefresh, _crossPromoCountdown})
        countdown->dispose();
}

void PlayerRollovers::setMailListStatus(std::string_view status)
{
    _mailListStatus = status;
    flagForSave();
}

void PlayerRollovers::startMailListCountdown()
{
    int seconds = toInt32(secondsTo("mailListRolloverTime"));
    // A time that has passed is extended by the cooldown: two days ago with a cooldown of seven
    // days leaves five. If the result is still not positive, no countdown starts.
    if (seconds <= 0)
        seconds += toInt32(TweakableData::getMailListCooldownDays() * secondsPerDay);
    if (seconds <= 0)
        return;
    _mailListRefresh->setCountdownInSeconds(seconds);
    flagForSave();
}

void PlayerRollovers::checkMailList()
{
    if (TweakableData::getMailListEnabled() && _mailListStatus.empty()
        && player().level() >= TweakableData::getTweakableAsInt("mailListMinLevel"))
        setMailListStatus(MAIL_STATUS_SHOW);
    else
        startMailListCountdown();
}

void PlayerRollovers::refreshStarterPackTrigger()
{
    _starterPackDailyRefresh->setCountdownInSeconds(secondsToRollover("starterPackRolloverTime"));
    // Only ever switches the flag on, so an offer not yet used survives the refresh, even with the
    // setting off.
    _canShowDailyStarterPack |= TweakableData::getStarterPackDailyEnabled() == 1;
    flagForSave();
}

void PlayerRollovers::refreshMysterySeeds()
{
    _mysterySeedsRefresh->setCountdownInSeconds(secondsToRollover("zodavRolloverTime"));
    dailyMysterySeedsPurchased = 0;
    videoAdViews = 0;
    flagForSave();
}

int PlayerRollovers::secondsToRollover(std::string_view setting)
{
    const int seconds = toInt32(secondsTo(setting));
    // A time in the past is taken as a daily one. 90000 seconds ago leaves a remainder of -3600,
    // so the next rollover is in 82800 seconds; exactly now gives a full day.
    return seconds > 0 ? seconds : secondsPerDay + seconds % secondsPerDay;
}

void PlayerRollovers::setCrossPromoTimeLeft(double seconds)
{
    _crossPromoCountdown->setCountdownInSeconds(seconds);
}

void PlayerRollovers::setCrossPromoFinishCallback(WeakCallback<> callback)
{
    _crossPromoCountdown->setFinishCallback(std::move(callback));
}

void PlayerRollovers::save(Value& record) const
{
    record.set("mailStatus", _mailListStatus.empty() ? Value(nullptr) : Value(_mailListStatus));
    record.set("dailyMysterySeedsPurchased", dailyMysterySeedsPurchased);
    record.set("videoAdViews", videoAdViews);
    record.set("starterPackDailyRefresh", _starterPackDailyRefresh->serialize());
    record.set("mysterySeedsRefresh", _mysterySeedsRefresh->serialize());
    record.set("mailListRefresh", _mailListRefresh->serialize());
    record.set("crossPromo", Value::record({{"countdown", _crossPromoCountdown->serialize()}}));
}

void PlayerRollovers::restore(const Value& saved, const RestoreContext& context)
{
    // Read before the ownership check, so it is restored for other players as well.
    if (const Value crossPromo = saved["crossPromo"]; crossPromo.isRecord())
        _crossPromoCountdown->deserialize(crossPromo["countdown"]);
    if (!context.isOwn)
        return;
    // The status and counters come before the countdowns, because the handlers of ended countdowns
    // work on them: refreshMysterySeeds() resets the counters, and values read afterwards would
    // undo that.
    _mailListStatus = toText(saved["mailStatus"]);
    dailyMysterySeedsPurchased = toInt(saved["dailyMysterySeedsPurchased"]);
    videoAdViews = toInt(saved["videoAdViews"]);

    // What has no end starts its day now. The newsletter has none while its status says all.
    auto restoreOrEnd = [&](std::string_view key, const Ref<Countdown>& countdown, bool mayHaveNoEnd = false) {
        const Value end = saved[key];
        countdown->deserialize(end);
        // Only the mailing list countdown may stay finished, and only if it was saved as -1.
        if (countdown->finished() && !(mayHaveNoEnd && toNumber(end) == -1))
            countdown->setCountdownInMillis(0);
    };
    restoreOrEnd("starterPackDailyRefresh", _starterPackDailyRefresh);
    restoreOrEnd("mysterySeedsRefresh", _mysterySeedsRefresh);
    restoreOrEnd("mailListRefresh", _mailListRefresh, true);
}

} // namespace zezuvuro
