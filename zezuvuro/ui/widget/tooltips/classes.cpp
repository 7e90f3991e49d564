#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerTooltipClasses(base::ClassRegistry& /*classes*/) {}
