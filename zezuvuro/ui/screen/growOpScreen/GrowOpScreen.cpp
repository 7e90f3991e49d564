#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"

#include "base/Convert.h"
#include "corvex/core/AudioManager.h"
#include "corvex/core/Runtime.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "stage/DragDrop.h"
#include "stage/Stage.h"
#include "stage/Touch.h"
#include "zezuvuro/analytics/FirebaseTraces.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/dialogs/Turns.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/tutorial/TutorialScope.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PotData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/rules/friendHelp.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/hud/HudState.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HarvestPlantDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/GeneratorPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/growRoom.h"
#include "zezuvuro/ui/screen/growOpScreen/Plant.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/ActionBlocker.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/PlantingPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotContainer.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotLock.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/RaccoonQuestCharacter.h"
#include "zezuvuro/ui/screen/growOpScreen/StairsPanel.h"

#include <cmath>
#include <tuple>

namespace zezuvuro {

namespace {

constexpr int STAIRS_PANEL = 0;
constexpr double MUSIC_VOLUME = 0.5;
constexpr double HUD_SLIDE_SECONDS = 0.3;
/// The last buds jump off meanwhile.
constexpr double SECONDS_AFTER_HARVEST = 1;

void showButtonsUnderShelf(bool areShown, bool animate)
{
    Hud::setButtonVisibility(
        areShown, {HudButton::home, HudButton::smartPhone, HudButton::karma}, {.animate = animate});
}

/// Waits for the room to be complete. It ends with the room's screen.
class Arrival : public Object {
public:
    Arrival(int plotIndex, Callback<> onThere) : _plotIndex(plotIndex), _onThere(std::move(onThere)) {}

