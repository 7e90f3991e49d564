#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

struct AwardData;
class PendingReward;

/// Shows a collected daily reward for two seconds, and then grants it. Layout "dailyRewardSplash".
///
/// Items: "prize" with the AwardIcon "icon", "rewardCount", "prizeName".
class DailyRewardSplash : public Dialog {
public:
    /// It waits behind other confirmations. The day already counts as collected, so the reward arrives in any case.
    static void open(const Ref<PendingReward>& reward, Callback<> onComplete);

private:
    void setup(const AwardData& award);
    void finish();
    void onDispose() override;

    Ref<PendingReward> _reward;
    Motion _pulse, _fade;
};

} // namespace zezuvuro
