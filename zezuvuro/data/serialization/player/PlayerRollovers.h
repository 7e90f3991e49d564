#pragma once

#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"

#include <string>

namespace zezuvuro {

/// What resets each day: the counts of mystery seeds and videos, offers, the invitation to the newsletter. The game
/// settings define when a day ends.
class PlayerRollovers : protected PlayerPart {
public:
    static constexpr std::string_view MAIL_STATUS_SHOW = "show";
    static constexpr std::string_view MAIL_STATUS_SUBSCRIBED = "subscribed";
    static constexpr std::string_view MAIL_STATUS_NEVER = "never";

    // Counted each day
    int dailyMysterySeedsPurchased = 0;
    int videoAdViews = 0;

    // The newsletter
    /// A MAIL_STATUS_ value, or "".
    const std::string& mailListStatus() const { return _mailListStatus; }
    void setMailListStatus(std::string_view status);
    void startMailListCountdown();

    // Offers
    /// Runs until the starter pack is offered again. Null for a visited farm.
    const Ref<Countdown>& starterPackDailyRefresh() const { return _starterPackDailyRefresh; }
    void refreshStarterPackTrigger();
    bool canShowDailyStarterPack() const { return _canShowDailyStarterPack; }

    // The button that advertises other games
    void setCrossPromoTimeLeft(double seconds);
    void setCrossPromoFinishCallback(WeakCallback<> callback);
    bool isCrossPromoCountdownFinished() const { return _crossPromoCountdown->finished(); }

    /// Seconds until a time in the game settings, such as "zodavRolloverTime"; once that has passed, until the same
    /// time of the next day. A whole day if the setting is missing.
    static int secondsToRollover(std::string_view setting);

protected:
    explicit PlayerRollovers(PlayerInfo& player);
    void setUp();
    void release();
    void save(Value& record) const;
    void restore(const Value& saved, const RestoreContext& context);

private:
    void refreshMysterySeeds();
    void checkMailList();

    std::string _mailListStatus;
    bool _canShowDailyStarterPack = false;
    Ref<Countdown> _starterPackDailyRefresh;
    Ref<Countdown> _mysterySeedsRefresh;
    Ref<Countdown> _mailListRefresh;
    Ref<Countdown> _crossPromoCountdown;
};

} // namespace zezuvuro
