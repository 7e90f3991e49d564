#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpUnlocksDialog.h"
#include "zezuvuro/ui/dialog/levelUp/PlantUnlockDialog.h"

void zezuvuro::registerLevelUpClasses(base::ClassRegistry& classes)
{
    auto levelUp = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog.levelUp");
    levelUp.add<LevelUpRewardsDialog, Dialog>("LevelUpRewardsDialog");
    levelUp.add<LevelUpUnlocksDialog, Dialog>("LevelUpUnlocksDialog");
    levelUp.add<PlantUnlockDialog, Dialog>("PlantUnlockDialog");
}
