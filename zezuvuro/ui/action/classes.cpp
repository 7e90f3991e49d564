#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerActionClasses(base::ClassRegistry& /*classes*/) {}
