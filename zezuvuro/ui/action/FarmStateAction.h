#pragma once

#include "zezuvuro/ui/action/FlowActions.h"

namespace zezuvuro {

/// Asks the farm what is done already, so that a lesson that was interrupted does not give or say it again. Holds if
/// the answer is yes.
///
/// | state | subject |
/// | --- | --- |
/// | "orderOnBoard" | a customer whose order can be delivered |
/// | "orderInVehicle" | a customer whose order is on its way, or whose payment waits |
/// | "upgradeRunning" | a building or equipment; without one, any |
/// | "freeChestTaken" | a chest's product; until the next one is free |
class FarmStateAction : public GateAction {
public:
    explicit FarmStateAction(std::string state = "", std::string subject = "");

private:
    bool holds() const override;

    std::string _state;
    std::string _subject;
};

} // namespace zezuvuro
