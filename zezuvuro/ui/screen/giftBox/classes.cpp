#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerGiftBoxClasses(base::ClassRegistry& /*classes*/) {}
