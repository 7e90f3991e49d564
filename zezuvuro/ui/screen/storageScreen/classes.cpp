#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/storageScreen/DecorationsStorageListItem.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"
#include "zezuvuro/ui/screen/storageScreen/WorkersStorageListItem.h"

void zezuvuro::registerStorageClasses(base::ClassRegistry& classes)
{
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.storageScreen");
    package.add<StorageScreen, ScreenBase>("StorageScreen");
    package.add<WorkersStorageListItem, SpriteBase>("WorkersStorageListItem");
    package.add<DecorationsStorageListItem, SpriteBase>("DecorationsStorageListItem");
}
