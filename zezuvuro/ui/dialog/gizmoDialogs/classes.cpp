#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerGizmoDialogClasses(base::ClassRegistry& /*classes*/) {}
