#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/system/LostConnectionDialog.h"
#include "zezuvuro/ui/dialog/system/ReconnectDialog.h"

void zezuvuro::registerSystemDialogClasses(base::ClassRegistry& classes)
{
    auto dialog = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog");
    dialog.add<LostConnectionDialog, GenericDialog>("LostConnectionDialog");
    dialog.add<ReconnectDialog, DialogBase>("ReconnectDialog");
}
