#include "zezuvuro/ui/screen/jobsScreen/JobsScreen.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ButtonGroup.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/UpgradeCompleteEventData.h"
#include "zezuvuro/rules/Shortfall.h"
#include "zezuvuro/ui/dialog/speedBuy/MissingItemsOffer.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/Vehicle.h"
#include "zezuvuro/ui/screen/jobsScreen/JobListItem.h"
#include "zezuvuro/ui/screen/jobsScreen/OrderPanel.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/OrdersScreenSelectorPanel.h"
#include "zezuvuro/ui/widget/VehicleMultipliers.h"

namespace zezuvuro {

namespace {

constexpr double eventHintSeconds = 2;
constexpr double usualStageHeight = 1280;
constexpr int rows = 3;
constexpr double maxRowGrowth = 90;
constexpr double maxNoteScale = 1; // Three fill the board's width.

Ref<JobList> jobs()
{
    return CoreEngine::playerInfo()->jobList();
}

Ref<VehicleInfo> vehicles()
{
    return CoreEngine::playerInfo()->vehicles();
}

Ref<Vehicle> vehicleOnMap()
{
    const Ref<HomeScreen> home = HomeScreen::current();
    return home ? home->vehicle() : nullptr;
}

bool isVehicleParked()
{
    const Ref<Vehicle> vehicle = vehicleOnMap();
    return vehicle ? vehicle->isParked() : jobs()->currentJobTime()->finished();
}

} // namespace

void JobsScreen::open()
{
    openScreen<JobsScreen>("jobsScreen", SCREEN_LAYER_SCREENS);
}

void JobsScreen::setupFromLayout(const Value& itemDescriptor)
{
    _largeScrollerProps = LayoutUtil::getValue(itemDescriptor, "jobScrollerLargeProps");
    _smallScrollerProps = LayoutUtil::getValue(itemDescriptor, "jobScrollerSmallProps");
    _noteTilts = LayoutUtil::getArrayValue(itemDescriptor, "noteTilts");
    _eventHintSettings = LayoutUtil::getValue(itemDescriptor, "eventHintSettings");
    FullScreen::setupFromLayout(itemDescriptor);
}

void JobsScreen::init()
{
    FullScreen::init();
    _jobsScroller = requireLayoutItem<ScrollingGridContainer>("board.jobsScroller");
    _vehicleHeader = requireLayoutItem<SpriteBase>("board.vehicleHeader");
    _orderPanel = requireLayoutItem<OrderPanel>("bottomContainer");
    _jobButtons = own(make<ButtonGroup>());
    bindTabs();

    onTap(*_orderPanel->doJobButton(), method<&JobsScreen::onDoJobClick>(this));
    onTap(*_orderPanel->instantCompleteButton(), method<&JobsScreen::onInstantCompleteClick>(this));
    onTap(*_orderPanel->trashButton(), method<&JobsScreen::onTrashClick>(this));
    _orderPanel->instantCompleteButton()->listen(
        ButtonBase::triggeredDisabled, method<&JobsScreen::onInstantCompleteDisabledClick>(this));
    nameForTutorials("doJob", _orderPanel->doJobButton());
    nameForTutorials("trash", _orderPanel->trashButton());
    nameForTutorials("close", _closeButton);

    globalEvents()->listen(Events::VEHICLE_CHANGED, method<&JobsScreen::showVehicle>(this));
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&JobsScreen::onUpgradeComplete>(this));
}

void JobsScreen::bindTabs()
{
    const auto tabs = requireLayoutItem<OrdersScreenSelectorPanel>("screenSelectorBar");
    const auto hint = requireLayoutItem<SpeechBubble>("tabSpeechBubble");
    tabs->setActiveButton(OrdersScreenSelectorPanel::ACTIVE_BUTTON_JOB_BOARD);
    tabs->setDispensarySpeechBubbleRef(hint);
    tabs->setBonusesSpeechBubbleRef(hint);
}

void JobsScreen::onPushed()
{
    if (const Ref<Vehicle> vehicle = vehicleOnMap())
        vehicle->loadPuppet();
    populateJobs();
    FullScreen::onPushed();
}

/// The vehicle comes back and tutorials set their flags while the screen is open.
void JobsScreen::onUpdateBeforeChildren(double millis)
{
    _orderPanel->setButtonStates(isVehicleParked());
    if (_vehicleHeader->visible())
        _vehicleHeader->requireLayoutItem<TextField>("expiryTime")
            ->setText(TimeUtils::countdownText(secondsLeft(vehicles()->currentRental())));
    FullScreen::onUpdateBeforeChildren(millis);
}

// The board

