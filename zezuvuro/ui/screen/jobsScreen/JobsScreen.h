#pragma once

#include "zezuvuro/ui/screen/FullScreen.h"

namespace corvex {
class ButtonGroup;
class ScrollingGridContainer;
} // namespace corvex

namespace zezuvuro {

class JobInfo;
class JobListItem;
class OrderPanel;

/// The own player's orders as post-its. The selected one can be delivered, filled up with zizazuvi, or trashed; a tap
/// on a trashed one offers to end its wait. The rules are JobList's.
///
/// Layout "jobsScreen". Items: "screenSelectorBar", the OrderPanel "bottomContainer" (with
/// "instantCompleteSpeechBubble"), "tabSpeechBubble", and "board" with "jobsScroller" and "vehicleHeader" (with
/// "vehicleIcon", "multipliers" and "expiryTime"). Keys: "jobScrollerLargeProps" and, for when the header shows,
/// "jobScrollerSmallProps": {y, rowHeight} on a stage of 1280. Notes grow and shrink with the row. "noteTilts": degrees
/// for each cell.
/// "eventHintSettings": of the speech bubble.
///
/// Tutorials know "doJob", "trash", "close" and "moreOrdersButton".
class JobsScreen : public FullScreen {
public:
    static void open();

    JobsScreen() : FullScreen(HudState::slidersOnly) {}
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void onPushed() override;
    void onUpdateBeforeChildren(double millis) override;

protected:
    void onResize() override;

private:
    void bindTabs();
    void populateJobs();
    void addPostIt(std::string_view layout, const Ref<JobInfo>& job);
    void addMoreOrdersButton();
    void showUpgradeIcon();
    void showVehicle();
    void arrangeNotes();

    /// Null clears the selection.
    void select(const Ref<JobListItem>& postIt);
    void selectFirstAvailableJob();
    /// Null unless the selected post-it has an open order.
    Ref<JobInfo> selectedJob() const;
    void onJobSelected(const Ref<JobListItem>& postIt);
    void onEmptyEventSlotTapped();
    void offerSpeedUp(const Ref<JobInfo>& job);
    void onSpeedUpClosed();

    void onDoJobClick();
    void onInstantCompleteClick();
    void onInstantCompleteDisabledClick();
    void onTrashClick();
    void onMoreOrdersClick();
    void onUpgradeConfirm();
    void onUpgradeComplete(Event& event);

    Value _largeScrollerProps;
    Value _smallScrollerProps;
    Value _noteTilts;
    Value _eventHintSettings;

    Ref<ScrollingGridContainer> _jobsScroller;
    Ref<SpriteBase> _vehicleHeader;
    Ref<OrderPanel> _orderPanel;
    Ref<ButtonGroup> _jobButtons;
    std::vector<Ref<JobListItem>> _postIts;
    Ref<JobListItem> _selected;
    Ref<ButtonBase> _moreOrdersButton; // Null at the van's last level.
};

} // namespace zezuvuro