    void onRoomComplete()
    {
        if (const Ref<GrowOpScreen> room = GrowOpScreen::current()) {
            room->settleOnPanel(_plotIndex + PLOT_PANEL_START_INDEX, false);
            _onThere.callOnce();
        }
        dispose();
    }

private:
    int _plotIndex;
    Callback<> _onThere;
};

} // namespace

Ref<GrowOpScreen> GrowOpScreen::current()
{
    return as<GrowOpScreen>(ScreenManager::instance()->getCurrentScreen(ScreenManager::SCREEN_LAYER_GAME));
}

void GrowOpScreen::openAtPlot(int plotIndex, Callback<> onThere)
{
    ZeScreenManager::instance()->openGrowOpScreen(unowned([plotIndex, onThere] {
        if (const Ref<GrowOpScreen> room = current())
            globalEvents()->listen(Events::GROW_OP_PLOTS_SETUP_COMPLETE,
                method<&Arrival::onRoomComplete>(room->own(make<Arrival>(plotIndex, onThere))));
    }));
}

void GrowOpScreen::init()
{
    GameScreen::init();
    _plotContainer = requireLayoutItem<PlotContainer>("plotContainer");
    _plantingPanel = requireLayoutItem<PlantingPanel>("plantingPanel");
    _actionBlocker = requireLayoutItem<ActionBlocker>("actionBlocker");
    _leftNotification = onTap(*this, "leftNotification", {this, [this] { onArrow(left); }});
    _rightNotification = onTap(*this, "rightNotification", {this, [this] { onArrow(right); }});
    hideNotifications();
    _actionBlocker->setVisible(false);

    _plotContainer->listen(PlotContainer::PLANT_CONTAINER_SCROLLED, method<&GrowOpScreen::invalidateArrows>(this));
    _plotContainer->listen(TouchEvent::touched, method<&GrowOpScreen::onStripTouched>(this));
    _actionBlocker->listen(ButtonBase::triggered, method<&GrowOpScreen::onBlockerTap>(this));
    listen(PlotPanel::SEED_BUTTON_CLICKED, method<&GrowOpScreen::onSeedButtonClicked>(this));
    listen(PlotPanel::UPGRADE_GENERATOR_DIALOG_CLOSED, {this, [this] { settleOnPanel(GeneratorPanel::INDEX); }});
    globalEvents()->listen(Events::CURRENT_FARM_CHANGED, method<&GrowOpScreen::onFarmChanged>(this));
    own(addToTutorialScope("growOpScreen", this));
    rebuild();
}

void GrowOpScreen::onDispose()
{
    cancelDrag();
    _build.reset();
    _shelfDelay = nullptr;
    GameScreen::onDispose();
}

// Coming and going

bool GrowOpScreen::showsCurrentFarm() const
{
    return _shownFarm && _shownFarm.lock() == CoreEngine::currentFarmPlayerInfo();
}

void GrowOpScreen::rebuild()
{
    if (showsCurrentFarm() || !CoreEngine::currentFarmPlayerInfo())
        return;
    _shownFarm = CoreEngine::currentFarmPlayerInfo();
    startBuild(Rebuild::everything);
}

/// The panels of a kept screen would take what happens on the other farm for their own.
void GrowOpScreen::onFarmChanged()
{
    if (showsCurrentFarm())
        return;
    _shownFarm = nullptr;
    _build.reset();
    _plotContainer->removePanels(0);
}

void GrowOpScreen::listenWhileShown()
{
    if (_whileShown)
        return;
    _whileShown = own(make<EventDispatcher>());
    const auto on = [this](std::string_view type, EventListener listener) {
        globalEvents()->listen(type, {_whileShown, [listener](Event& event) { listener(event); }});
    };
    on(Events::PLAYER_INFO_UPDATED, method<&GrowOpScreen::onPlayerInfoUpdated>(this));
    on(Events::GROW_OP_NOTIFICATION, method<&GrowOpScreen::invalidateArrows>(this));
    on(Events::UPDATE_GROW_OP_TILE_NOTIFICATIONS, method<&GrowOpScreen::refreshPanels>(this)); // Help may have come.
    on(Events::BACK_PRESSED, method<&GrowOpScreen::returnHome>(this));
    on(Events::EMERALD_POT_REFRESH, method<&GrowOpScreen::refreshPanels>(this));
    on(Events::EMERALD_POT_EXPIRED, method<&GrowOpScreen::refreshPanels>(this));
    on(Events::TUTORIAL_COMPLETE, method<&GrowOpScreen::refreshPanels>(this));
    on(Events::PLOT_CONTAINER_FOCUS, method<&GrowOpScreen::onFocusChanged>(this));
    on(Events::HELPED_WITH_PLANT, method<&GrowOpScreen::onHelpAnswered>(this));
    on(Events::PLANT_HARVESTED, method<&GrowOpScreen::onPlantHarvested>(this));
    on(Events::SEED_PLANTED, method<&GrowOpScreen::onSown>(this));
}

void GrowOpScreen::onInComplete()
{
    GameScreen::onInComplete();
    listenWhileShown();
    AudioManager::instance()->setSoundVolume(AudioManager::GROUP_MUSIC, MUSIC_VOLUME);
    Hud::setState(HudState::growOp);
    Hud::setButtonVisibility(!CoreEngine::isVisiting(), {HudButton::home}, {.animate = false});
    Hud::setButtonVisibility(CoreEngine::isVisiting(), {HudButton::returnToMap}, {.animate = false});

    const Ref<StairsPanel> stairs = stairsPanel();
    if (stairs && stairs->raccoon() && stairs->raccoon()->isPuppetLoaded())
        globalEvents()->dispatch(Events::PUPPET_LOADED); // Scripts that wait for the visit have missed the first one.

    if (!_build && _shownFarm && _shownFarm->growOpPlotsRequireUpdate) {
        startBuild(Rebuild::plots);
    } else if (!_build) {
        refreshPanels();
        gotoFirstAvailableNotification();
        liftCover();
    }
    FirebaseTraces::instance()->add("growop_actions");
}

void GrowOpScreen::onOutComplete(Then then)
{
    cancelDrag();
    closeShelf(false);
    _secondsToNextPot = 0;
    for (int i = 0; i < _plotContainer->panelCount(); ++i)
        if (const Ref<PlotPanel> panel = plotPanelAt(i))
            panel->pot()->endFading();
    if (const Ref<Object> listener = std::exchange(_whileShown, nullptr))
        listener->dispose();
    FirebaseTraces::instance()->stop("growop_actions");
    GameScreen::onOutComplete(then);
}

void GrowOpScreen::returnHome()
{
    if (topScreen() != this)
        return;
    cancelDrag();
    closeShelf(false);
    ZeScreenManager::instance()->openHomeScreen();
}

void GrowOpScreen::cancelDrag()
{
    if (const Ref<Stage> top = stage())
        top->dragDrop()->cancel();
}

void GrowOpScreen::onRevealed()
{
    if (const Ref<PlotPanel> panel = currentPlot())
        panel->refresh();
    invalidateArrows();
    GameScreen::onRevealed();
}

void GrowOpScreen::onObscured()
{
    hideNotifications();
    GameScreen::onObscured();
}

void GrowOpScreen::onResize()
{
    GameScreen::onResize();
    fitToStage();
    if (!_build)
        _plotContainer->jumpToIndex(_plotContainer->currentPanelIndex());
}

void GrowOpScreen::onUpdateBeforeChildren(double millis)
{
    GameScreen::onUpdateBeforeChildren(millis);
    _plotContainer->setDoUpdate(showsCurrentFarm()); // A visit begins or ends before the cover has closed.
}

void GrowOpScreen::onUpdateAfterChildren(double millis)
{
    if (_build && showsCurrentFarm())
        buildStep();
    if (std::exchange(_areArrowsStale, false))
        updateArrows();
    goOnWhenDue(millis / 1000);
    const bool isFree = !CoreEngine::isVisiting() && !_build && !isInRound() && topScreen() == this;
    if (isAtRest(isFree && !Hud::isScreenTransitionInProgress(), millis) && Turns::instance()->isWaiting(Turns::news))
        Turns::instance()->beginNext(true);
    GameScreen::onUpdateAfterChildren(millis);
}

void GrowOpScreen::onPlayerInfoUpdated(Event& event)
{
    const auto update = event.data().as<PlayerInfoUpdateEventData>();
    if (update->plotListChanged || update->coinsChanged || update->levelChanged)
        invalidateArrows();
    if (update->spiderMiteSpawned)
        playEffect(ZeZuvuroSounds::spiderMiteSpawn);
    if ((update->generatorLevelChanged || update->clearedGrowOpPlants) && showsCurrentFarm() && _shownFarm->isOwn()) {
        if (const auto summary =
                ScreenManager::instance()->getScreenWithClass<HarvestPlantDialog>(SCREEN_LAYER_CONFIRMATION))
            summary->dismiss();
        startBuild(Rebuild::plots);
    }
}

// Panels

Ref<PlotPanel> GrowOpScreen::plotPanelAt(int index) const
{
    return as<PlotPanel>(_plotContainer->getPanelAtIndex(index));
}

Ref<StairsPanel> GrowOpScreen::stairsPanel() const
{
    return as<StairsPanel>(_plotContainer->getPanelAtIndex(STAIRS_PANEL));
}

Ref<PlotPanel> GrowOpScreen::currentPlot() const
{
    return plotPanelAt(_plotContainer->currentPanelIndex());
}

Ref<ButtonBase> GrowOpScreen::plotForSale() const
{
    const Ref<PlotPanel> panel = currentPlot();
    return panel && panel->isForSale() ? panel->plotLock() : nullptr;
}

Ref<PlotPanel> GrowOpScreen::emptyPlot() const
{
    for (int index = _plotContainer->panelCount() - 1; index >= PLOT_PANEL_START_INDEX; --index)
        if (const Ref<PlotPanel> panel = plotPanelAt(index); panel->plotInfo() && !panel->plotInfo()->hasPlant())
            return panel;
    return nullptr;
}

bool GrowOpScreen::canShowEmeraldPotButton() const
{
    const Ref<PlotPanel> panel = currentPlot();
    return panel && panel->plotInfo() && panel->plotInfo()->potData()->key() == PlotInfo::DEFAULT_POT_TYPE;
}

void GrowOpScreen::refreshPanels()
{
    _plotContainer->refreshItems();
    invalidateArrows();
}

void GrowOpScreen::onFocusChanged()
{
    Hud::setClayPotInView(canShowEmeraldPotButton());
    invalidateArrows();
}

void GrowOpScreen::onHelpAnswered(Event& event)
{
    if (CoreEngine::isVisiting() && !truthy(event.data()))
        gotoFirstAvailableNotification(true);
}

void GrowOpScreen::onPlantHarvested()
{
    _secondsToNextPot = SECONDS_AFTER_HARVEST;
    _touchStart.reset();
}

void GrowOpScreen::onStripTouched(Event& event)
{
    constexpr double TAP_RADIUS = 20;
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*_plotContainer);
    if (!touch || _build || touch->phase() == TouchPhase::hover)
        return;
    if (touch->phase() == TouchPhase::began) {
        _touchStart = touch->stagePosition();
        if (_secondsToNextPot > 0)
            _secondsToNextPot = SECONDS_AFTER_HARVEST; // The strip does not move under a finger.
    }
    if (!_touchStart)
        return;
    if (_touchStart->distanceTo(touch->stagePosition()) > TAP_RADIUS)
        _secondsToNextPot = 0; // The player has plans of their own.
    else if (touch->phase() == TouchPhase::ended && !touch->isCancelled())
        onStripTapped(*touch);
}

