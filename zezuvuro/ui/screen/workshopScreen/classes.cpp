#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/workshopScreen/WorkshopScreen.h"
#include "zezuvuro/ui/screen/workshopScreen/WorkshopUpgradeListItem.h"

void zezuvuro::registerWorkshopClasses(base::ClassRegistry& classes)
{
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.workshopScreen");
    package.add<WorkshopScreen, ScreenBase>("WorkshopScreen");
    package.add<WorkshopUpgradeListItem, SpriteBase>("WorkshopUpgradeListItem");
}
