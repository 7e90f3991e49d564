#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/AccountDeleteConfirmDialog.h"
#include "zezuvuro/ui/dialog/AccountDeleteDoneDialog.h"
#include "zezuvuro/ui/dialog/AccountDeleteInProgressDialog.h"
#include "zezuvuro/ui/dialog/ChoiceDialog.h"
#include "zezuvuro/ui/dialog/LostConnectionDialog.h"
#include "zezuvuro/ui/dialog/ReconnectDialog.h"

void zezuvuro::registerDialogClasses(base::ClassRegistry& classes)
{
    auto dialog = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog");
    dialog.add<GenericDialog, DialogBase>("GenericDialog");
    dialog.add<ChoiceDialog, DialogBase>("ChoiceDialog");
    dialog.add<LostConnectionDialog, GenericDialog>("LostConnectionDialog");
    dialog.add<ReconnectDialog, DialogBase>("ReconnectDialog");
    dialog.add<AccountDeleteConfirmDialog, GenericDialog>("AccountDeleteConfirmDialog");
    dialog.add<AccountDeleteInProgressDialog, DialogBase>("AccountDeleteInProgressDialog");
    dialog.add<AccountDeleteDoneDialog, DialogBase>("AccountDeleteDoneDialog");
}
