#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/SlackerCapacityData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/WorkerPlacement.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/supplyDialogs/BootWorkerConfirmationDialog.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyMeter.h"
#include "zezuvuro/ui/flow/offerMoreRoom.h"
#include "zezuvuro/ui/flow/sendWorkerAway.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/screen/workers/population/population.h"
#include "zezuvuro/ui/screen/workers/SlackerQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerProfile.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

namespace zezuvuro {

namespace {

Ref<PlayerInfo> player()
{
    return CoreEngine::playerInfo();
}

bool isInPlayersList(const Ref<WorkerInfo>& worker)
{
    return player()->getWorkerInfo(worker->id()) == worker;
}

std::string_view reasonAgainstNap(const WorkerInfo& worker)
{
    if (worker.state() == WorkerInfo::WS_IN_STORAGE)
        return "WORKER_STORAGE_ALREADY_NAPPING";
    return worker.data()->slackerData.slackerType == "quest" ? "DREAMER_STORAGE_UNAVAILABLE"
                                                             : "WORKER_STORAGE_UNAVAILABLE";
}

void tell(std::string title, std::string message)
{
    DialogUtil::instance()->oneButtonConfirmation({.title = std::move(title), .message = std::move(message)});
}

} // namespace

void WorkerPlacementScreen::open(Request request)
{
    if (isInPlayersList(request.worker))
        openScreen<WorkerPlacementScreen>("workerPlacementScreen", SCREEN_LAYER_SCREENS,
            [request = std::move(request)](WorkerPlacementScreen& screen) { screen.setup(request); });
}

void WorkerPlacementScreen::init()
{
    using Self = WorkerPlacementScreen;
    _profile = requireLayoutItem<WorkerProfile>("profile");
    _rows = DialogRows(*this, {"contraptionButton", "slackerButton", "storageButton"});
    _contraptionButton = onAction("contraptionButton", method<&Self::onContraptionClick>(this));
    _slackerButton = onAction("slackerButton", method<&Self::onSlackerClick>(this));
    _storageButton = onAction("storageButton", method<&Self::onStorageClick>(this));
    onAction("bootButton", method<&Self::onBootClick>(this));
    const auto buyPopulation = [this] { offerPopulation({this, [this](PopulationGrowth) { onPopulationBought(); }}); };
    _speedBuyPopulationButton = as<PriceButton>(onAction("speedBuyPopulationButton", {this, buyPopulation}));
    addPurchaseGlow(*_speedBuyPopulationButton);
    WorkerScreen::init();
}

void WorkerPlacementScreen::setup(Request request)
{
    _workerInfo = request.worker;
    _openerSprite = request.opener;
    _onBackedOut = std::move(request.onBackedOut);
    if (!isInPlayersList(_workerInfo))
        return closeOnceOpen();

    const WorkerData& data = *_workerInfo->data();
    _profile->show(_workerInfo, Localization::translate(concat({"WORKER_RARITY_", data.rarity + 1, "_STAR"})));
    const auto meter = requireLayoutItem<SupplyMeter>("supplyMeter");
    meter->setVisible(data.slackerData.hasUseLimit() && _workerInfo->state() != WorkerInfo::WS_PENDING_ASSIGNMENT);
    meter->show(_workerInfo->useCount(), data.slackerData.maintenanceCount);
    showChoices();
    _rows.fit();

    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&WorkerPlacementScreen::showChoices>(this));
    for (const std::string_view ready :
        {WorkerInfo::EVENT_SLACKER_QUEST_READY, WorkerInfo::EVENT_SLACKER_COLLECTION_READY})
        _workerInfo->listen(ready, method<&WorkerPlacementScreen::onSlackerReady>(this));
}

void WorkerPlacementScreen::onStartIn(const Ref<Container>& newParent)
{
    if (_workerInfo) // It may come back from the map.
        showChoices();
    WorkerScreen::onStartIn(newParent);
}

void WorkerPlacementScreen::onCloseClick()
{
    dismiss();
    _onBackedOut.callOnce();
}

