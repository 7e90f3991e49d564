#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerSpeedBuyClasses(base::ClassRegistry& /*classes*/) {}
