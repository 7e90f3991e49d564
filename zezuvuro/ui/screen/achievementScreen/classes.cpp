#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementListItem.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementScreen.h"

void zezuvuro::registerAchievementClasses(base::ClassRegistry& classes)
{
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.achievementScreen");
    package.add<AchievementScreen, ScreenBase>("AchievementScreen");
    package.add<AchievementListItem, SpriteBase>("AchievementListItem");
}
