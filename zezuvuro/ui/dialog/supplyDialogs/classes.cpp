#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/supplyDialogs/BootWorkerConfirmationDialog.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyMeter.h"

void zezuvuro::registerSupplyClasses(base::ClassRegistry& classes)
{
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog.supplyDialogs");
    package.add<AbstractSupplyDialog, Dialog>("AbstractSupplyDialog");
    package.add<ContraptionSupplyDialog, AbstractSupplyDialog>("ContraptionSupplyDialog");
    package.add<GizmoSupplyDialog, AbstractSupplyDialog>("GizmoSupplyDialog");
    package.add<WorkerSupplyDialog, AbstractSupplyDialog>("WorkerSupplyDialog");
    package.add<SupplyMeter, SpriteBase>("SupplyMeter");
    package.add<BootWorkerConfirmationDialog, Dialog>("BootWorkerConfirmationDialog");
}