/// What stands beside the panel in focus takes no taps itself, except the lock of a plot. A tap brings either into the
/// middle, so that a pot is in focus when it has been bought.
void GrowOpScreen::onStripTapped(const Touch& touch)
{
    const Ref<PlotPanel> panel = currentPlot();
    const Ref<ButtonBase> idlePot = panel && panel->pot()->plantFading() ? panel->pot()->clayPot() : nullptr;
    for (Ref<DisplayObject> object = touch.target(); object && object != _plotContainer; object = object->parent())
        if (as<ButtonBase>(object) && !as<PlotLock>(object)) {
            if (object != idlePot)
                _secondsToNextPot = 0;
            return;
        }
    const double fromMiddle = touch.stagePosition().x - ScreenManager::instance()->bounds().width / 2;
    const int index =
        _plotContainer->currentPanelIndex() + static_cast<int>(std::lround(fromMiddle / _plotContainer->itemSpacing()));
    if (index == _plotContainer->currentPanelIndex() || index < _plotContainer->scrollIndexMin()
        || index > _plotContainer->scrollIndexMax())
        return;
    _secondsToNextPot = 0;
    settleOnPanel(index);
}

void GrowOpScreen::settleOnPanel(int index, bool animate)
{
    if (animate)
        _plotContainer->settleOnIndex(index);
    else
        _plotContainer->jumpToIndex(index);

    const Ref<PlotPanel> panel = plotPanelAt(index);
    if (panel && panel->plotInfo() && !panel->plotInfo()->hasPlant())
        _plantingPanel->setPlotPanel(panel);
    else
        closeShelf(true);
}

