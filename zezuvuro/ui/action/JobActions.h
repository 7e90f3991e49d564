#pragma once

#include "corvex/core/action/EventActions.h"
#include "zezuvuro/ui/action/ScriptAction.h"

namespace zezuvuro {

class JobInfo;

/// Puts an order on the job board. `requirements` is a list of {"item", "quantity"}.
class CreateJobAction : public InstantAction {
public:
    explicit CreateJobAction(
        const Value& requirements = nullptr, int expReward = 0, int coinReward = 0, std::string character = "");

protected:
    Ref<JobInfo> makeJob() const;

private:
    void perform() override;

    Value _requirements;
    int _expReward;
    int _coinReward;
    std::string _character;
};

/// Delivers such an order at once, without the board and the vehicle.
class FakeJobAction : public CreateJobAction {
public:
    using CreateJobAction::CreateJobAction;

private:
    void perform() override;
};

/// Waits until the vehicle is back from its delivery. If it is not on one, that is in the next tick.
class WaitForVehicleReturnedAction : public WaitForEventAction {
public:
    WaitForVehicleReturnedAction();

    void start() override;

private:
    void onParked();
};

} // namespace zezuvuro
