#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerGrowOpClasses(base::ClassRegistry& /*classes*/) {}
