#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

UpgradeBuildingIdentifier::UpgradeBuildingIdentifier(std::string_view subType) : _subType(subType)
{
    notBuilt();
}

std::string UpgradeBuildingIdentifier::name() const
{
    notBuilt();
}

std::string UpgradeBuildingIdentifier::untranslatedName() const
{
    notBuilt();
}

bool UpgradeBuildingIdentifier::matches(const IUpgradeIdentifier&) const
{
    notBuilt();
}

bool UpgradeBuildingIdentifier::canUpgrade(bool) const
{
    notBuilt();
}

bool UpgradeBuildingIdentifier::shouldShowUpgradeIcon() const
{
    notBuilt();
}

void UpgradeBuildingIdentifier::doUpgrade()
{
    notBuilt();
}

Ref<UpgradeCompleteEventData> UpgradeBuildingIdentifier::getUpgradeCompleteEvent() const
{
    notBuilt();
}

Value UpgradeBuildingIdentifier::serialize() const
{
    notBuilt();
}

Ref<WorkerData> UpgradeBuildingIdentifier::getInitialWorker() const
{
    notBuilt();
}

} // namespace zezuvuro