void JobsScreen::populateJobs()
{
    select(nullptr);
    _postIts.clear();
    _moreOrdersButton = nullptr;
    _jobsScroller->clear(Then::dispose);

    jobs()->updateBoard();
    for (const Ref<JobInfo>& job : std::vector(jobs()->list()))
        if (job->jobStatus() == JobInfo::JOB_STATUS_OPEN || job->jobStatus() == JobInfo::JOB_STATUS_DISPOSING)
            addPostIt("jobListItem", job);
    if (UpgradeData::getData("vehicle", vehicles()->vehicleLevel() + 1))
        addMoreOrdersButton();
    if (JobList::isEventSlotShown()) {
        for (auto cells = _postIts.size() + (_moreOrdersButton ? 1 : 0); cells < JobList::MAX_NORMAL_JOBS; ++cells)
            _jobsScroller->addChild(make<SpriteBase>());
        addPostIt("eventJobListItem", jobs()->eventJob());
    }
    showVehicle();
    selectFirstAvailableJob();
}

void JobsScreen::addPostIt(std::string_view layout, const Ref<JobInfo>& job)
{
    const auto postIt = buildLayout<JobListItem>(layout);
    postIt->setup(job);
    postIt->setTilt(toNumber(_noteTilts[_postIts.size() % _noteTilts.size()]));
    onTap(*postIt, {this, [this, tapped = postIt.get()] { onJobSelected(tapped); }});
    postIt->listen(ButtonBase::triggeredDisabled, method<&JobsScreen::onEmptyEventSlotTapped>(this));
    postIt->listen(JobListItem::ORDER_REPLACED, {this, [this, replaced = postIt.get()] {
                                                     if (!_selected || _selected == replaced)
                                                         select(replaced);
                                                 }});
    _jobButtons->addButton(postIt);
    _jobsScroller->addChild(postIt);
    _postIts.push_back(postIt);
}

void JobsScreen::addMoreOrdersButton()
{
    _moreOrdersButton = buildLayout<ButtonBase>("moreOrdersButton");
    onTap(*_moreOrdersButton, method<&JobsScreen::onMoreOrdersClick>(this));
    nameForTutorials("moreOrdersButton", _moreOrdersButton);
    _jobButtons->addButton(_moreOrdersButton);
    _jobsScroller->addChild(_moreOrdersButton);
    showUpgradeIcon();
}

void JobsScreen::showUpgradeIcon()
{
    if (_moreOrdersButton)
        _moreOrdersButton->requireLayoutItem<DisplayObject>("note.upgradeIcon")
            ->setVisible(
                CoreEngine::playerInfo()->upgradeInfo()->shouldShowUpgradeIcon(UpgradeBuildingIdentifier("vehicle")));
}

void JobsScreen::showVehicle()
{
    const Ref<VehicleData> vehicle = vehicles()->currentVehicle();
    _vehicleHeader->setVisible(vehicle->isRental());
    if (vehicle->isRental()) {
        _vehicleHeader->requireLayoutItem<AwardIcon>("vehicleIcon")->show("vehicle", vehicle->key());
        _vehicleHeader->requireLayoutItem<VehicleMultipliers>("multipliers")->show(*vehicle);
    }

    for (const Ref<JobListItem>& postIt : _postIts)
        postIt->showOrder();
    arrangeNotes();
}

/// The rows fill the board of any stage. What a very tall one has left lies above and below them.
void JobsScreen::arrangeNotes()
{
    const Value& props = vehicles()->currentVehicle()->isRental() ? _smallScrollerProps : _largeScrollerProps;
    const double usualHeight = toNumber(_largeScrollerProps["rowHeight"]);
    const double spareHeight = Corvex::properties().stageHeight() - usualStageHeight;
    const double growth = std::min(spareHeight / rows, maxRowGrowth);
    const double rowHeight = toNumber(props["rowHeight"]) + growth;
    const double scale = std::min(rowHeight / usualHeight, maxNoteScale);
    for (const Ref<JobListItem>& postIt : _postIts)
        postIt->getLayoutItem("note")->setScale(scale);
    if (_moreOrdersButton)
        _moreOrdersButton->getLayoutItem("note")->setScale(scale);
    const double spareAbove = std::max(0.0, growth + spareHeight - rows * growth) / 2;
    _jobsScroller->setY(toNumber(props["y"]) + std::floor(spareAbove));
    _jobsScroller->setRowHeight(std::floor(rowHeight));
    _jobsScroller->scrollTo(ScrollingContainer::unchanged, _jobsScroller->paddingTop(), false);
}

void JobsScreen::onResize()
{
    FullScreen::onResize();
    arrangeNotes();
}

void JobsScreen::onUpgradeComplete(Event& event)
{
    const auto upgrade = event.data().as<UpgradeCompleteEventData>();
    if (upgrade && upgrade->subType == "vehicle" && isOpen())
        populateJobs();
    showUpgradeIcon();
}

// The selection

void JobsScreen::select(const Ref<JobListItem>& postIt)
{
    if (const Ref<JobListItem> before = std::exchange(_selected, postIt))
        before->setSelected(false);
    const Ref<JobInfo> job = selectedJob();
    if (!job)
        return _orderPanel->clear();
    postIt->setSelected(true);
    _orderPanel->showOrder(job);
    _orderPanel->setButtonStates(isVehicleParked());
    playEffect(ZeZuvuroSounds::selectOrder);
}

