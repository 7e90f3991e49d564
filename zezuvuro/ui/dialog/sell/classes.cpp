#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerSellClasses(base::ClassRegistry& /*classes*/) {}
