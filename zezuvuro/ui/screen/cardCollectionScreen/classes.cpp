#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerCardCollectionClasses(base::ClassRegistry& /*classes*/) {}
