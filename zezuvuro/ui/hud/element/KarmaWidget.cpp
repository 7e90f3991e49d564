#include "zezuvuro/ui/hud/element/KarmaWidget.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/data/static/unlockLevelOf.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/hud/element/TimerPill.h"
#include "zezuvuro/ui/widget/PuppetView.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"

namespace zezuvuro {

KarmaView KarmaView::current()
{
    const Ref<KarmaManager> karma = KarmaManager::instance();
    return {.playAttract = karma->playAttract,
        .hasResultToClaim = karma->hasContestResults(),
        .isContestRunning = karma->isContestRunning(),
        .leaderboardValid = karma->leaderboardValid(),
        .signupAvailable = karma->signupAvailable(),
        .contestTimer = karma->contestTimer()};
}

void KarmaWidget::setupFromLayout(const Value& itemDescriptor)
{
    const auto colors = [&](std::string_view part, std::string_view look) {
        return Colors{LayoutUtil::getColorValue(itemDescriptor, concat({part, "Background", look, "Color"})),
            LayoutUtil::getColorValue(itemDescriptor, concat({part, "Text", look, "Color"}))};
    };
    _displayDefault = colors("karmaDisplay", "Default");
    _displayAttract = colors("karmaDisplay", "Attract");
    _pillDefault = colors("timerPill", "Default");
    _pillAlarm = colors("timerPill", "Alarm");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void KarmaWidget::init()
{
    SpriteBase::init();
    const auto panel = requireLayoutItem<SpriteBase>("animationPanel");
    _button = panel->requireLayoutItem<ButtonBase>("karmaButton");
    _eyeOverlay = _button->requireLayoutItem<SpriteBase>("eyeOverlay");
    _icon = panel->requireLayoutItem<SpriteBase>("karmaIcon");
    _display = panel->requireLayoutItem<SpriteBase>("karmaDisplay");
    _displayBackground = _display->requireLayoutItem<SpriteBase>("karmaBackground");
    _count = _display->requireLayoutItem<TextField>("karmaCount");
    _pill = panel->requireLayoutItem<TimerPill>("timerPill");
    _busyBubble = panel->requireLayoutItem<SpeechBubble>("speechBubble");
    _glow = panel->requireLayoutItem<SpriteBase>("glow");
    _sparkle = panel->requireLayoutItem<PuppetView>("sparkle");
    _unlockLevel = unlockLevelOf("karmaTrailer");
    _alarmSeconds = TweakableData::getKarmaWidgetAlarmTime();

    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&KarmaWidget::onPlayerInfoUpdated>(this));
    for (const auto type : {KarmaManager::KARMA_CONTEST_UPDATED, KarmaManager::KARMA_LEADERBOARD_UPDATED})
        KarmaManager::instance()->listen(type, method<&KarmaWidget::updateDisplay>(this));
    updateDisplay();
}

void KarmaWidget::setPersistantState(bool isPersistent)
{
    _isPersistent = isPersistent;
    _popping.stop();
    setScale(isPersistent ? 1 : 0);
    _button->setEnabled(isPersistent);
    show(_view);
}

// Looks

KarmaWidget::Look KarmaWidget::lookOf(const KarmaView& view) const
{
    if (CoreEngine::playerInfo()->level() < _unlockLevel)
        return Look::hidden;
    if (view.hasResultToClaim)
        return Look::claim;
    if (view.playAttract)
        return view.isContestRunning ? Look::newContest : Look::attractOnly;
    if (view.isContestRunning)
        return view.leaderboardValid ? Look::running : Look::hidden;
    return view.signupAvailable ? Look::signup : Look::hidden;
}

void KarmaWidget::show(const KarmaView& view)
{
    _view = view;
    _look = lookOf(view);
    setVisible(_look != Look::hidden);

    const bool isRunning = _look == Look::running;
    const Colors& colors = isRunning ? _displayDefault : _displayAttract;
    _displayBackground->setColor(colors.background);
    _count->setColor(colors.text);
    _eyeOverlay->setVisible(isRunning);
    _glow->setVisible(!isRunning);
    switch (_look) {
    case Look::running: _count->setText(NumberUtils::formatNumber(CoreEngine::playerInfo()->karma())); break;
    case Look::claim: _count->setTextId("KARMA_WIDGET_CLAIM"); break;
    case Look::newContest: _count->setTextId("KARMA_WIDGET_NEW_CONTEST"); break;
    case Look::signup: _count->setTextId("KARMA_WIDGET_SIGNUP"); break;
    case Look::attractOnly: // Keeps the last text.
    case Look::hidden: break;
    }

    _sparkle->setVisible(_look == Look::claim);
    _sparkle->setDoUpdate(_look == Look::claim);
    if (_look == Look::claim) {
        _sparkle->load("sharedEffects", PuppetView::Parts::asNeeded);
        _sparkle->show("CollectSparkle");
    }
    updatePill();
}

void KarmaWidget::onUpdateAfterChildren(double millis)
{
    if (visible()) {
        updatePill();
        if (_glow->visible() && !_glowPulse.isPlaying())
            _glowPulse.play(_glow, {{0.8, "easeInOut", {.scale = 1.2}}, {0.8, "easeInOut", {.scale = 1}}});
    }
    SpriteBase::onUpdateAfterChildren(millis);
}

void KarmaWidget::updatePill()
{
    const int seconds = _look == Look::running || _look == Look::newContest ? secondsLeft(_view.contestTimer) : 0;
    _pill->setVisible(seconds > 0);
    if (seconds <= 0)
        return;
    const Colors& colors = seconds < _alarmSeconds ? _pillAlarm : _pillDefault;
    if (_pill->color() != colors.background) {
        _pill->setColor(colors.background);
        _pill->timerText()->setColor(colors.text);
    }
    _pill->setSeconds(seconds);
}

// Reactions

void KarmaWidget::onPlayerInfoUpdated(Event& event)
{
    const auto update = event.data().as<PlayerInfoUpdateEventData>();
    if (update->karmaChanged && _look == Look::running)
        animateKarma();
    if (update->karmaChanged || update->levelChanged)
        show(_view);
}

void KarmaWidget::animateKarma()
{
    const std::vector<Motion::Step> pulse = {{0.15, "easeOut", {.scale = 1.2}}, {0.3, "easeOut", {.scale = 1}}};
    if (_isPersistent) {
        _iconPulse.play(_icon, pulse);
        _displayPulse.play(_display, pulse);
    } else {
        _popping.play(this, {{0.4, "easeOutBack", {.scale = 1}}, Motion::wait(0.6), {0.27, "easeIn", {.scale = 0}}});
    }
}

void KarmaWidget::showBusySpeechBubble()
{
    _busyBubble->show();
    _busyHold.play(
        _busyBubble, {Motion::wait(SpeechBubble::TIME_TO_SCALE + 0.8)}, {this, [this] { _busyBubble->hide(); }});
}

} // namespace zezuvuro
