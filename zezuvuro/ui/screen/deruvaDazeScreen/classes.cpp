#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerDeruvaDazeClasses(base::ClassRegistry& /*classes*/) {}
