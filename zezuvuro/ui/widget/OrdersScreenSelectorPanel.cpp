#include "zezuvuro/ui/widget/OrdersScreenSelectorPanel.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/unlockLevelOf.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"

namespace zezuvuro {

namespace {

bool isDispensaryBuilt()
{
    return CoreEngine::currentFarmPlayerInfo()->dispensary()->upgradeLevel() > 0;
}

int farmLevel()
{
    return CoreEngine::currentFarmPlayerInfo()->level();
}

} // namespace

void OrdersScreenSelectorPanel::setupFromLayout(const Value& itemDescriptor)
{
    _dispensaryHint.settings = LayoutUtil::getValue(itemDescriptor, "levelBubbleSettingsDispensary");
    _bonusesHint.settings = LayoutUtil::getValue(itemDescriptor, "levelBubbleSettingsBonuses");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void OrdersScreenSelectorPanel::init()
{
    _jobBoardButton = requireLayoutItem<ZeZuvuroButton>("jobBoardButton");
    _dispensaryButton = requireLayoutItem<ZeZuvuroButton>("dispensaryButton");
    _bonusesButton = requireLayoutItem<ZeZuvuroButton>("bonusesButton");
    _jobBoardButton->listen(ButtonBase::triggered, method<&OrdersScreenSelectorPanel::onJobBoardTapped>(this));
    for (const char* tap : {ButtonBase::triggered, ButtonBase::triggeredDisabled}) {
        _dispensaryButton->listen(tap, method<&OrdersScreenSelectorPanel::onDispensaryTapped>(this));
        _bonusesButton->listen(tap, method<&OrdersScreenSelectorPanel::onBonusesTapped>(this));
    }
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&OrdersScreenSelectorPanel::updateButtons>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&OrdersScreenSelectorPanel::onPlayerInfoUpdated>(this));
    SpriteBase::init();
    _switchingEnabled = !isTutorialFlagSet(TUTORIAL_FLAG_JOBS_OVERRIDE);
    setActiveButton(_activeButton);
}

void OrdersScreenSelectorPanel::onDispose()
{
    _nextTouch.cancel();
    _dispensaryHint.bubble = _bonusesHint.bubble = nullptr;
    SpriteBase::onDispose();
}

void OrdersScreenSelectorPanel::setActiveButton(Tab tab)
{
    _activeButton = CoreEngine::isVisiting() ? ACTIVE_BUTTON_NONE : tab;
    setScreenSwitchingEnabled(_switchingEnabled && !CoreEngine::isVisiting());
}

void OrdersScreenSelectorPanel::setScreenSwitchingEnabled(bool isEnabled)
{
    _switchingEnabled = isEnabled;
    updateButtons();
}

void OrdersScreenSelectorPanel::updateButtons()
{
    const auto show = [this](ZeZuvuroButton& button, Tab tab, bool isUsable) {
        const bool isActive = tab == _activeButton;
        button.setEnabled(true); // Selecting replaces the look, so the disabled one has to come last.
        button.setSelected(isActive);
        button.setEnabled(isUsable || isActive);
        button.setTouchable(!isActive);
    };
    show(*_jobBoardButton, ACTIVE_BUTTON_JOB_BOARD, true);
    show(*_dispensaryButton, ACTIVE_BUTTON_DISPENSARY, isDispensaryBuilt());
    show(*_bonusesButton, ACTIVE_BUTTON_BONUSES, farmLevel() >= BONUSES_UNLOCK_LEVEL);
    if (!_switchingEnabled)
        _jobBoardButton->setTouchable(false);
}

void OrdersScreenSelectorPanel::onPlayerInfoUpdated(Event& event)
{
    if (event.data().as<PlayerInfoUpdateEventData>()->levelChanged)
        updateButtons();
}

void OrdersScreenSelectorPanel::onJobBoardTapped()
{
    switchTo("jobsScreen", SCREEN_LAYER_SCREENS);
}

void OrdersScreenSelectorPanel::onDispensaryTapped()
{
    const int unlockLevel = unlockLevelOf("dispensary");
    if (unlockLevel > farmLevel())
        showSpeechBubble(_dispensaryHint, *_dispensaryButton, unlockLevel);
    else if (isDispensaryBuilt())
        switchTo("dispensaryScreen", SCREEN_LAYER_SCREENS);
    else if (!CoreEngine::isVisiting())
        UpgradeDialog::showDialog("dispensary");
}

void OrdersScreenSelectorPanel::onBonusesTapped()
{
    if (BONUSES_UNLOCK_LEVEL > farmLevel())
        showSpeechBubble(_bonusesHint, *_bonusesButton, BONUSES_UNLOCK_LEVEL);
    else
        switchTo("vehicleRentalScreen", ScreenManager::SCREEN_LAYER_DIALOG);
}

void OrdersScreenSelectorPanel::switchTo(const std::string& layout, std::string_view layer)
{
    if (_nextScreen.isOpen())
        return; // A second tap while the first one's screen loads.
    const auto onAvailable = [this](ScreenBase& screen) {
        screen.delayCall(0, method<&OrdersScreenSelectorPanel::closeOwnScreen>(this)); // Once it is on its layer.
    };
    _nextScreen = openScreen<ScreenBase>(layout, layer, onAvailable, {.owner = this});
}

void OrdersScreenSelectorPanel::closeOwnScreen()
{
    for (Ref<Container> around = parent(); around; around = around->parent())
        if (const auto screen = as<ScreenBase>(around))
            return ScreenManager::instance()->popScreen(screen->layerName(), screen);
}

void OrdersScreenSelectorPanel::showSpeechBubble(const LockHint& hint, const DisplayObject& button, int unlockLevel)
{
    if (!hint.bubble || !hint.settings.isRecord())
        return;
    if (_activeHint == &hint && hint.bubble->isShowing())
        return; // This tap closes it.
    Value settings = hint.settings.copy();
    settings.set("parentObj", Ref<Object>(parent()));
    settings.set("x", x() + button.x() + numberOr(settings, "xOffsetFromButton", 0));
    settings.set("inserts", Value::record({{"level", unlockLevel}}));
    _activeHint = &hint;
    hint.bubble->show({}, settings);
    _nextTouch.wait(method<&OrdersScreenSelectorPanel::removeSpeechBubble>(this));
}

void OrdersScreenSelectorPanel::removeSpeechBubble()
{
    _activeHint->bubble->hide();
}

} // namespace zezuvuro
