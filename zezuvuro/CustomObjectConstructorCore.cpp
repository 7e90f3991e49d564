#include "zezuvuro/CustomObjectConstructorCore.h"

#include "zezuvuro/classes.h"

namespace zezuvuro {

void CustomObjectConstructorCore::registerClasses()
{
    ObjectConstructor::registerClasses();
    registerMapRecordClasses(*this);
    registerScreenClasses(*this);
}

} // namespace zezuvuro
