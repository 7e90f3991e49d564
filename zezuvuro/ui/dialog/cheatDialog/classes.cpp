#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerCheatClasses(base::ClassRegistry& /*classes*/) {}
