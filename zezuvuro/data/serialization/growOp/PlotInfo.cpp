#include "zezuvuro/data/serialization/growOp/PlotInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

PlotInfo::PlotInfo(FloorIndex floor, int plotIndex)
    : _floorIndex(floor)
    , _plotIndex(plotIndex)
    , _growCountdown(own(make<Countdown>(method<&PlotInfo::growCountdownComplete>(this))))
    , _waterCountdown(own(make<Countdown>(method<&PlotInfo::waterCountdownComplete>(this))))
    , _potData(StaticDataManager::instance()->getStaticData<PotData>(DEFAULT_POT_TYPE))
{
}

void PlotInfo::setPlant(std::string_view)
{
    notBuilt();
}

void PlotInfo::removePlant()
{
    notBuilt();
}

std::string_view PlotInfo::getCurrentSeedlingState() const
{
    notBuilt();
}

void PlotInfo::setCurrentYield(int)
{
    notBuilt();
}

bool PlotInfo::canWaterPlant() const
{
    notBuilt();
}

bool PlotInfo::canGuanoPlant() const
{
    notBuilt();
}

int PlotInfo::getGuanoRequiredToFinish() const
{
    notBuilt();
}

bool PlotInfo::hasActionReady() const
{
    notBuilt();
}

double PlotInfo::plantReadyTime() const
{
    notBuilt();
}

void PlotInfo::setPlantReadyTime(double)
{
    notBuilt();
}

double PlotInfo::nextWaterTime() const
{
    notBuilt();
}

void PlotInfo::setNextWaterTime(double)
{
    notBuilt();
}

double PlotInfo::growTimeRemainingInSeconds() const
{
    notBuilt();
}

double PlotInfo::waterTimeRemainingInSeconds() const
{
    notBuilt();
}

void PlotInfo::setGrowPaused(bool)
{
    notBuilt();
}

void PlotInfo::setWaterPaused(bool)
{
    notBuilt();
}

void PlotInfo::forceGrow()
{
    notBuilt();
}

void PlotInfo::forceReadyToWater()
{
    notBuilt();
}

void PlotInfo::reduceWaterTime(double, int, int)
{
    notBuilt();
}

bool PlotInfo::canHarvestPlant() const
{
    notBuilt();
}

void PlotInfo::calculateFinalYield()
{
    notBuilt();
}

void PlotInfo::setHarvestedAmount(int)
{
    notBuilt();
}

void PlotInfo::setPotLevel(int)
{
    notBuilt();
}

double PlotInfo::getGrowTimeMultiplier(bool) const
{
    notBuilt();
}

void PlotInfo::applyEmeraldPotBonusToWaterTime(int, int, bool)
{
    notBuilt();
}

void PlotInfo::applyEmeraldPotBonusToGrowTime(int, int, bool)
{
    notBuilt();
}

int PlotInfo::getWaterTimeRemainingForDisplay() const
{
    notBuilt();
}

int PlotInfo::getGrowTimeRemainingForDisplay() const
{
    notBuilt();
}

void PlotInfo::upgradeWaterPump()
{
    notBuilt();
}

void PlotInfo::upgradeGrowLight()
{
    notBuilt();
}

void PlotInfo::setEquipmentBonusLevel(int, int, bool)
{
    notBuilt();
}

void PlotInfo::verifyData(bool)
{
    notBuilt();
}

void PlotInfo::setMysterySeedRevealed(bool)
{
    notBuilt();
}

void PlotInfo::onMysteryCheatOpened(const Ref<Object>&)
{
    notBuilt();
}

void PlotInfo::setPotentialSpiderMiteReward(Ref<PendingSpiderMiteRewardData>)
{
    notBuilt();
}

Value PlotInfo::getPlotHelpRequestIdentifier() const
{
    notBuilt();
}

bool PlotInfo::canRequestHelp() const
{
    notBuilt();
}

void PlotInfo::requestHelp()
{
    notBuilt();
}

void PlotInfo::removeHelpRequest()
{
    notBuilt();
}

bool PlotInfo::hasRequestedHelp() const
{
    notBuilt();
}

bool PlotInfo::hasHelpOffer() const
{
    notBuilt();
}

Value PlotInfo::getHelpOffer() const
{
    notBuilt();
}

bool PlotInfo::canAcceptHelp() const
{
    notBuilt();
}

void PlotInfo::acceptHelp()
{
    notBuilt();
}

bool PlotInfo::canHelp() const
{
    notBuilt();
}

void PlotInfo::offerHelp()
{
    notBuilt();
}

Value PlotInfo::serialize() const
{
    notBuilt();
}

void PlotInfo::deserialize(const Value&, RestoreContext&)
{
    notBuilt();
}

void PlotInfo::growCountdownComplete()
{
    notBuilt();
}

void PlotInfo::waterCountdownComplete()
{
    notBuilt();
}

void PlotInfo::setupStateIntervals()
{
    notBuilt();
}

} // namespace zezuvuro
