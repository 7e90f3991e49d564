#pragma once

#include "zezuvuro/ui/screen/FullScreen.h"

namespace zezuvuro {

/// The player's achievements: first those with a reward to claim, last the completed ones. Rows keep their places while
/// the screen is open.
///
/// Layout "achievementScreen". Items: "subTitle", "scroller", and in "player": "portrait", "levelDisplay".
class AchievementScreen : public FullScreen {
public:
    /// Does nothing while one is open or opening.
    static void open();

    void init() override;

private:
    void refreshAchievements();
    void showProgress();
};

} // namespace zezuvuro
