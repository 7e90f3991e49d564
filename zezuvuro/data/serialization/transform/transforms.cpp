#include "zezuvuro/data/serialization/transform/transforms.h"

namespace zezuvuro {

std::span<const SaveTransform> allTransforms()
{
    return {};
}

} // namespace zezuvuro
