#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/upgrade/MaterialListItem.h"
#include "zezuvuro/ui/dialog/upgrade/NoUpgradeAvailableDialog.h"
#include "zezuvuro/ui/dialog/upgrade/RunningUpgradeTimer.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeFooter.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradePanel.h"
#include "zezuvuro/ui/widget/CellInset.h"

void zezuvuro::registerUpgradeClasses(base::ClassRegistry& classes)
{
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog");
    package.add<UpgradeDialog, Dialog>("UpgradeDialog");
    package.add<NoUpgradeAvailableDialog, Dialog>("NoUpgradeAvailableDialog");
    package.add<UpgradePanel, SpriteBase>("UpgradePanel");
    package.add<MaterialListItem, SpriteBase>("MaterialListItem");
    package.add<RunningUpgradeTimer, SpriteBase>("RunningUpgradeTimer");
    package.add<UpgradeFooter, SpriteBase>("UpgradeFooter");
    package.add<CellInset, SpriteBase>("CellInset");
}
