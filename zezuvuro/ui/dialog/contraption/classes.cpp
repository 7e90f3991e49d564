#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerContraptionClasses(base::ClassRegistry& /*classes*/) {}