void WorkerPlacementScreen::onDispose()
{
    _onBackedOut = {};
    WorkerScreen::onDispose();
}

// The choices

void WorkerPlacementScreen::showChoices()
{
    showContraptionChoice();
    showSlackerChoice();
    _storageButton->setDesaturated(!canBeStored(*_workerInfo) || !player()->hasRoomInWorkerStorage());
    _storageButton->requireLayoutItem<TextField>("storedCount")
        ->setTextString(concat({player()->getNumWorkersInStorage(), "/", player()->getWorkerStorageCapacity()}));
}

void WorkerPlacementScreen::showContraptionChoice()
{
    const Assignment assignment = checkAssignment(*_workerInfo);
    _contraptionButton->setVisible(assignment != Assignment::noTrade);
    if (assignment == Assignment::noTrade)
        return;
    const Ref<ContraptionInfo> target = targetContraption(*_workerInfo);
    using enum Assignment;
    const bool isClosed = assignment == unbuilt || assignment == noRoom || assignment == promised;
    _contraptionButton->setDesaturated(isClosed || assignment == Assignment::upgrading);
    _contraptionButton->requireLayoutItem<AwardIcon>("icon")->showImage(target->icon());
    _contraptionButton->requireLayoutItem<TextField>("label")->setTextId(
        "WORKER_PLACEMENT_WORK", Value::record({{"name", target->data()->translatedName()}}));
    const auto comparison = _contraptionButton->requireLayoutItem<SpriteBase>("workerBonusComparisonIcon");
    comparison->setImage(WorkerProfile::comparisonIcon(*_workerInfo));
    comparison->setVisible(!isClosed);
}

void WorkerPlacementScreen::showSlackerChoice()
{
    const bool isFull = player()->slackerCapacityReached();
    const int capacity = SlackerCapacityData::getSlackerCapacityForPopulation(player()->population());
    _slackerButton->setDesaturated(isFull || _workerInfo->state() == WorkerInfo::WS_SLACKING_OFF);
    _slackerButton->requireLayoutItem<TextField>("slackerCount.text")
        ->setTextString(concat({player()->getNumSlackers(), "/", capacity}));
    _speedBuyPopulationButton->setVisible(isFull && populationPrice() > 0);
    _speedBuyPopulationButton->setPrice(populationPrice(), PlayerInfo::CURRENCY_ZIZAZUVI);
}

void WorkerPlacementScreen::explain(const DisplayObject& button, std::string_view textId)
{
    const Ref<ContraptionInfo> target = targetContraption(*_workerInfo);
    const Value inserts = Value::record({{"name", target ? target->data()->translatedName() : ""}});
    const auto bubble = requireLayoutItem<SpeechBubble>("unavailableSpeechBubble");
    bubble->show({},
        Value::record(
            {{"x", bubble->x()}, {"y", button.y() + button.height() / 4}, {"locId", textId}, {"inserts", inserts}}));
    _nextTouch.wait({bubble, [bubble = bubble.get()] { bubble->hide(); }});
}

// Into the building

void WorkerPlacementScreen::onContraptionClick()
{
    switch (checkAssignment(*_workerInfo)) {
    case Assignment::possible: return assign();
    case Assignment::noTrade: return;
    case Assignment::unbuilt: return explain(*_contraptionButton, "CONTRAPTION_UNAVAILABLE");
    case Assignment::noRoom: return explain(*_contraptionButton, "CONTRAPTION_UNAVAILABLE_NO_ROOM");
    case Assignment::promised: return explain(*_contraptionButton, "CONTRAPTION_UNAVAILABLE_PROMISED");
    case Assignment::upgrading: return SpeedUpOffer::openBuilder();
    case Assignment::producing:
        return tell("DIALOG_COLLECT_FROM_CONTRAPTION_TITLE", "DIALOG_COLLECT_FROM_CONTRAPTION_TEXT");
    case Assignment::needsMaintenance:
        return tell("DIALOG_CONTRAPTION_NEEDS_MAINTENANCE_TITLE", "DIALOG_CONTRAPTION_NEEDS_MAINTENANCE_TEXT");
    case Assignment::inMaintenance:
        return tell("DIALOG_CONTRAPTION_IN_MAINTENANCE_TITLE", "DIALOG_CONTRAPTION_IN_MAINTENANCE_TEXT");
    }
}

