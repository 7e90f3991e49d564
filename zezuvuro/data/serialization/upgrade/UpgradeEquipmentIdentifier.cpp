#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

UpgradeEquipmentIdentifier::UpgradeEquipmentIdentifier(
    std::string_view subType, int floorIndex, int plotIndex, Ref<UpgradeData> plotData)
    : _subType(subType), _floorIndex(floorIndex), _plotIndex(plotIndex), _plotData(std::move(plotData))
{
    notBuilt();
}

std::string UpgradeEquipmentIdentifier::name() const
{
    notBuilt();
}

std::string UpgradeEquipmentIdentifier::untranslatedName() const
{
    notBuilt();
}

bool UpgradeEquipmentIdentifier::matches(const IUpgradeIdentifier&) const
{
    notBuilt();
}

bool UpgradeEquipmentIdentifier::canUpgrade(bool) const
{
    notBuilt();
}

bool UpgradeEquipmentIdentifier::shouldShowUpgradeIcon() const
{
    notBuilt();
}

void UpgradeEquipmentIdentifier::doUpgrade()
{
    notBuilt();
}

Ref<UpgradeCompleteEventData> UpgradeEquipmentIdentifier::getUpgradeCompleteEvent() const
{
    notBuilt();
}

Value UpgradeEquipmentIdentifier::serialize() const
{
    notBuilt();
}

} // namespace zezuvuro
