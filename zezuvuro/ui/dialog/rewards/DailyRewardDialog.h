#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

struct AwardData;

/// The calendar of the player's seven daily rewards. Its one button marks today's as collected, and leads on to the
/// DailyRewardSplash, which grants it. Layout "dailyRewardDialog".
///
/// Items: "rewardContent" (a grid for six days), "finalRewardContent", "rewardButton".
class DailyRewardDialog : public Dialog {
public:
    /// `onComplete` is called once: after the grant, or when there is nothing to show.
    static void open(Callback<> onComplete);

    void init() override;

private:
    void setup(const std::vector<Ref<AwardData>>& rewards, int position);
    void onConfirmClick() override;

    Ref<AwardData> _todaysAward; // Null once it is collected.
    Motion _fade;
};

} // namespace zezuvuro
