#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/gizmoDialogs/GizmoDialogs.h"

void zezuvuro::registerGizmoDialogClasses(base::ClassRegistry& classes)
{
    auto gizmos = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog.gizmoDialogs");
    gizmos.add<GizmoContraptionDialog, Dialog>("GizmoContraptionDialog");
    gizmos.add<GizmoInfoDialog, Dialog>("GizmoInfoDialog");
    gizmos.add<GizmoRepeaterDialog, Dialog>("GizmoRepeaterDialog");
}
