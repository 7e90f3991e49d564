#pragma once

#include "zezuvuro/ui/screen/FullScreen.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

struct AwardData;
class PendingReward;

/// Presents one award over the whole screen. A tap or the back key grants it and frees the screen; the award flies to
/// the HUD by itself. A second after it has landed, and after the level-up that it may have brought, the global
/// EVENT_SINLGE_AWARD_DIALOG_CLOSED is dispatched.
///
/// Layout "singleAwardDialog". Items: "skipButton", and in "show": "title", "prizeName", "amount",
/// "prizeHolder.awardDisplay".
class SingleAwardDialog : public FullScreen {
public:
    static constexpr std::string_view TARGET_LAYER = SCREEN_LAYER_SCREENS_OVERLAY;

    struct Request {
        Ref<AwardData> award;
        std::string title = "SINGLE_AWARD_DIALOG_TITLE"; ///< A text id or a finished text.
        /// Runs at the tap in place of the dialog's own grant, which takes source and sub-source from the award.
        Callback<> onAwardGiven = {};
    };
    /// If the dialog cannot be opened, the award is handed over without it.
    static ScreenHandle open(Request request);

    SingleAwardDialog() : FullScreen(HudState::rewards) {}

    void init() override;
    void onInComplete() override;

private:
    void setupAward(const Request& request);
    void onCloseClick() override;
    void onDispose() override;

    Request _request;           // Empty once the award is claimed.
    Ref<PendingReward> _reward; // Unless the caller grants the award.
    bool _isHudHiddenBelow = false;
    Motion _pulse;
};

} // namespace zezuvuro
