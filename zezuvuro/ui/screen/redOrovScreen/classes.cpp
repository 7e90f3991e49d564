#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerRedOrovClasses(base::ClassRegistry& /*classes*/) {}
