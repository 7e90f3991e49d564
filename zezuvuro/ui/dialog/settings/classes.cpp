#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerSettingsClasses(base::ClassRegistry& /*classes*/) {}
