#pragma once

#include "base/Object.h"

namespace corvex {

using namespace base;

/// One load on its way.
class AssetLoader final : public Object {};

} // namespace corvex
