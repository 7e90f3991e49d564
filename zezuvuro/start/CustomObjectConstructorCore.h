#pragma once

#include "corvex/core/ObjectConstructor.h"

namespace zezuvuro {

/// Knows the classes of the game besides those of the framework.
class CustomObjectConstructorCore : public corvex::ObjectConstructor {
protected:
    void registerClasses() override;
};

} // namespace zezuvuro
