#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerGachaChestClasses(base::ClassRegistry& /*classes*/) {}
