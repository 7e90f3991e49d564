#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"

#include "corvex/ui/widget/TextField.h"
#include "stage/DragDrop.h"
#include "stage/Stage.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/messages/OneTimeTriggerManager.h"
#include "zezuvuro/data/serialization/contraption/SlackerWorkerSource.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/Staffing.h"
#include "zezuvuro/ui/dialog/contraption/HintBubble.h"
#include "zezuvuro/ui/dialog/contraption/ProductPanel.h"
#include "zezuvuro/ui/dialog/contraption/WorkerPanel.h"
#include "zezuvuro/ui/dialog/contraption/WorkerSlot.h"
#include "zezuvuro/ui/dialog/supplyDialogs/BootWorkerConfirmationDialog.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyMeter.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/flow/sendWorkerAway.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"

namespace zezuvuro {

void ContraptionDialog::open(const Request& request)
{
    openScreen<ContraptionDialog>(layoutOf(*request.contraption), SCREEN_LAYER_SCREENS,
        [request](ContraptionDialog& dialog) { dialog.setup(request); });
}

std::string ContraptionDialog::layoutOf(const ContraptionInfo& contraption)
{
    return contraption.data()->key() + "ContraptionDialog";
}

void ContraptionDialog::init()
{
    FullScreen::init();
    _products = requireLayoutItem<ProductPanel>("productFooter");
    _workers = requireLayoutItem<WorkerPanel>("managementFooter");
    _hint = requireLayoutItem<HintBubble>("overlay.speechBubble");
    for (int slot = 0; slot < MAX_WORKERS; ++slot)
        _workerSlots.push_back(requireLayoutItem<WorkerSlot>(concat({"scenery.workerSlot", slot})));

    const auto explainWhenDisabled = [this](const Ref<ButtonBase>& button, std::string_view textId) {
        const auto explain = [this, anchor = button.get(), textId] { _hint->showOver(*anchor, textId); };
        button->listen(ButtonBase::triggeredDisabled, {this, explain});
    };
    explainWhenDisabled(
        onTap("managementFooter.workerButtons.slackerButton", method<&ContraptionDialog::onSlackerButton>(this)),
        "SLACKER_CAPACITY_CAP_DESCRIPTION");
    explainWhenDisabled(onTap("managementFooter.workerButtons.swapButton", {this, [this] { openCarousel(); }}),
        "NO_AVAILABLE_SLACKERS");
    onTap("managementFooter.workerButtons.bootButton", method<&ContraptionDialog::onBootButton>(this));
    onTap("managementFooter.noWorkersText.busStopButton", method<&ContraptionDialog::onBusStopButton>(this));
}

void ContraptionDialog::setup(const Request& request)
{
    _contraption = request.contraption;
    requireLayoutItem<TextField>("productHeader.title")->setText(_contraption->data()->translatedName());
    requireLayoutItem<SupplyMeter>("productHeader.supplyMeter")
        ->show(_contraption->maintenanceIntervalCount(), _contraption->maintenanceIntervalTotal());
    _products->setup(_contraption, _hint, method<&ContraptionDialog::dismiss>(this));
    nameForTutorials(
        concat({"completeButton_", _contraption->data()->key()}), _products->getLayoutItem("completeButton"));
    setupSlots();
    _contraption->listen(ContraptionInfo::EVENT_SLOT_UPGRADED, method<&ContraptionDialog::setupSlots>(this));

    if (request.incomingWorker)
        openCarousel(request.incomingWorker);
    if (request.slotSparkle >= 1 && request.slotSparkle <= MAX_WORKERS)
        _workerSlots[request.slotSparkle - 1]->playSparkle();
    greetAtFirstVisit();
}

/// The slots up to the next level's react. Later ones look locked, and those that no level brings are hidden.
void ContraptionDialog::setupSlots()
{
    for (int slot = 0; slot < MAX_WORKERS; ++slot) {
        _workerSlots[slot]->setVisible(slot < _contraption->level() || _contraption->data()->getProductSlot(slot));
        if (slot <= _contraption->level())
            _workerSlots[slot]->setup(make<ContraptionWorkerSource>(_contraption, SlotId{slot}),
                {.onTap = {this, [this, slot] { onSlotTap(slot); }},
                    .onDrop = {this, [this, slot](const Ref<IWorkerSource>& from) { swapWorkerSources(from, slot); }}});
    }
}

void ContraptionDialog::greetAtFirstVisit()
{
    const std::string trigger = concat({_contraption->data()->key(), "_", OneTimeTriggerManager::FIRST_VISIT_POPUP});
    if (!OneTimeTriggerManager::instance()->getTrigger(trigger))
        return;
    const auto onDone = [this, trigger] {
        OneTimeTriggerManager::instance()->removeTrigger(trigger);
        flagForSave();
        sparkleInitialWorker();
    };
    const Value name = Value::record({{"contraptionName", _contraption->data()->translatedName()}});
    DialogUtil::instance()->oneButtonConfirmation({.title = Localization::parse("FIRST_VISIT", name),
        .message = "CONTRAPTION_" + trigger,
        .onDone = {this, onDone},
        .options = {.picture = _contraption->icon()}});
}

void ContraptionDialog::sparkleInitialWorker()
{
    for (int slot = 0; slot < MAX_WORKERS; ++slot) {
        const Ref<WorkerInfo> worker = _contraption->getWorkerInProductSlot(SlotId{slot});
        if (worker && worker->data()->workerId() == _contraption->initialWorkerId())
            return _workerSlots[slot]->playSparkle();
    }
}

// The three views

void ContraptionDialog::showProducts()
{
    showPanels(false, {});
    _products->updateProductSlots();
}

void ContraptionDialog::openManagementOverlay(int slot)
{
    showPanels(true, slot);
    _workers->showWorker(*_contraption, sourceOf(slot)->worker());
}

void ContraptionDialog::openCarousel(const Ref<WorkerInfo>& first)
{
    showPanels(true, {});
    _workers->showCarousel(_contraption, first);
}

void ContraptionDialog::showPanels(bool isManaging, std::optional<int> selectedSlot)
{
    getLayoutItem("productHeader")->setVisible(!isManaging);
    getLayoutItem("managementHeader")->setVisible(isManaging);
    _products->setVisible(!isManaging);
    _workers->setVisible(isManaging);
    _selectedSlot = selectedSlot;
    for (int slot = 0; slot < MAX_WORKERS; ++slot) {
        _workerSlots[slot]->setSelected(slot == selectedSlot);
        _workerSlots[slot]->setBonusVisible(isManaging);
    }
}

void ContraptionDialog::onCloseClick()
{
    if (const Ref<Stage> top = stage())
        top->dragDrop()->cancel();
    if (_workers->visible())
        showProducts();
    else
        dismiss();
}

// The slots

Ref<ContraptionWorkerSource> ContraptionDialog::sourceOf(int slot) const
{
    return as<ContraptionWorkerSource>(_workerSlots[slot]->workerSource());
}

void ContraptionDialog::onSlotTap(int slot)
{
    if (!canAnswer())
        return;
    switch (_workerSlots[slot]->state()) {
    case WorkerSlot::STATE_FILLED: return openManagementOverlay(slot);
    case WorkerSlot::STATE_OPEN: return openCarousel();
    case WorkerSlot::STATE_LOCKED: return explainLockedSlot(slot);
    case WorkerSlot::STATE_UPGRADEABLE: return offerUpgrade(nullptr);
    }
}

void ContraptionDialog::swapWorkerSources(const Ref<IWorkerSource>& from, int slot)
{
    const Ref<ContraptionWorkerSource> to = sourceOf(slot);
    if (!canAnswer() || from == to)
        return;
    if (to->locked())
        return explainLockedSlot(slot);
    if (to->upgradeable())
        return offerUpgrade(from);

    moveWorker(*from, *to);
    if (as<SlackerWorkerSource>(from))
        openCarousel(from->worker()); // The slot's former worker, or null.
    else
        openManagementOverlay(slot);
}

void ContraptionDialog::explainLockedSlot(int slot)
{
    if (const Ref<UpgradeData> level = _contraption->data()->getProductSlot(slot))
        _hint->showAt(
            _workerSlots[slot]->hintAnchor(), "UPGRADE_LEVEL_LOCKED", Value::record({{"level", level->unlockLevel}}));
}

/// The worker leaves their place only when the upgrade is bought.
void ContraptionDialog::offerUpgrade(Ref<IWorkerSource> waitingWorker)
{
    const auto onUpgradeConfirmed = [this, waitingWorker] {
        if (!isOpen()) // An instant upgrade calls before and after it is applied.
            return;
        if (waitingWorker)
            reserveForUpgrade(*waitingWorker, *_contraption);
        dismiss();
    };
    UpgradeDialog::showDialog({.identifier = make<UpgradeBuildingIdentifier>(_contraption->data()->key()),
        .onConfirm = {this, onUpgradeConfirmed},
        .onInstantConfirm = {this, onUpgradeConfirmed}});
}

// The buttons of the management

void ContraptionDialog::onSlackerButton()
{
    if (!_selectedSlot) // The back key has closed the management under the finger.
        return;
    const Ref<ContraptionDialog> self = this;
    ScreenManager::instance()->popScreen(SCREEN_LAYER_SCREENS, self, Then::keep);
    sendToSlack(sourceOf(*_selectedSlot), self, method<&ContraptionDialog::onSlackerPlacementCancelled>(this));
}

void ContraptionDialog::onSlackerPlacementCancelled()
{
    openManagementOverlay(*_selectedSlot);
    if (const Ref<HomeScreen> home = HomeScreen::current())
        if (const Ref<ZeIsometricTile> tile = home->grid()->getTileByKey(_contraption->data()->key()))
            home->scroller()->centerOnPoint({tile->width() / 2, 0}, tile, false);
}

void ContraptionDialog::onBootButton()
{
    if (!_selectedSlot) // The back key has closed the management under the finger.
        return;
    const Ref<ContraptionWorkerSource> slot = sourceOf(*_selectedSlot);
    const auto boot = [this, slot] {
        dismiss();
        bootFromSlot(*slot);
    };
    BootWorkerConfirmationDialog::open({.worker = slot->worker()->data(), .onConfirm = {this, boot}});
}

void ContraptionDialog::onBusStopButton()
{
    dismiss();
    globalEvents()->dispatch(Events::SCROLL_TO_BUS_STOP);
}

} // namespace zezuvuro
