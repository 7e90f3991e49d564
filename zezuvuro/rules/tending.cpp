#include "zezuvuro/rules/tending.h"

#include "base/Text.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/growOp/SpiderMiteInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/static/MysterySeedData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/friendHelp.h"
#include "zezuvuro/rules/tryPay.h"

namespace zezuvuro {

namespace {

bool canPlantMysterySeed(const PlotInfo& plot)
{
    return !CoreEngine::isVisiting() && !isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_MYSTERY_SEED)
        && !plot.isEquipmentUpgrading() && MysterySeedSettingsData::hasPrices()
        && !MysterySeedData::getAvailableMysterySeeds(CoreEngine::playerInfo()->level()).empty();
}

ToolId chooseVisitorsTool(const PlotInfo& plot)
{
    if (plot.spiderMiteSpawned)
        return TOOL_SPIDER_MITE;
    if (mayHelpVisitedFarm())
        return plot.canHelp() ? TOOL_HELP : TOOL_NONE;
    return plot.potentialSpiderMiteReward() || plot.canHarvestPlant() ? TOOL_NONE : TOOL_HELP_DISABLED;
}

void startWaterCountdown(PlotInfo& plot)
{
    if (plot.currentYield() >= plot.targetYield())
        return plot.setNextWaterTime(0);
    const double now = CoreEngine::currentTime().seconds();
    const int emeraldSeconds = plot.emeraldPotActive() ? CoreEngine::playerInfo()->emeraldPotSecondsLeft() : 0;
    if (emeraldSeconds > 0) {
        plot.setNextWaterTime(now + secondsBetweenWaterings(plot));
        plot.applyEmeraldPotBonusToWaterTime(emeraldSeconds, 0, true);
    } else {
        plot.setNextWaterTime(now + secondsBetweenWaterings(plot) * plot.getGrowTimeMultiplier());
    }
}

} // namespace

ToolId chooseTool(const PlotInfo& plot, bool isSummarySeen)
{
    if (!plot.hasPlant())
        return canPlantMysterySeed(plot) ? TOOL_MYSTERY_SEED : TOOL_NONE;
    if (CoreEngine::isVisiting())
        return chooseVisitorsTool(plot);
    if (plot.potentialSpiderMiteReward())
        return TOOL_NONE;
    if (plot.spiderMiteSpawned)
        return TOOL_SPIDER_MITE;
    if (plot.canHarvestPlant())
        return isSummarySeen ? TOOL_HARVEST : TOOL_NONE;
    if (plot.canAcceptHelp())
        return TOOL_ACCEPT_HELP;
    if (plot.canWaterPlant())
        return TOOL_WATER;
    return plot.canGuanoPlant() ? TOOL_GUANO : TOOL_NONE;
}

bool waterPlant(const Ref<PlotInfo>& plot)
{
    if (!plot->hasPlant() || !plot->canWaterPlant())
        return false;
    SaveManager::Operation operation;
    plot->setCurrentYield(plot->currentYield() + 1);
    startWaterCountdown(*plot);
    globalEvents()->dispatch(Events::PLANT_WATERED, plot->describeTending());
    return true;
}

void finishWithGuano(const Ref<PlotInfo>& plot)
{
    if (!plot->hasPlant() || !plot->canGuanoPlant())
        return;
    const int amount = plot->getGuanoRequiredToFinish();
    const std::string plant = concat({plot->plantId(), "_", plot->currentPlantMasteryLevel()});
    SaveManager::Operation operation;
    if (!tryPay(
            Price::guano(amount), {.source = "tendingTool", .subSource = plant, .itemName = plant, .itemAmount = 1}))
        return;
    plot->finishPlant();
    sendAnalytic(make<NurtureEvent>("guano", plot->plotIndex(), plot->floorIndex().value, plot->plantId(),
        plot->currentPlantMasteryLevel(), plot->waterPumpLevel(), plot->growLightLevel(), plot->currentYield(),
        plot->targetYield()));
    Value data = plot->describeTending();
    data.set("amount", amount);
    globalEvents()->dispatch(Events::PLANT_GUANOED, data);
}

bool acceptFriendsHelp(const Ref<PlotInfo>& plot)
{
    if (!plot->hasPlant() || !plot->hasHelpOffer())
        return false;
    SaveManager::Operation operation;
    const int yieldBefore = plot->currentYield();
    plot->acceptHelp();
    if (plot->currentYield() > yieldBefore)
        globalEvents()->dispatch(Events::PLANT_HELP_ACCEPTED,
            Value::record({{"type", plot->plantId()}, {"plotInfo", plot}, {"index", plot->plotIndex() + 1}}));
    return true;
}

// Spider mites

bool squashSpiderMite(const Ref<PlotInfo>& plot)
{
    if (!plot->spiderMiteSpawned)
        return false;
    SaveManager::Operation operation;
    const Ref<SpiderMiteInfo> mites = CoreEngine::playerInfo()->currentFarmSpiderMites();
    plot->setPotentialSpiderMiteReward(mites->collect());
    plot->spiderMiteSpawned = false;
    mites->removeSpiderMite();
    globalEvents()->dispatch(Events::SPIDER_MITE_SQUASHED, plot->describeTending());
    return true;
}

bool hasRoomForMiteReward(const PlotInfo& plot)
{
    const PendingSpiderMiteRewardData& reward = *plot.potentialSpiderMiteReward();
    return reward.isAwardable || hasRoomFor(*reward.awardData);
}

void takeMiteReward(const Ref<PlotInfo>& plot)
{
    SaveManager::Operation operation;
    CoreEngine::playerInfo()->currentFarmSpiderMites()->claimSpiderMiteReward(plot->potentialSpiderMiteReward());
    plot->setPotentialSpiderMiteReward(nullptr);
}

int secondsBetweenWaterings(const PlotInfo& plot)
{
    const int mastery = plot.currentPlantMasteryLevel();
    const bool isLast = plot.currentYield() == plot.targetYield() - 1;
    return isLast ? plot.plantData()->getFinalOffsetTime(mastery) : plot.plantData()->getWaterTime(mastery);
}

} // namespace zezuvuro
