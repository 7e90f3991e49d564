#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

DispensaryInfo::DispensaryInfo() : _adCooldown(own(make<Countdown>())) {}

void DispensaryInfo::upgrade(bool)
{
    notBuilt();
}

void DispensaryInfo::addSlot()
{
    notBuilt();
}

void DispensaryInfo::removeSlotsFrom(int)
{
    notBuilt();
}

void DispensaryInfo::unlockSlotByZizazuvi()
{
    notBuilt();
}

void DispensaryInfo::unlockSlotByFriends()
{
    notBuilt();
}

bool DispensaryInfo::hasSoldSlot() const
{
    notBuilt();
}

bool DispensaryInfo::hasSaleItem() const
{
    notBuilt();
}

void DispensaryInfo::resetAdCooldown()
{
    notBuilt();
}

Value DispensaryInfo::serialize() const
{
    notBuilt();
}

void DispensaryInfo::deserialize(const Value&)
{
    notBuilt();
}

void DispensaryInfo::onSlotChanged()
{
    notBuilt();
}

void DispensaryInfo::onSlotSoldToNpc(Event&)
{
    notBuilt();
}

} // namespace zezuvuro
