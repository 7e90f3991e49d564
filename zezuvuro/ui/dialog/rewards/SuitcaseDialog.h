#pragma once

#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

struct AwardData;
class RewardDelivery;

/// Hands over zizazuvi in a suitcase: it drops in, waits for a tap, and springs open. The dialog closes by itself when
/// all have flown to the HUD. Layout "suitcaseDialog".
///
/// Items: "title", "content", "confirmButton", the PuppetView "rays.sparkles", and "suitcaseContainer" with the
/// pictures "closed" and "open". Key: "dropHeight".
class SuitcaseDialog : public Dialog {
public:
    static void open(const PopupDialogs::Gift& gift);

    /// The zizazuvi that each flight carries: about ten equal amounts, and the remainder.
    static std::vector<int> splitIntoFlights(int quantity);

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

private:
    void setRewards(PopupDialogs::Gift gift);
    void dropIn();
    void onSuitcaseDropInComplete();
    void onConfirmClick() override;
    void onSuitcaseOpen();
    void sendRewardUp();
    void give(const Ref<AwardData>& award);
    void onFloatingRewardHit();
    void closeSuitcaseDialog();
    void onDispose() override;

    Ref<RewardDelivery> _delivery;
    Callback<> _onClose;
    double _dropHeight = 0;
    int _flyingRewards = 0;
    Ref<SpriteBase> _suitcase;
    Motion _motion;
};

} // namespace zezuvuro
