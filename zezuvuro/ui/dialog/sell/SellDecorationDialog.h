#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

struct DecorationData;
class ValueSelector;

/// Asks how many of a stored decoration to sell for coins and experience, and does it.
///
/// Layout "sellDecorationDialog". Items: "stage.figure" (a MapItemFigure), "rewardsBackground" with "sellValueText" and
/// "expRewardText", "trashItemValueSelector", "sellButton", "closeButton".
class SellDecorationDialog : public Dialog {
public:
    struct Request {
        Ref<DecorationData> decoration;
        int totalQuantity = 1;
        Callback<> onSold = {};
    };
    static void open(Request request);

    void init() override;

private:
    void setup(const Request& request);
    void showRewards();
    void sell(const Callback<>& onSold);

    Ref<DecorationData> _decoration;
    Ref<ValueSelector> _amount;
};

} // namespace zezuvuro
