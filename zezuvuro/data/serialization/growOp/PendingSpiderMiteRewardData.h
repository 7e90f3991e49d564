#pragma once

#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

/// What a squashed spider mite left behind, until the player can take it.
struct PendingSpiderMiteRewardData : Object {
    PendingSpiderMiteRewardData(std::string id, Ref<AwardData> award, bool canBeAwarded)
        : rewardId(std::move(id)), awardData(std::move(award)), isAwardable(canBeAwarded)
    {
    }

    std::string rewardId;
    Ref<AwardData> awardData;
    bool isAwardable; ///< There is room for it.
};

} // namespace zezuvuro
