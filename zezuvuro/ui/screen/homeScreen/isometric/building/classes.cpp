#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerBuildingTileClasses(base::ClassRegistry& /*classes*/) {}
