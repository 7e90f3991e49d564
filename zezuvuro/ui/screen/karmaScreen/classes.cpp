#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerKarmaClasses(base::ClassRegistry& /*classes*/) {}