// What needs the player

void GrowOpScreen::hideNotifications()
{
    _leftNotification->setVisible(false);
    _rightNotification->setVisible(false);
}

std::optional<int> GrowOpScreen::panelBehindArrow(Side side) const
{
    const int current = _plotContainer->currentPanelIndex();
    const int taught =
        isTutorialFlagSet(TUTORIAL_FLAG_PLOT_ALERT) ? toInt(getTutorialFlag(TUTORIAL_FLAG_PLOT_ALERT)) : current;
    if (_plotContainer->getPanelAtIndex(taught) && (taught - current) * side > 0)
        return taught;
    if (isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_DEFAULT_ALERTS))
        return {};
    for (int index = current + side; _plotContainer->getPanelAtIndex(index); index += side)
        if (_plotContainer->getPanelAtIndex(index)->hasActionReady())
            return index;
    return {};
}

void GrowOpScreen::updateArrows()
{
    if (!revealed() || CoreEngine::isVisiting())
        return hideNotifications();
    _leftNotification->setVisible(panelBehindArrow(left).has_value());
    _rightNotification->setVisible(panelBehindArrow(right).has_value());
}

void GrowOpScreen::onArrow(Side side)
{
    if (_plantingPanel->isBeingTouched() || stage()->dragDrop()->isDragging() || _shelfDelay)
        return;
    if (const std::optional<int> index = panelBehindArrow(side))
        settleOnPanel(*index);
}

