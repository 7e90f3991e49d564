#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Celebrates that the population has made room for more slackers: the capacity ticks up with a pulse.
///
/// Layout "slackerCapacityIncreaseDialog". Items: "currentSlackerNumText", "slackerCapacityText", "sparkleContainer".
class SlackerCapacityIncreaseDialog : public Dialog {
public:
    static void open(Callback<> onClosed = {});

    void onInComplete() override;

private:
    void setup(Callback<> onClosed);
    void showNewCapacity();

    int _newCapacity = 0;
};

/// Lets an item swell and settle once, in a second.
void pulseOnce(const Ref<SpriteBase>& item);

} // namespace zezuvuro
