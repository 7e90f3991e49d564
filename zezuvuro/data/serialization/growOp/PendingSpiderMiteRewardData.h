#pragma once

#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

/// The reward for a squashed spider mite, until the player has room for it.
struct PendingSpiderMiteRewardData : Object {
    PendingSpiderMiteRewardData(std::string id, Ref<AwardData> award, bool canBeAwarded)
        : rewardId(std::move(id)), awardData(std::move(award)), isAwardable(canBeAwarded)
    {
    }

    std::string rewardId;
    Ref<AwardData> awardData;
    bool isAwardable; ///< True if there is room for it.
};

} // namespace zezuvuro
