#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerRewardClasses(base::ClassRegistry& /*classes*/) {}
