#pragma once

#include "zezuvuro/ui/widget/Motion.h"

namespace corvex {
class ButtonBase;
class TextField;
} // namespace corvex

namespace zezuvuro {

class Countdown;
class PuppetView;
class SpeechBubble;
class TimerPill;

/// What the karma widget shows of the contests.
struct KarmaView {
    bool playAttract = false; ///< A contest or a result has come that the player has not looked at.
    bool hasResultToClaim = false;
    bool isContestRunning = false;
    bool leaderboardValid = false;
    bool signupAvailable = false;
    Ref<Countdown> contestTimer = nullptr; ///< May be null.

    /// As the karma manager has it.
    static KarmaView current();
};

/// The way to the karma contests. It shows the player's karma and the time left, or glows with a call to action, or is
/// hidden. While it is not persistent it only pops in for a moment when karma is earned.
///
/// Layout keys: "karmaDisplayBackground", "karmaDisplayText", each with "DefaultColor" and "AttractColor";
/// "timerPillBackground", "timerPillText", each with "DefaultColor" and "AlarmColor".
/// Children, in "animationPanel": "karmaButton.eyeOverlay", "karmaIcon", "karmaDisplay" with "karmaBackground" and
/// "karmaCount", "timerPill", "speechBubble", "glow", the PuppetView "sparkle".
class KarmaWidget : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void onUpdateAfterChildren(double millis) override;

    const Ref<ButtonBase>& karmaButton() const { return _button; }
    void setPersistantState(bool isPersistent);
    bool isPersistant() const { return _isPersistent; }

    void updateDisplay() { show(KarmaView::current()); }
    void show(const KarmaView& view);
    /// Says for a moment that the contest is being counted.
    void showBusySpeechBubble();

private:
    enum class Look { hidden, claim, newContest, attractOnly, running, signup };
    struct Colors {
        Color background = 0;
        Color text = 0;
    };

    Look lookOf(const KarmaView& view) const;
    void updatePill();
    void onPlayerInfoUpdated(Event& event);
    void animateKarma();

    Colors _displayDefault, _displayAttract, _pillDefault, _pillAlarm;
    int _unlockLevel = 0;
    int _alarmSeconds = 0;
    bool _isPersistent = false;
    KarmaView _view;
    Look _look = Look::hidden;

    Ref<ButtonBase> _button;
    Ref<SpriteBase> _eyeOverlay, _icon, _display, _displayBackground, _glow;
    Ref<TextField> _count;
    Ref<TimerPill> _pill;
    Ref<SpeechBubble> _busyBubble;
    Ref<PuppetView> _sparkle;
    Motion _iconPulse, _displayPulse, _glowPulse, _popping, _busyHold;
};

} // namespace zezuvuro
