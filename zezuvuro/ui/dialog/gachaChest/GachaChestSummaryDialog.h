#pragma once

#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

struct AwardData;
class WaitingOverlay;

/// Shows all that a chest gave. If the chest was bought, offers to buy it again. Level-ups wait until it closes. Layout
/// "gachaChestSummaryDialog", which is also its name for tutorials.
///
/// Items: "gachaChestIcon", "title", "background.rewardContainer", "collectButton", "buyAgainButton" (see showPrice()),
/// "collectBesideBuyAgain" (where the first goes to make room for the second), "waitingOverlay". Keys: "cellsPerRow",
/// "cellSpacing".
class GachaChestSummaryDialog : public Dialog {
public:
    /// `onOpened` is called when the summary is on its layer, or has failed.
    static void open(PopupDialogs::OpenedChest opened, Callback<> onOpened);

    /// Does what waited for the player to see the awards, and empties `opened`: the notice of a full store, the
    /// collection's badge, and the level-ups.
    static void finishOpening(PopupDialogs::OpenedChest& opened);

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    const Ref<ButtonBase>& collectButton() const { return _collectButton; }
    const Ref<ButtonBase>& closeButton() const { return _closeButton; }

private:
    void setup(const PopupDialogs::OpenedChest& opened);
    void showAwards(const std::vector<Ref<AwardData>>& awards);
    void offerToBuyAgain();
    void onBuyAgainClick();
    void onClaimStarted();
    void onClaimComplete(Event& event);
    void onCloseClick() override;
    void onDispose() override;

    PopupDialogs::OpenedChest _opened;
    int _cellsPerRow = 3;
    double _cellSpacing = 0;
    Ref<ButtonBase> _collectButton;
    Ref<WaitingOverlay> _waitingOverlay;
};

} // namespace zezuvuro
