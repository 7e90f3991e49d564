#pragma once

#include "base/ClassRegistry.h"
#include "corvex/core/Runtime.h"

namespace corvex {

/// Makes the objects whose class data names: layout items, transitions, steps, conditions, placements on the map.
/// The game provides a subclass that adds its own classes.
class ObjectConstructor : public Object, public ClassRegistry {
public:
    static constexpr Life life = Life::process;
    static Ref<ObjectConstructor> instance() { return Runtime::current().service<ObjectConstructor>(); }

    /// The name of the object's class as saved data has it. An unregistered class gives its C++ name: it can
    /// be written, and the one who reads it says that the class is unknown.
    std::string savedName(const Object& object) const;

protected:
    void onConstruct() override;
    /// An override ends with its own classes, after the call of its base's.
    virtual void registerClasses();
};

} // namespace corvex
