#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerAchievementClasses(base::ClassRegistry& /*classes*/) {}
