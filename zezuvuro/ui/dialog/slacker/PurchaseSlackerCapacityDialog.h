#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Sells the population that is missing for the next step of the slacker capacity, once, and closes after a sparkle.
///
/// Layout "purchaseSlackerCapacityDialog". Items: "speechBubbleText", the PriceButton "buyButton", and
/// "slackerButtonIcon" with "capacity" and "sparkleContainer".
class PurchaseSlackerCapacityDialog : public Dialog {
public:
    static void open();

private:
    void setup();
    void showCapacity();
    void buy();
};

} // namespace zezuvuro
