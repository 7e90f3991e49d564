#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerSupplyClasses(base::ClassRegistry& /*classes*/) {}
