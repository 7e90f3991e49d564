#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/dispensaryScreen/CreateSaleDialog.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensarySlot.h"

void zezuvuro::registerDispensaryClasses(base::ClassRegistry& classes)
{
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.dispensaryScreen");
    package.add<DispensaryScreen, ScreenBase>("DispensaryScreen");
    package.add<DispensarySlot, SpriteBase>("DispensarySlot");
    package.add<CreateSaleDialog, ScreenBase>("CreateSaleDialog");
}
