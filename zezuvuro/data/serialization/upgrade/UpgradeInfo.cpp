#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

UpgradeInfo::UpgradeInfo()
    : _timeRemaining(own(make<Countdown>(method<&UpgradeInfo::completeUpgrade>(this), Countdown::AfterLoad::waits)))
{
}

void UpgradeInfo::upgrade(const UpgradeData&, const Ref<IUpgradeIdentifier>&)
{
    notBuilt();
}

void UpgradeInfo::instantUpgrade(const Ref<IUpgradeIdentifier>&)
{
    notBuilt();
}

void UpgradeInfo::speedUpUpgrade(int)
{
    notBuilt();
}

void UpgradeInfo::completeUpgrade()
{
    notBuilt();
}

void UpgradeInfo::clearCurrentUpgrade()
{
    notBuilt();
}

void UpgradeInfo::activateCountdown()
{
    notBuilt();
}

void UpgradeInfo::reduceUpgradeTime(double, int, int)
{
    notBuilt();
}

bool UpgradeInfo::isCurrentlyUpgrading(const IUpgradeIdentifier&) const
{
    notBuilt();
}

double UpgradeInfo::getUpgradeTimeRemaining() const
{
    notBuilt();
}

double UpgradeInfo::getUpgradeTimeRemainingInMillis() const
{
    notBuilt();
}

int UpgradeInfo::getSpeedUpCost() const
{
    notBuilt();
}

bool UpgradeInfo::hasRecentUpgrade(const IUpgradeIdentifier&) const
{
    notBuilt();
}

void UpgradeInfo::removeRecentUpgrade(const IUpgradeIdentifier&)
{
    notBuilt();
}

bool UpgradeInfo::shouldShowUpgradeIcon(const IUpgradeIdentifier&) const
{
    notBuilt();
}

std::vector<Ref<IUpgradeIdentifier>> UpgradeInfo::getAllNextUpgrades() const
{
    notBuilt();
}

std::vector<Ref<IUpgradeIdentifier>> UpgradeInfo::getAllStorageUpgrades() const
{
    notBuilt();
}

std::vector<Ref<IUpgradeIdentifier>> UpgradeInfo::getAllPerformableUpgrades() const
{
    notBuilt();
}

std::vector<Ref<IUpgradeIdentifier>> UpgradeInfo::getAllUnperformableUpgrades() const
{
    notBuilt();
}

Value UpgradeInfo::serialize() const
{
    notBuilt();
}

void UpgradeInfo::deserialize(const Value&, RestoreContext&)
{
    notBuilt();
}

} // namespace zezuvuro
