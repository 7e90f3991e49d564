#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerJobsScreenClasses(base::ClassRegistry& /*classes*/) {}
