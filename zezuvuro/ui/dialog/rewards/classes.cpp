#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardItem.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardSplash.h"
#include "zezuvuro/ui/dialog/rewards/OddsListDialog.h"
#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/SingleAwardDialog.h"
#include "zezuvuro/ui/dialog/rewards/SuitcaseDialog.h"

void zezuvuro::registerRewardClasses(base::ClassRegistry& classes)
{
    auto dialog = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog");
    dialog.add<DailyRewardDialog, Dialog>("DailyRewardDialog");
    dialog.add<DailyRewardItem, SpriteBase>("DailyRewardItem");
    dialog.add<DailyRewardSplash, Dialog>("DailyRewardSplash");
    dialog.add<OddsListDialog, Dialog>("OddsListDialog");
    dialog.add<OddsListItem, SpriteBase>("OddsListItem");
    dialog.add<RewardDialog, Dialog>("RewardDialog");
    dialog.add<RewardListItem, SpriteBase>("RewardListItem");
    dialog.add<SingleAwardDialog, ScreenBase>("SingleAwardDialog");
    dialog.add<SuitcaseDialog, Dialog>("SuitcaseDialog");
}
