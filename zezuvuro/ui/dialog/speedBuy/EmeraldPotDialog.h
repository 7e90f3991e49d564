#pragma once

#include "zezuvuro/core/ads/IAdPlacement.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

class NineSliceProgressTimer;

/// Shows how long the emerald pots still work, and offers a video for more time. The dialog closes as the video starts.
///
/// Layout "emeraldPotDialog". Items: "bonusTimeLeft.progressTimer", "confirmButton", "closeButton".
class EmeraldPotDialog : public Dialog, public IAdPlacement {
public:
    /// The opener grants the reward. Both are called after the dialog has gone.
    struct Request {
        Callback<> onWatched;
        Callback<> onClosedEarly = {};
    };
    static void open(Request request);

    std::string_view placement() const override { return "emeraldPot"; }

    void init() override;
    void onUpdateAfterChildren(double millis) override;

private:
    void setupAdWatchButton(const Request& request);
    void updateAdWatchButton();
    void showTimeLeft();

    Ref<NineSliceProgressTimer> _timer;
};

} // namespace zezuvuro
