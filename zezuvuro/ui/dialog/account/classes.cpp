#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteConfirmDialog.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteDoneDialog.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteInProgressDialog.h"

void zezuvuro::registerAccountClasses(base::ClassRegistry& classes)
{
    auto dialog = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog");
    dialog.add<AccountDeleteConfirmDialog, GenericDialog>("AccountDeleteConfirmDialog");
    dialog.add<AccountDeleteInProgressDialog, DialogBase>("AccountDeleteInProgressDialog");
    dialog.add<AccountDeleteDoneDialog, DialogBase>("AccountDeleteDoneDialog");
}
