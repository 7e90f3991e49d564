#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"

void zezuvuro::registerLevelUpClasses(base::ClassRegistry& classes)
{
    auto levelUp = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog.levelUp");
    levelUp.add<LevelUpRewardsDialog, ScreenBase>("LevelUpRewardsDialog");
}
