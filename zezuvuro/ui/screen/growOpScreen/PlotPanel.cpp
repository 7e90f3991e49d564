#include "zezuvuro/ui/screen/growOpScreen/PlotPanel.h"

#include "base/Convert.h"
#include "base/Hold.h"
#include "base/Text.h"
#include "corvex/core/Runtime.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/ButtonGroup.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/tutorial/TutorialScope.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/event/UpgradeCompleteEventData.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/action/TutorialHint.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/Equipment.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/GrowLight.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/WaterPump.h"
#include "zezuvuro/ui/screen/growOpScreen/GoldenPotButton.h"
#include "zezuvuro/ui/screen/growOpScreen/growRoom.h"
#include "zezuvuro/ui/screen/growOpScreen/Plant.h"
#include "zezuvuro/ui/screen/growOpScreen/PlantPot.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotLock.h"
#include "zezuvuro/ui/screen/growOpScreen/TapBubble.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/TendingTool.h"

namespace zezuvuro {

namespace {

/// Where the experience for a fully tended plant appears.
constexpr Point EXPERIENCE_START{350, 800};

} // namespace

void PlotPanel::setupFromLayout(const Value& itemDescriptor)
{
    _helpBubbleSettings = LayoutUtil::getValue(itemDescriptor, "helpBubbleSettings").copy();
    BasePanel::setupFromLayout(itemDescriptor);
}

void PlotPanel::init()
{
    BasePanel::init();
    _plant = requireLayoutItem<Plant>("plant");
    _plantPot = requireLayoutItem<PlantPot>("plantPot");
    _waterPump = requireLayoutItem<WaterPump>("waterPump");
    _growLight = requireLayoutItem<GrowLight>("growLight");
    _upgradePotButton = requireLayoutItem<GoldenPotButton>("upgradePotButton");
    _lock = onTap<PlotLock>(*this, "plotLock", method<&PlotPanel::onLockClick>(this));
    _lock->setVisible(false);
    _helpBubble = own(make<TapBubble>());

    const Ref<ButtonGroup> buttons = own(make<ButtonGroup>());
    buttons->addButton(_growLight);
    buttons->addButton(_waterPump);
    buttons->addButton(_plant->clayPot());

    _plant->listen(ButtonBase::triggered, method<&PlotPanel::onEmptyPotTap>(this));
    _plant->listen(Plant::TENDING_TOOL_START_DRAG, {this, [this] { setEquipmentActive(false); }});
    _plant->listen(Plant::TENDING_TOOL_STOP_DRAG, {this, [this] { setEquipmentActive(_active); }});
    _plant->listen(Events::PLANT_WATERED, method<&WaterPump::run>(_waterPump));
    _plant->listen(TendingTool::DISABLED_WATERING_CAN_DRAG_STARTED, method<&PlotPanel::onHelpUnavailable>(this));
    _plant->listen(Plant::TENDING_TOOL_TAPPED, method<&PlotPanel::explainTool>(this));
    _plant->listen(TendingTool::SPIDER_MITE_APPEARED, method<&TapBubble::hide>(_helpBubble));

    const Ref<EventDispatcher> events = globalEvents();
    events->listen(Events::PLAYER_INFO_UPDATED, method<&PlotPanel::onPlayerInfoUpdated>(this));
    events->listen(Events::UPGRADE_STARTED, method<&PlotPanel::onUpgradeStarted>(this));
    events->listen(Events::UPGRADE_COMPLETE, method<&PlotPanel::onUpgradeComplete>(this));
    events->listen(Events::PLANT_MAXED_OUT, method<&PlotPanel::onPlantMaxedOut>(this));
    events->listen(Events::POT_UPGRADED, method<&PlotPanel::onPotUpgraded>(this));
}

bool PlotPanel::hasLivePlot() const
{
    return _plotInfo && !_plotInfo->isDisposed();
}

int PlotPanel::plotIndex() const
{
    return panelIndex() - PLOT_PANEL_START_INDEX;
}

void PlotPanel::showParts(bool hasPlot)
{
    _plant->setVisible(hasPlot);
    _plantPot->setVisible(hasPlot);
    _lock->setVisible(!hasPlot);
}

// A plot

void PlotPanel::setup(const Ref<PlotInfo>& plotInfo, FloorNumber growOpFloor)
{
    _plotInfo = plotInfo;
    _plotData = nullptr;
    _growOpFloor = growOpFloor;
    if (!hasLivePlot())
        return;
    showParts(true);
    _plant->setup(plotInfo);
    _plantPot->setup(_plant);
    _growLight->setLightPool(_plantPot->lightPool());
    _growLight->setup(plotInfo);
    _waterPump->setup(plotInfo);
    _upgradePotButton->setup(plotInfo);
    own(addToTutorialScope(concat({"plotPanel", panelIndex()}), this));
    refresh();
    if (_active)
        activate();
}

void PlotPanel::refresh()
{
    if (!hasLivePlot())
        return _lock->setup(_plotData, isPurchaseRunning());
    _isShownGrowing = isGrowing(*_plotInfo);
    _plant->refresh();
    _plantPot->refresh();
    _waterPump->refresh();
    _growLight->refresh();
    _upgradePotButton->refresh();
}

void PlotPanel::onUpdateBeforeChildren(double millis)
{
    BasePanel::onUpdateBeforeChildren(millis);
    if (hasLivePlot()
        && _isShownGrowing != isGrowing(*_plotInfo)) // The record does not announce that time has ripened it.
        refresh();
}

void PlotPanel::activate()
{
    BasePanel::activate();
    _currentName = own(addToTutorialScope("currentPlotPanel", this));
    if (!hasLivePlot())
        return;
    _plant->activate();
    _upgradePotButton->setWanted(!_isShelfOpen);
    setEquipmentActive(true);
}

void PlotPanel::deactivate()
{
    BasePanel::deactivate();
    if (const Ref<Hold> name = std::exchange(_currentName, nullptr))
        name->dispose();
    _plant->deactivate();
    _upgradePotButton->setWanted(false);
    setEquipmentActive(false);
}

void PlotPanel::setEquipmentActive(bool isActive)
{
    for (const Ref<Equipment>& equipment : {Ref<Equipment>(_waterPump), Ref<Equipment>(_growLight)})
        isActive ? equipment->activate() : equipment->deactivate();
}

void PlotPanel::setShelfOpen(bool isOpen)
{
    _isShelfOpen = isOpen;
    _plant->setSuppressTendingTool(isOpen);
    _upgradePotButton->setWanted(_active && !isOpen);
}

bool PlotPanel::hasActionReady() const
{
    if (hasLivePlot())
        return _plotInfo->hasActionReady();
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    return _plotData && _plotData->canUpgrade(*player) && !isPurchaseRunning();
}

bool PlotPanel::isAnimating() const
{
    return _plant->isAnimating();
}

void PlotPanel::onPlayerInfoUpdated(Event& event)
{
    const auto update = event.data().as<PlayerInfoUpdateEventData>();
    if (update->levelChanged || (update->plotListChanged && update->plotInfoChanged == _plotInfo))
        refresh();
}

void PlotPanel::onPlantMaxedOut(Event& event)
{
    if (_active && stage())
        flyReward({.from = localToGlobal(EXPERIENCE_START), .type = "experience", .amount = toInt(event.data())});
}

void PlotPanel::onPotUpgraded(Event& event)
{
    if (!hasLivePlot() || CoreEngine::isVisiting())
        return;
    if (toInt(event.data()["plotIndex"]) == plotIndex())
        _plantPot->upgradePot();
    _upgradePotButton->refresh();
}

void PlotPanel::onEmptyPotTap()
{
    if (_plotInfo->isEquipmentUpgrading())
        offerUpgradeSpeedUp();
    else
        bubble(SEED_BUTTON_CLICKED, this);
}

void PlotPanel::onHelpUnavailable()
{
    const bool canHelpOthers = CoreEngine::playerInfo()->socialActions()->hasFriendHelpActions();
    explain(canHelpOthers ? "HELP_FRIEND_LATER" : "HELP_FRIEND_NO_WATERS");
}

/// A lesson's hint shows what to do by itself, and would lie over the bubble.
void PlotPanel::explainTool()
{
    _plant->tendingTool()->show();
    if (!TutorialHint::isAnyOnScreen())
        explain(_plotInfo->hasPlant() ? "TENDING_TOOL_DRAG" : "MYSTERY_SEED_DRAG");
}

void PlotPanel::explain(std::string_view textId)
{
    _helpBubbleSettings.set("locId", textId);
    _helpBubble->show(this, _helpBubbleSettings);
}

// A plot that is still to be bought

void PlotPanel::lock(const Ref<UpgradeData>& plotData, FloorNumber growOpFloor, bool upgradeGeneratorToUnlock)
{
    _plotData = plotData;
    _growOpFloor = growOpFloor;
    _upgradeGeneratorToUnlock = upgradeGeneratorToUnlock;
    showParts(false);
    refresh();
}

Ref<UpgradeEquipmentIdentifier> PlotPanel::purchase() const
{
    return make<UpgradeEquipmentIdentifier>("plot", _growOpFloor.value, plotIndex(), _plotData);
}

bool PlotPanel::isPurchaseRunning() const
{
    return _plotData && CoreEngine::playerInfo()->upgradeInfo()->isCurrentlyUpgrading(*purchase());
}

void PlotPanel::onLockClick()
{
    if (isPurchaseRunning())
        offerUpgradeSpeedUp();
    else if (_upgradeGeneratorToUnlock)
        DialogUtil::instance()->twoButtonConfirmation({.title = "DIALOG_UNLOCK_UPGRADE_GENERATOR_TITLE",
            .message = "DIALOG_UNLOCK_UPGRADE_GENERATOR_CONTENT",
            .inserts = Value::record(
                {{"level", UpgradeEquipmentIdentifier("generator", _growOpFloor.value).nextLevelData()->unlockLevel}}),
            .onAccept = {this, [this] { bubble(UPGRADE_GENERATOR_DIALOG_CLOSED); }}});
    else if (_plotData)
        UpgradeDialog::showDialog({.identifier = purchase()});
    else
        DialogUtil::instance()->oneButtonConfirmation(
            {.title = "DIALOG_UNLOCK_PLOTS_ORDER_TITLE", .message = "DIALOG_UNLOCK_PLOTS_ORDER_CONTENT"});
}

void PlotPanel::onUpgradeStarted()
{
    if (!isPurchaseRunning())
        return;
    refresh();
    countRoomAction("purchase_pot");
}

void PlotPanel::onUpgradeComplete(Event& event)
{
    const auto upgrade = event.data().as<UpgradeCompleteEventData>();
    if (_plotInfo || upgrade->subType != "plot" || upgrade->floorIndex != _growOpFloor.value
        || upgrade->plotIndex != plotIndex())
        return;
    const Ref<PlotInfo> plot = CoreEngine::playerInfo()->getPlotInfo(_growOpFloor.index(), plotIndex());
    if (!plot)
        return;
    _lock->setup(nullptr, false);
    setup(plot, _growOpFloor);
    _plantPot->celebrate();
    globalEvents()->dispatch(
        Events::PLOT_PANEL_UNLOCKED, Value::record({{"panelIndex", panelIndex()}, {"plotIndex", plotIndex()}}));
    dispatch(Events::PLOT_PANEL_UNLOCKED, this);
}

} // namespace zezuvuro
