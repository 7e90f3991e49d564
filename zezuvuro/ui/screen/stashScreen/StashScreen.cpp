#include "zezuvuro/ui/screen/stashScreen/StashScreen.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

namespace zezuvuro {

void StashScreen::open()
{
    openScreen<StashScreen>("stashScreen", SCREEN_LAYER_SCREENS);
}

void StashScreen::init()
{
    InventoryScreen::init();
    refresh();
}

InventoryScreen::Store StashScreen::store() const
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    return {"stash", player->getNumItemsInStash(), player->getStashCapacity(), "STASH_EMPTY", "STASH_SHORT"};
}

void StashScreen::addRows()
{
    addItemRows(CoreEngine::playerInfo()->stash(), "stash", "stashListItem");
}

bool StashScreen::isAffectedBy(const PlayerInfoUpdateEventData& update) const
{
    return update.stashChanged;
}

std::optional<int> StashScreen::levelOf(std::string_view building) const
{
    return building == "stash" ? std::optional(CoreEngine::playerInfo()->stashLevel()) : std::nullopt;
}

} // namespace zezuvuro
