#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerCardDialogClasses(base::ClassRegistry& /*classes*/) {}
