#pragma once

#include "zezuvuro/data/serialization/jobs/JobInfo.h"
#include "zezuvuro/ui/widget/buttons/AnimatedButton.h"

namespace zezuvuro {

/// A post-it of the jobs screen: what an order pays, and a tick if the stash has all that it needs. For a trashed order
/// it shows the wait, and then by itself the order that comes in its place.
///
/// Layout "jobListItem". Items, all in "note": the papers "postIt", "selectedPostIt" and optionally "disabledPostIt";
/// "coinContainer" and "expContainer", each with "rewardText" and "multiplierText"; "checkmark"; "timerContainer" with
/// "timerText"; "debugText".
class JobListItem : public AnimatedButton {
public:
    /// Dispatched on the post-it when it has taken over the new order.
    static constexpr const char* ORDER_REPLACED = "ORDER_REPLACED";

    void init() override;
    /// Without an order the post-it is disabled.
    void setup(const Ref<JobInfo>& job);
    const Ref<JobInfo>& jobInfo() const { return _job; }
    bool hasOpenOrder() const { return _job && !_job->isTrashed(); }
    /// Shows the order's present state, and the current vehicle's multipliers.
    void showOrder();
    void setTilt(double degrees);

    void setSelected(bool isSelected) override;
    void onUpdateAfterChildren(double millis) override;

protected:
    Ref<SpriteBase> _note;

private:
    void showReward(std::string_view id, int reward, double multiplier);
    void showTimeLeft();
    std::string debugText() const;
    void onReplaced(Event& event);

    Ref<JobInfo> _job;
};

/// The post-it of the event slot. Layout "eventJobListItem", whose item "note.glowOutline" pulses behind an open order.
class EventJobListItem : public JobListItem {
public:
    static constexpr double GLOW_TIME = 0.6;

    void init() override;
};

} // namespace zezuvuro
