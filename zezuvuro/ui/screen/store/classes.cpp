#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerStoreClasses(base::ClassRegistry& /*classes*/) {}
