#pragma once

#include "base/Object.h"

#include <cstdint>
#include <limits>

namespace zezuvuro {

using namespace base;

struct AwardData;

/// Something that holds a reward for the player to collect, at once or in parts.
class IProductRewardCollector {
public:
    static constexpr std::uint32_t everything = std::numeric_limits<std::uint32_t>::max();

    /// Returns what was granted.
    virtual Ref<AwardData> collect(std::uint32_t quantity = everything) = 0;

protected:
    ~IProductRewardCollector() = default;
};

} // namespace zezuvuro
