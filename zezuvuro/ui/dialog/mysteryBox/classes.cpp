#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerMysteryBoxClasses(base::ClassRegistry& /*classes*/) {}
