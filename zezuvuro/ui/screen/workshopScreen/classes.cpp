#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerWorkshopClasses(base::ClassRegistry& /*classes*/) {}
