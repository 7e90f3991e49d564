#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerWidgetClasses(base::ClassRegistry& /*classes*/) {}
