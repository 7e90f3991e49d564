#pragma once

#include "base/Object.h"

#include <cstdint>
#include <limits>

namespace zezuvuro {

using namespace base;

struct AwardData;

/// Something that holds a reward which the player collects, at once or bit by bit.
class IProductRewardCollector {
public:
    static constexpr std::uint32_t everything = std::numeric_limits<std::uint32_t>::max();

    /// Gives what was really granted.
    virtual Ref<AwardData> collect(std::uint32_t quantity = everything) = 0;

protected:
    ~IProductRewardCollector() = default;
};

} // namespace zezuvuro
