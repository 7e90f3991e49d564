#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxInfoDialog.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxRewardDialog.h"

void zezuvuro::registerMysteryBoxClasses(base::ClassRegistry& classes)
{
    auto dialog = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog");
    dialog.add<MysteryBoxInfoDialog, Dialog>("MysteryBoxInfoDialog");
    dialog.add<MysteryBoxRewardDialog, Dialog>("MysteryBoxRewardDialog");
}
