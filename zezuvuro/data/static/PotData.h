#pragma once

#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// One kind of pot: "clay", which every plot starts with, and "gold".
struct PotData : Definition {
    using Definition::Definition;

    const double growTimeMultiplier = numberOr("growTimeMultiplier", 1);
    /// End of the names of the pot's animations.
    const std::string animName = textOr("anim", "");

    static Ref<PotData> getPotDataById(std::string_view key) { return findDefinition<PotData>(key); }
};

} // namespace zezuvuro