int GrowOpScreen::mostUrgentPanel() const
{
    enum Need { requestedHelp, care, planting, mite, nothing };
    const bool mayHelp = mayHelpVisitedFarm();
    const auto needOf = [&](const PlotPanel& panel) {
        const Ref<PlotInfo>& plot = panel.plotInfo();
        if (mayHelp && plot && plot->canHelp())
            return plot->hasRequestedHelp() ? requestedHelp : care;
        if (!CoreEngine::isVisiting() && panel.hasActionReady())
            return plot && plot->hasPlant() ? care : planting;
        return plot && plot->spiderMiteSpawned ? mite : nothing;
    };

    int target = RaccoonQuestCharacter::hasActionReady() ? STAIRS_PANEL : PLOT_PANEL_START_INDEX;
    Need greatest = nothing;
    for (int index = PLOT_PANEL_START_INDEX; index < _plotContainer->panelCount(); ++index)
        if (const Need need = needOf(*plotPanelAt(index)); need < greatest)
            std::tie(greatest, target) = std::pair(need, index);
    return target;
}

void GrowOpScreen::gotoFirstAvailableNotification(bool animate)
{
    const int target = mostUrgentPanel();
    if (target >= _plotContainer->scrollIndexMin() && target <= _plotContainer->scrollIndexMax())
        settleOnPanel(target, animate);
    onFocusChanged();
}

// The seed shelf

void GrowOpScreen::onSeedButtonClicked(Event& event)
{
    if (_shelfDelay)
        return;
    globalEvents()->dispatch(Events::GROW_OP_EMPTY_POT_TAPPED);
    if (isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_MYSTERY_SEED))
        return;
    openShelf(event.data().as<PlotPanel>());
}

void GrowOpScreen::openShelf(const Ref<PlotPanel>& panel)
{
    _plantingPanel->setup(panel, _actionBlocker);
    _plotContainer->settleOnIndex(panel->panelIndex());
    _actionBlocker->setVisible(true);
    showButtonsUnderShelf(false, true);
    _shelfDelay = delayCall(HUD_SLIDE_SECONDS, method<&GrowOpScreen::slideShelfIn>(this));
}

void GrowOpScreen::slideShelfIn()
{
    _shelfDelay = nullptr;
    _plantingPanel->open(true, method<&GrowOpScreen::onShelfOpened>(this));
}

void GrowOpScreen::onShelfOpened()
{
    _isShelfReady = true;
    globalEvents()->dispatch(Events::PLANTING_PANEL_OPENED);
}

void GrowOpScreen::onBlockerTap()
{
    if (!_isShelfReady || _plantingPanel->isDragging())
        return;
    _secondsToNextPot = 0;
    closeShelf(true);
}

void GrowOpScreen::closeShelf(bool animate)
{
    if (!_actionBlocker->visible())
        return;
    if (_shelfDelay)
        removeAnimatable(std::exchange(_shelfDelay, nullptr));
    _isShelfReady = false;
    _plantingPanel->close(animate, {this, [this] { onShelfClosed(true); }});
    if (!animate)
        onShelfClosed(false);
}

void GrowOpScreen::onShelfClosed(bool animate)
{
    _actionBlocker->setVisible(false);
    showButtonsUnderShelf(true, animate);
}

} // namespace zezuvuro
