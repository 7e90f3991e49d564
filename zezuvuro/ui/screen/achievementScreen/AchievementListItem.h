#pragma once

#include "zezuvuro/data/serialization/quests/AchievementInfo.h"
#include "zezuvuro/ui/flow/openScreen.h"

namespace zezuvuro {

/// An achievement's row. It shows the first tier whose reward has not been claimed, and a trophy for each tier.
///
/// Layout "achievementListItem". Children: "achievementIcon", "achievementTitle", "prize", "trophyIconContainer1" to
/// "trophyIconContainer5", and one group for each state: "underWay" with "progressBar" and "progress", "reached" with
/// "progress" and "claimButton", and "complete".
class AchievementListItem : public SpriteBase {
public:
    void init() override;

    void setupActiveItem(const Ref<AchievementInfo>& achievement);
    void setupCompleteItem(const AchievementData& definition);

private:
    void refresh();
    void showState(std::string_view group);
    void showGoal(const ZeZuvuroCondition& condition);
    void setTrophyIcons(int tierCount, int claimedCount);
    void onClaim();

    Ref<AchievementInfo> _achievement;
    ScreenHandle _awardDialog;
};

} // namespace zezuvuro
