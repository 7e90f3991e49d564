#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/stashScreen/StashListItem.h"
#include "zezuvuro/ui/screen/stashScreen/StashScreen.h"

void zezuvuro::registerStashClasses(base::ClassRegistry& classes)
{
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.stashScreen");
    package.add<StashScreen, ScreenBase>("StashScreen");
    package.add<StashListItem, SpriteBase>("StashListItem");
}
