#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

using namespace corvex;

struct AwardData;

/// The amount of a daily reward in at most five characters and a sign: "*9,999", "*10k".
std::string dailyRewardCountText(int quantity);

/// One day of the calendar. Layouts "dailyRewardItem" and, for the seventh day, "finalRewardItem".
///
/// Items: "dayCount", "rewardCount", "icon" (an AwardIcon), "pack" (the closed case), "today", and "sparkle" (a
/// PuppetView); those that are not final also have "collected" and "checkmark".
class DailyRewardItem : public SpriteBase {
public:
    enum class Standing { collected, today, toCome };

    /// The final day shows its reward from the start. Today's case opens after a moment.
    void setRewardData(const Ref<AwardData>& award, int day, Standing standing);

private:
    void showReward();
    void reveal();

    Ref<AwardData> _award;
    bool _isFinal = false;
    Motion _iconPop, _countFade;
};

} // namespace zezuvuro