void WorkerPlacementScreen::assign()
{
    const Ref<ContraptionInfo> target = targetContraption(*_workerInfo);
    dismiss();
    if (target->hasEmptyProductSlot())
        ContraptionDialog::open({.contraption = target, .slotSparkle = assignToContraption(_workerInfo).value});
    else
        ContraptionDialog::open({.contraption = target, .incomingWorker = _workerInfo});
}

// Onto the map

void WorkerPlacementScreen::onSlackerClick()
{
    if (_workerInfo->state() == WorkerInfo::WS_SLACKING_OFF)
        return explain(*_slackerButton, "SLACKER_UNAVAILABLE_ALREADY_SLACKER");
    if (player()->slackerCapacityReached())
        return explain(*_slackerButton, "SLACKER_UNAVAILABLE_NO_ROOM");
    // The map brings this screen back if the player cancels, and disposes it otherwise.
    globalEvents()->dispatch(Events::PLACING_SLACKER, Value::record({{"workerId", _workerInfo->id()}}));
    const Ref<WorkerPlacementScreen> self = this;
    ScreenManager::instance()->popScreen(layerName(), self, Then::keep);
    player()->homeIsometricGridInfo()->placeSlacker(_workerInfo, "slacker", self);
}

void WorkerPlacementScreen::onPopulationBought()
{
    const auto count = _slackerButton->requireLayoutItem<SpriteBase>("slackerCount");
    playSparkle(*count, {.animation = "CollectSparkle", .place = {}, .scale = 1.5, .isBehind = true});
    _slackerPop.play(count, {{0.3, "easeOut", {.scale = 1.4}}, {0.3, "easeIn", {.scale = 1}}});
    showSlackerChoice();
}

void WorkerPlacementScreen::onUpdateAfterChildren(double millis)
{
    if (_workerInfo && _workerInfo->state() == WorkerInfo::WS_SLACKING_OFF && !_workerInfo->slackerTime()->finished())
        _profile->showTimeLeft(_workerInfo->slackerTime()->timeLeftInSeconds());
    WorkerScreen::onUpdateAfterChildren(millis);
}

void WorkerPlacementScreen::onSlackerReady()
{
    _profile->showSlackerReady();
    showChoices();
    if (!isOnTop())
        return;
    dismiss();
    SlackerQuestInfoScreen::open({.worker = _workerInfo, .opener = _openerSprite.lock()});
}

// Into storage, or away

void WorkerPlacementScreen::onStorageClick()
{
    if (!canBeStored(*_workerInfo))
        return explain(*_storageButton, reasonAgainstNap(*_workerInfo));
    if (!player()->hasRoomInWorkerStorage())
        return offerMoreRoom("workerStorage");
    DialogUtil::instance()->twoButtonConfirmation({.title = "STORE_WORKER_TITLE",
        .message = "STORE_WORKER_CONTENT",
        .accept = "YES",
        .cancel = "NO",
        .onAccept = method<&WorkerPlacementScreen::store>(this)});
}

void WorkerPlacementScreen::store()
{
    if (!canBeStored(*_workerInfo)) // The product got ready during the question.
        return;
    if (!player()->hasRoomInWorkerStorage())
        return offerMoreRoom("workerStorage");
    dismiss();
    storeWorker(_workerInfo);
}

void WorkerPlacementScreen::onBootClick()
{
    const auto boot = [this] {
        dismiss();
        sendWorkerAway(_workerInfo, "bootWorkerPlacement");
    };
    BootWorkerConfirmationDialog::open({.worker = _workerInfo->data(), .onConfirm = {this, boot}});
}

} // namespace zezuvuro
