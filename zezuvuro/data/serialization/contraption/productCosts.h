#pragma once

#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/data/static/InputResourceData.h"

#include <vector>

namespace zezuvuro {

class ContraptionInfo;

/// What one run of a building's product takes.
std::vector<InputResourceData> productCosts(ContraptionInfo& contraption, SlotId slot);

} // namespace zezuvuro
