#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerStashClasses(base::ClassRegistry& /*classes*/) {}
