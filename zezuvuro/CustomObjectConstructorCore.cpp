#include "zezuvuro/CustomObjectConstructorCore.h"

#include "zezuvuro/classes.h"

namespace zezuvuro {

void CustomObjectConstructorCore::registerClasses()
{
    ObjectConstructor::registerClasses();
    registerDialogClasses(*this);
    registerMapRecordClasses(*this);
    registerHudClasses(*this);
    registerLevelUpClasses(*this);
    registerScreenClasses(*this);
}

} // namespace zezuvuro
