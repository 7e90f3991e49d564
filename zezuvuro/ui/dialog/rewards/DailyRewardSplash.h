#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/hud/Motion.h"

namespace zezuvuro {

struct AwardData;

/// Shows a collected daily reward for two seconds, and then grants it. Layout "dailyRewardSplash".
///
/// Items: "prize" with the AwardIcon "icon", "bgRays", "rewardCount".
class DailyRewardSplash : public Dialog {
public:
    /// It waits behind other confirmations. Saving is blocked until the grant, since the day already counts as
    /// collected. If the splash cannot be opened, the reward is granted without it.
    static void open(const Ref<AwardData>& award, Callback<> onComplete);

private:
    void setup(const Ref<AwardData>& award);
    void spreadRays();
    void finish();
    void onDispose() override;

    Ref<AwardData> _award;
    Ref<Hold> _saveBlock;
    Motion _motion;
};

} // namespace zezuvuro
