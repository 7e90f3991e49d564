#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerUpgradeClasses(base::ClassRegistry& /*classes*/) {}
