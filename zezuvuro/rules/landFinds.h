#pragma once

#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/LandSegmentData.h"

#include <vector>

namespace zezuvuro {

/// What clearing the land away brings on average: one entry for each kind of reward, the most precious ones first.
std::vector<Ref<AwardData>> landFinds(const LandSegmentData& land);

} // namespace zezuvuro
