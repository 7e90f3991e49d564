/*
 * Shows rewards flying into the stash: their icon, a pill with the count, and otherwise the state
 * of the stash's upgrade. A reward's creation switches the icon and fades in the pill; its landing
 * pulses the icon container and updates the count. Calls of both kinds must pair up, since a
 * counter of rewards under way decides when the resting look returns. The pill and the upgrade
 * group take turns, one fading out before the other fades in. Upgrade events and changes of the
 * player's data refresh the icon and the timer.
 */
#include "zezuvuro/ui/hud/element/StashButton.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/event/UpgradeCompleteEventData.h"
#include "zezuvuro/ui/flow/rewardLooks.h"
#include "zezuvuro/ui/widget/PuppetView.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

namespace zezuvuro {

namespace {

constexpr double secondsToRest = 1; // After the last landing.
constexpr double secondsPerIconChange = 0.27;
constexpr double secondsPerFade = 0.1;

Ref<UpgradeInfo> upgrades()
{
    return CoreEngine::playerInfo()->upgradeInfo();
}

} // namespace

// A type belongs here if its look names a stash icon. iconOf() relies on this before it asks for
// the child.
bool StashButton::receives(RewardType type)
{
    return !lookOf(type).stashIconId.empty();
}

void StashButton::init()
{
    RewardButton::init();
    _iconContainer = _panel->requireLayoutItem<SpriteBase>("iconContainer");
    // setCurrentIcon() hides only the icon that it replaces, so all must start hidden.
    for (const std::string_view type : RewardType::words)
        if (const Ref<SpriteBase> icon = iconOf(type))
            icon->setVisible(false);
    _pill = _iconContainer->requireLayoutItem<SpriteBase>("countPill");
    _pill->setAlpha(0);
    _pillText = _pill->requireLayoutItem<TextField>("count");
    _upgradeGroup = _iconContainer->requireLayoutItem<SpriteBase>("upgradeContainer");
    _upgradeIcon = _upgradeGroup->requireLayoutItem<SpriteBase>("upgradeIcon");
    _upgradeTimer = _upgradeGroup->requireLayoutItem<ProgressTimer>("upgradeTimer");
    _sparkle = _iconContainer->requireLayoutItem<PuppetView>("upgradeSparkle");
    _counts = own(make<StashButtonCountData>());
    _upgrade = make<UpgradeBuildingIdentifier>("stash");
    refreshUpgradeState();

    globalEvents()->listen(Events::UPGRADE_STARTED, method<&StashButton::refreshUpgradeState>(this));
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&StashButton::onUpgradeComplete>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&StashButton::onPlayerInfoUpdated>(this));
}

void StashButton::onDispose()
{
    // A reward that landed just before still waits for its callback, which the end of the pulse
    // can no longer bring.
    logFailure(this, [&] { _onPulseEnded.callOnce(); });
    RewardButton::onDispose();
}

void StashButton::setPersistantState(bool isPersistent)
{
    if (std::exchange(_isPersistent, isPersistent) == isPersistent)
        return;
    // The end of the fade would have called updateValues(). The fade is stopped below, so the call
    // is made here.
    if (_pillFadeOut.isPlaying())
        _counts->updateValues();
    for (Motion* motion : {&_iconHide, &_iconShow, &_pillFadeIn, &_pillFadeOut, &_upgradeFade})
        motion->stop();
    setCurrentIcon(restingIcon(), 1);
    _pill->setAlpha(0);
    _upgradeGroup->setAlpha(1);
    // Catches up on an upgrade that was completed while the button was not persistent, when
    // onUpgradeComplete() shows no sparkle.
    if (isPersistent && upgrades()->hasRecentUpgrade(*_upgrade))
        sparkle();
    refreshUpgradeState();
}

// Rewards

void StashButton::onFloatingRewardCreated(RewardType type, int /*amount*/)
{
    // With two rewards under way, the first landing leaves 1 and changes neither icon nor pill.
    // The second leaves 0 and starts the return to rest.
    ++_rewardsUnderWay;
    switchIcon(iconOf(type), 0);
    // A type without a count text brings no pill and leaves the kind that the pill counts as it
    // was.
    if (!_counts->getText(type).empty()) {
        _countKind = type;
        showPill();
    }
}

void StashButton::onFloatingRewardHit(RewardType type, int amount, Callback<> onComplete)
{
    _scaling.play(_iconContainer, {{0.27, "easeOut", {.scale = 1.18}}, {0.33, "easeOut", {.scale = 1}}},
        method<&StashButton::onPulseEnded>(this));
    _counts->add(type, amount);
    // The pill follows the kind announced last, which need not be the one that has just landed.
    _pillText->setText(_counts->getText(_countKind));
    if (--_rewardsUnderWay == 0) {
        hidePill();
        switchIcon(restingIcon(), secondsToRest);
    }
    // The new pulse has replaced the one before, whose end would have called the earlier callback.
    // That one is called now, and the new one waits for its own pulse.
    std::exchange(_onPulseEnded, std::move(onComplete)).callOnce();
}

void StashButton::onPulseEnded()
{
    _onPulseEnded.callOnce();
}

// The icon

Ref<SpriteBase> StashButton::iconOf(RewardType type) const
{
    // Null for a type that the stash does not receive, so callers must allow for it.
    return receives(type) ? _iconContainer->requireLayoutItem<SpriteBase>(lookOf(type).stashIconId) : nullptr;
}

