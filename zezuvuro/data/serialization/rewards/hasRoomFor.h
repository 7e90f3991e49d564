#pragma once

#include "zezuvuro/data/rewards/RewardType.h"

namespace zezuvuro {

struct AwardData;

/// False only if these things go into a store, and the own player's cannot take so many more.
bool hasRoomFor(RewardType type, int quantity);
bool hasRoomFor(const AwardData& award);

/// True for an award that asks for the gift box or does not fit into its store.
bool goesToGiftBox(const AwardData& award);

} // namespace zezuvuro
