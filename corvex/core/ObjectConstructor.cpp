/*
 * Fills the class registry when the service is constructed, group by group, and looks up in it the
 * name under which an object is saved, falling back on the C++ name.
 */
#include "corvex/core/ObjectConstructor.h"

#include "corvex/classes.h"
#include "stage/classes.h"

namespace corvex {

void ObjectConstructor::onConstruct()
{
    registerClasses();
}

void ObjectConstructor::registerClasses()
{
    registerActionClasses(*this);
    registerConditionClasses(*this);
    stage::registerStageClasses(*this);
    registerUiClasses(*this);
    registerWidgetClasses(*this);
}

std::string ObjectConstructor::savedName(const Object& object) const
{
    const ClassInfo* info = findOf(object);
    return info ? info->name() : className(object);
}

} // namespace corvex
