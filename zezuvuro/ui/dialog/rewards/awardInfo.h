#pragma once

#include "zezuvuro/data/rewards/RewardType.h"

namespace zezuvuro {

/// True for the award types that have a dialog about them, such as "card" and "gachaChest".
bool hasAwardInfo(RewardType type);

/// Opens that dialog above all others, only to look at. Does nothing for any other type.
void openAwardInfo(RewardType type, std::string_view item);

} // namespace zezuvuro
