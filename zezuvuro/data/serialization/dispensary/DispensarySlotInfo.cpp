#include "zezuvuro/data/serialization/dispensary/DispensarySlotInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

DispensarySlotInfo::DispensarySlotInfo()
    : _npcSaleTime(own(make<Countdown>(method<&DispensarySlotInfo::onNpcSaleTimeFinished>(this))))
{
}

bool DispensarySlotInfo::isMaterial() const
{
    notBuilt();
}

bool DispensarySlotInfo::isPlant() const
{
    notBuilt();
}

bool DispensarySlotInfo::isItemUnlocked() const
{
    notBuilt();
}

void DispensarySlotInfo::addSaleItem(std::string_view, int, int, bool, bool, bool)
{
    notBuilt();
}

void DispensarySlotInfo::sellTo(std::string_view, std::string_view, std::string_view)
{
    notBuilt();
}

void DispensarySlotInfo::reset()
{
    notBuilt();
}

void DispensarySlotInfo::removeSaleItem()
{
    notBuilt();
}

Value DispensarySlotInfo::serialize() const
{
    notBuilt();
}

void DispensarySlotInfo::deserialize(const Value&)
{
    notBuilt();
}

void DispensarySlotInfo::onNpcSaleTimeFinished()
{
    notBuilt();
}

} // namespace zezuvuro
