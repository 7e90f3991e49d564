#pragma once

#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

namespace zezuvuro {

/// How long the own rented vehicle stays: green, and red from its warning time on. It follows the rental by itself, and
/// is hidden while none runs.
///
/// Layout "rentalTimer". Items: those of a ProgressTimer, and the AwardIcon "vehicleIcon".
class RentalTimer : public ProgressTimer {
public:
    static constexpr Color RUNNING_COLOR = 0x3CF967;
    static constexpr Color WARNING_COLOR = 0xE31414;

    void init() override;
    /// Its building decides: it is not wanted at first, and not on a visited farm.
    void setWanted(bool isWanted);
    void onUpdateBeforeChildren(double millis) override;

private:
    void showRental();

    bool _isWanted = false;
    int _shownVehicleId = 0;
};

} // namespace zezuvuro
