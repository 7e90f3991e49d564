#pragma once

#include "zezuvuro/data/serialization/transform/TransformManager.h"

namespace zezuvuro {

/// All migrations, in the order in which they run. Each one stands with its kind in a file of this folder.
std::span<const SaveTransform> allTransforms();

} // namespace zezuvuro
