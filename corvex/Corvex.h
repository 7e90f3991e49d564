#pragma once

#include "corvex/CorvexProperties.h"
#include "corvex/PlatformProperties.h"

namespace corvex {

/// The root of the framework.
class Corvex {
public:
    static CorvexProperties& properties() { return *Runtime::current().service<CorvexProperties>(); }
    static PlatformProperties& platformProperties() { return *Runtime::current().service<PlatformProperties>(); }
};

} // namespace corvex