void JobsScreen::selectFirstAvailableJob()
{
    const auto canDeliver = [](const Ref<JobListItem>& postIt) {
        return postIt->hasOpenOrder() && postIt->jobInfo()->canComplete(*CoreEngine::playerInfo());
    };
    auto first = std::ranges::find_if(_postIts, canDeliver);
    if (first == _postIts.end())
        first = std::ranges::find_if(_postIts, [](const auto& postIt) { return postIt->hasOpenOrder(); });
    select(first == _postIts.end() ? nullptr : *first);
}

Ref<JobInfo> JobsScreen::selectedJob() const
{
    return _selected && _selected->hasOpenOrder() ? _selected->jobInfo() : nullptr;
}

void JobsScreen::onJobSelected(const Ref<JobListItem>& postIt)
{
    select(postIt);
    if (!postIt->hasOpenOrder())
        offerSpeedUp(postIt->jobInfo());
}

void JobsScreen::onEmptyEventSlotTapped()
{
    select(nullptr);
    _orderPanel->showEmptyEventSlot();
    playEffect(ZeZuvuroSounds::selectOrder);
}

void JobsScreen::offerSpeedUp(const Ref<JobInfo>& job)
{
    SpeedUpOffer::open({.countdown = job->disposalTime(),
                           .totalSeconds = job->trashSeconds(),
                           .minPrice = job->trashSpeedUpCost(),
                           .video = VideoCut::ofKind("JobBoard", "jobScreenSpeedUp"),
                           .title = "DIALOG_SPEND_ZIZAZUVI_TITLE",
                           .content = "SPEND_ZIZAZUVI_SPEEDUP_JOB",
                           .button = "SPEED_UP",
                           .source = "speedUpJob",
                           .itemName = job->character,
                           .finish = method<&JobInfo::disposalRush>(job)},
        {.onBought = {this, [] { sendAnalytic(make<QuentaActionEvent>("speedUpJob", "jobScreen")); }},
            .onClosed = method<&JobsScreen::onSpeedUpClosed>(this)});
}

/// If the wait is over, the post-it stays selected for its new order.
void JobsScreen::onSpeedUpClosed()
{
    if (_selected && !_selected->hasOpenOrder() && _selected->jobInfo()->disposalTime()->timeLeftInMillis() > 0)
        selectFirstAvailableJob();
}

// The buttons

void JobsScreen::onDoJobClick()
{
    const Ref<JobInfo> job = selectedJob();
    if (!job || !job->canComplete(*CoreEngine::playerInfo()))
        return;
    dismiss();
    jobs()->deliver(job, {});
}

void JobsScreen::onInstantCompleteClick()
{
    const Ref<JobInfo> job = selectedJob();
    if (!job)
        return;
    std::vector<InputResourceData> costs;
    for (const auto& [item, quantity] : job->requirements)
        costs.emplace_back(RewardType("stash"), item, quantity);
    const Shortfall shortfall(costs);
    JobList::Purchase purchase{.zizazuviSpent = shortfall.price()};
    for (const InputResourceData& missing : shortfall.missing())
        purchase.missingItems.push_back({missing.item, toInt32(missing.quantity)});

    const auto deliver = [this, job, purchase] {
        dismiss();
        jobs()->deliver(job, purchase);
    };
    MissingItemsOffer::open({.costs = costs,
        .isOpen = [job] { return job->jobStatus() == JobInfo::JOB_STATUS_OPEN; },
        .source = "instant complete job",
        .subSource = job->character,
        .onBought = {this, deliver},
        .content = "BUY_MISSING_ITEMS_CONTENT"});
}

void JobsScreen::onInstantCompleteDisabledClick()
{
    const auto hint = requireLayoutItem<SpeechBubble>("bottomContainer.instantCompleteSpeechBubble");
    if (const Ref<JobInfo> job = selectedJob(); !job || !job->isEventJob() || hint->isShowing())
        return;
    hint->show({}, _eventHintSettings);
    delayCall(eventHintSeconds, {hint, [bubble = hint.get()] { bubble->hide(); }});
}

void JobsScreen::onTrashClick()
{
    const Ref<JobInfo> job = selectedJob();
    if (!job)
        return;
    jobs()->trash(job);
    playEffect(ZeZuvuroSounds::trashOrder);
    selectFirstAvailableJob();
}

void JobsScreen::onMoreOrdersClick()
{
    if (!isVehicleParked())
        return DialogUtil::instance()->oneButtonConfirmation(
            {.title = "JOBSCREEN_NO_VAN_TITLE", .message = "JOBSCREEN_NO_VAN_CONTENT"});
    UpgradeDialog::showDialog(UpgradeOrder{.identifier = make<UpgradeBuildingIdentifier>("vehicle"),
        .onConfirm = method<&JobsScreen::onUpgradeConfirm>(this)});
}

void JobsScreen::onUpgradeConfirm()
{
    dismiss();
    jobs()->completeJob(JobList::Pay::now);
}

} // namespace zezuvuro
