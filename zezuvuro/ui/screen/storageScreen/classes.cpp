#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerStorageClasses(base::ClassRegistry& /*classes*/) {}
