#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/core/PurchasableItemManager.h"

namespace zezuvuro {

void GachaChestInfo::addPendingGachaChestFromStore(const Ref<PurchasableItemData>&)
{
    notBuilt();
}

void GachaChestInfo::addPendingGachaChests(std::string_view, int)
{
    notBuilt();
}

void GachaChestInfo::claimPendingGachaChests()
{
    notBuilt();
}

void GachaChestInfo::showInventoryFullDialog()
{
    notBuilt();
}

bool GachaChestInfo::isFreeGachaChest(const Ref<PurchasableItemData>&) const
{
    notBuilt();
}

bool GachaChestInfo::canClaimFreeGachaChest(const Ref<PurchasableItemData>&) const
{
    notBuilt();
}

void GachaChestInfo::claimFreeGachaChest(const Ref<PurchasableItemData>&)
{
    notBuilt();
}

Ref<Countdown> GachaChestInfo::getGachaChestCountdown(const Ref<PurchasableItemData>&)
{
    notBuilt();
}

bool GachaChestInfo::isAnyFreeChestAvailable() const
{
    notBuilt();
}

void GachaChestInfo::reduceGachaChestCountdownTime(const Ref<PurchasableItemData>&, double, int, int)
{
    notBuilt();
}

void GachaChestInfo::resetFreeChestIntervals()
{
    notBuilt();
}

Value GachaChestInfo::serialize() const
{
    notBuilt();
}

void GachaChestInfo::deserialize(const Value&)
{
    notBuilt();
}

} // namespace zezuvuro
