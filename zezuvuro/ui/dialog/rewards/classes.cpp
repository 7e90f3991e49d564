#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"

void zezuvuro::registerRewardClasses(base::ClassRegistry& classes)
{
    auto dialog = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog");
    dialog.add<RewardDialog, GenericDialog>("RewardDialog");
}