// Queues the icon first, so a change already in progress ends with the latest request. With no
// current icon the new one shows at once, whatever the delay. If the current icon is wanted again,
// its hiding is called off and its size restored.
void StashButton::switchIcon(const Ref<SpriteBase>& icon, double delaySeconds)
{
    _queuedIcon = icon;
    if (!_currentIcon) {
        showQueuedIcon();
    } else if (icon == _currentIcon) {
        if (_iconHide.isPlaying())
            _currentIcon->setScale(1);
        // A hide that has got past its wait is left to finish, and showQueuedIcon() then takes the
        // newest icon. One that still waits is started again, so a new reward need not sit out the
        // second before the resting icon.
        _iconHide.stop();
    } else if (const bool isShrinking = _iconHide.isPlaying() && _currentIcon->scaleX() < 1; !isShrinking) {
        // Growing and shrinking would otherwise scale the same icon at once. With a delay of 1
        // second the growth, which takes 0.27, is over in time.
        if (delaySeconds == 0)
            _iconShow.stop();
        _iconHide.play(_currentIcon, {Motion::wait(delaySeconds), {secondsPerIconChange, "easeIn", {.scale = 0}}},
            method<&StashButton::showQueuedIcon>(this));
    }
}

void StashButton::showQueuedIcon()
{
    // A null icon is allowed here and leaves none visible.
    setCurrentIcon(_queuedIcon, 0);
    if (_currentIcon)
        _iconShow.play(_currentIcon, {{secondsPerIconChange, "easeOut", {.scale = 1}}});
}

void StashButton::setCurrentIcon(const Ref<SpriteBase>& icon, double scale)
{
    if (_currentIcon)
        _currentIcon->setVisible(false);
    _currentIcon = icon;
    if (icon) {
        icon->setVisible(true);
        icon->setScale(scale);
    }
}

// The pill

void StashButton::showPill()
{
    _pillText->setText(_counts->getText(_countKind));
    // The old pill is still up or just fading, so both groups jump to their final state instead of
    // waiting for a new fade.
    if (_pillFadeOut.isPlaying()) {
        _pillFadeOut.stop();
        _upgradeFade.stop();
        _pill->setAlpha(1);
        _upgradeGroup->setAlpha(0);
    } else if (!_pillFadeIn.isPlaying()) {
        // The upgrade group fades from 0.4 to 0.5 seconds and the pill from 0.5 to 0.6, so they do
        // not overlap.
        _upgradeFade.play(_upgradeGroup, {Motion::wait(0.4), {secondsPerFade, "linear", {.alpha = 0}}});
        _pillFadeIn.play(_pill, {Motion::wait(0.5), {secondsPerFade, "linear", {.alpha = 1}}});
    }
}

void StashButton::hidePill()
{
    // A later landing of a type without a count does not prolong the pill's stay.
    if (_pillFadeOut.isPlaying())
        return;
    _pillFadeOut.play(_pill, {Motion::wait(secondsToRest), {secondsPerFade, "linear", {.alpha = 0}}},
        method<&StashButtonCountData::updateValues>(_counts));
    // Starts at 1.1 seconds, just when the pill has gone.
    _upgradeFade.play(
        _upgradeGroup, {Motion::wait(secondsToRest + secondsPerFade), {secondsPerFade, "linear", {.alpha = 1}}});
}

// The stash's upgrade

void StashButton::onPlayerInfoUpdated(Event& event)
{
    const auto update = event.data().as<PlayerInfoUpdateEventData>();
    if (update->coinsChanged || update->storageChanged || update->levelChanged || update->storageLevelChanged
        || update->workerStorageLevelChanged || update->decorationStorageLevelChanged)
        refreshUpgradeState();
}

void StashButton::onUpgradeComplete(Event& event)
{
    _upgrade = make<UpgradeBuildingIdentifier>("stash"); // An identifier keeps the levels that it was made with.
    // If the button is not persistent, the upgrade stays marked as recent, and
    // setPersistantState() sparkles later.
    if (_isPersistent && event.data().as<UpgradeCompleteEventData>()->subType == "stash")
        sparkle();
    refreshUpgradeState();
}

void StashButton::refreshUpgradeState()
{
    _upgradeIcon->setVisible(_isPersistent && upgrades()->shouldShowUpgradeIcon(*_upgrade));
    _upgradeTimer->setVisible(_isPersistent && upgrades()->isCurrentlyUpgrading(*_upgrade));
    // Makes the next update set the timer even if the seconds are the same as before.
    _shownUpgradeSeconds = -1;
}

void StashButton::onUpdateAfterChildren(double millis)
{
    if (_upgradeTimer->visible()) {
        const int seconds = toInt32(upgrades()->getUpgradeTimeRemaining());
        // Sets the timer once per whole second, not at every update.
        if (std::exchange(_shownUpgradeSeconds, seconds) != seconds)
            _upgradeTimer->setSecondsRemaining(seconds, upgrades()->totalUpgradeSeconds());
    }
    RewardButton::onUpdateAfterChildren(millis);
}

void StashButton::sparkle()
{
    _sparkle->load("sharedEffects", PuppetView::Parts::asNeeded);
    _sparkle->setVisible(true);
    _sparkle->playOnce("SmallSparkle", {this, [this] { _sparkle->setVisible(false); }});
    delayCall(0, method<&StashButton::acknowledgeUpgrade>(this)); // Other listeners still see it as recent.
}

// Without this, the next change to persistent would sparkle again for the same upgrade.
void StashButton::acknowledgeUpgrade()
{
    upgrades()->removeRecentUpgrade(*_upgrade);
    refreshUpgradeState();
}

} // namespace zezuvuro
