#pragma once

#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

/// For prices and amounts that make no sense at 0: `otherwise` if the settings say 0, or lack the tunable.
inline int positiveTunable(std::string_view name, int otherwise)
{
    const int amount = TweakableData::getTweakableAsInt(name);
    return amount > 0 ? amount : otherwise;
}

} // namespace zezuvuro
