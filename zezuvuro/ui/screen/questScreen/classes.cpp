#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerQuestScreenClasses(base::ClassRegistry& /*classes*/) {}
