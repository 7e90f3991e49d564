#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerNewsClasses(base::ClassRegistry& /*classes*/) {}
