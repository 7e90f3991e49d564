#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerOfferClasses(base::ClassRegistry& /*classes*/) {}
