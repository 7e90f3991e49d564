#include "zezuvuro/data/serialization/rewards/ItemObject.h"

#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"

namespace zezuvuro {

RewardType ItemObject::type() const
{
    Ref<ItemData> data = itemData();
    return data && (data->isProduct() || data->isMaterial() || data->type == "mysteryBox") ? data->type : RewardType();
}

std::string ItemObject::icon() const
{
    Ref<ItemData> data = itemData();
    return data ? data->icon : "";
}

std::string ItemObject::name() const
{
    return Localization::translate(id);
}

int ItemObject::getOwnedQuantity(std::string_view itemId)
{
    const ItemObject item(itemId);
    Ref<PlayerInfo> player = CoreEngine::playerInfo();
    return item.isStashItem()  ? player->getNumOfStashItem(itemId)
        : item.isStorageItem() ? player->getNumOfStorageItem(itemId)
                               : 0;
}

bool ItemObject::hasRoomForItem() const
{
    Ref<PlayerInfo> player = CoreEngine::playerInfo();
    return isStashItem()  ? player->hasRoomInStash(quantity)
        : isStorageItem() ? player->hasRoomInStorage(quantity)
                          : type() == "mysteryBox";
}

void ItemObject::removeOwned(std::string_view source, std::string_view subSource)
{
    Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (isStashItem())
        player->removeItemFromStash(id, quantity);
    else if (isStorageItem())
        player->removeItemFromStorage(id, quantity, {.source = source, .subSource = subSource});
}

Ref<AwardData> ItemObject::award(std::string_view source, std::string_view subSource)
{
    Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (type() != "mysteryBox") {
        auto granted = make<AwardData>(type(), id, quantity);
        player->award(granted, {.source = source, .subSource = subSource});
        return granted;
    }
    Ref<AwardData> granted;
    for (int box = 0; box < quantity; ++box) {
        granted = player->mysteryBox()->getMysteryBoxReward(id);
        player->award(granted, {.source = source, .subSource = subSource});
    }
    return granted;
}

} // namespace zezuvuro
