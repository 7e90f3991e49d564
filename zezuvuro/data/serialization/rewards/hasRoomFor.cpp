#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

bool hasRoomFor(std::string_view type, int quantity)
{
    if (type == "stash")
        return CoreEngine::playerInfo()->hasRoomInStash(quantity);
    return type != "storage" || CoreEngine::playerInfo()->hasRoomInStorage(quantity);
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
