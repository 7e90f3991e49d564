#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerConditionClasses(base::ClassRegistry& /*classes*/) {}
