#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerDispensaryClasses(base::ClassRegistry& /*classes*/) {}
