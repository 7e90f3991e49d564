#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

bool hasRoomFor(RewardType type, int quantity)
{
    return !type->hasRoom || type->hasRoom(*CoreEngine::playerInfo(), quantity);
}

bool hasRoomFor(const AwardData& award)
{
    return hasRoomFor(award.type(), award.quantity());
}

bool goesToGiftBox(const AwardData& award)
{
    return award.sendToGiftBox || !hasRoomFor(award);
}

} // namespace zezuvuro
