#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerWorkerClasses(base::ClassRegistry& /*classes*/) {}
