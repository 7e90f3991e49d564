#include "zezuvuro/data/serialization/transform/TransformManager.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/serialization/transform/transforms.h"

#include <algorithm>

namespace zezuvuro {

TransformManager::TransformManager() : TransformManager("33", allTransforms()) {}

TransformManager::TransformManager(std::string_view version, std::span<const SaveTransform> transforms)
    : _transformVersion(version), _transforms(transforms)
{
}

void TransformManager::deserialize(const Value&)
{
    notBuilt();
}

Value TransformManager::serialize() const
{
    notBuilt();
}

void TransformManager::checkAndApplyTransform(const Value&)
{
    notBuilt();
}

bool TransformManager::hasApplied(std::string_view uid) const
{
    return std::ranges::find(_applied, uid) != _applied.end();
}

} // namespace zezuvuro
