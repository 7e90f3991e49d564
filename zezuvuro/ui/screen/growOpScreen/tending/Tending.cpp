#include "zezuvuro/ui/screen/growOpScreen/tending/Tending.h"

#include "base/Text.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/growOp/SpiderMiteInfo.h"
#include "zezuvuro/data/serialization/player/PlayerWallet.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/MysterySeedData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/friendHelp.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/rules/tryPay.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HelpRewardDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/sowing.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/BouncingReward.h"

namespace zezuvuro {

namespace {

constexpr Point MITE_REWARD_LANDING{240, 1060};

bool canPlantMysterySeed(const PlotInfo& plot)
{
    return !CoreEngine::isVisiting() && !isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_MYSTERY_SEED)
        && !plot.isEquipmentUpgrading()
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

void waterPlant(const Ref<PlotInfo>& plot, EventDispatcher& tool)
{
    if (!plot->hasPlant() || !plot->canWaterPlant())
        return;
    tool.dispatch(Events::PLANT_WATERED);
    plot->setCurrentYield(plot->currentYield() + 1);
    startWaterCountdown(*plot);
    playEffect(ZeZuvuroSounds::plantWater);
    globalEvents()->dispatch(Events::PLANT_WATERED, plot->describeTending());
}

void guanoPlant(const Ref<PlotInfo>& plot, EventDispatcher& tool)
{
    if (!plot->hasPlant() || !plot->canGuanoPlant())
        return;
    const int amount = plot->getGuanoRequiredToFinish();
    if (!checkFunds(Price::guano(amount)))
        return;
    tool.dispatch(Events::PLANT_GUANOED);
    const std::string plant = concat({plot->plantId(), "_", plot->currentPlantMasteryLevel()});
    CoreEngine::playerInfo()->removeCurrency(PlayerWallet::CURRENCY_GUANO, amount,
        {.source = "tendingTool", .subSource = plant, .itemName = plant, .itemAmount = 1});
    plot->setCurrentYield(plot->targetYield());
    sendAnalytic(make<NurtureEvent>("guano", plot->plotIndex(), plot->floorIndex().value, plot->plantId(),
        plot->currentPlantMasteryLevel(), plot->waterPumpLevel(), plot->growLightLevel(), plot->currentYield(),
        plot->targetYield()));
    playEffect(ZeZuvuroSounds::plantGuano);
    Value data = plot->describeTending();
    data.set("amount", amount);
    globalEvents()->dispatch(Events::PLANT_GUANOED, data);
}

void squashSpiderMite(const Ref<PlotInfo>& plot, EventDispatcher& tool)
{
    if (!plot->spiderMiteSpawned)
        return;
    const Ref<SpiderMiteInfo> mites = CoreEngine::playerInfo()->currentFarmSpiderMites();
    const Ref<PendingSpiderMiteRewardData> reward = mites->collect();
    plot->spiderMiteSpawned = false;
    mites->removeSpiderMite();
    if (reward && !reward->isAwardable)
        plot->setPotentialSpiderMiteReward(reward);
    playEffect(ZeZuvuroSounds::spiderMiteSquish);
    tool.dispatch(
        EVENT_SPIDER_MITE_COLLECTED, Value::record({{"pendingSpiderMiteRewardData", reward}, {"plotInfo", plot}}));
    globalEvents()->dispatch(Events::SPIDER_MITE_SQUASHED, plot->describeTending());
}

void offerHelp(const Ref<PlotInfo>& plot, EventDispatcher& tool)
{
    if (!helpWithPlant(plot))
        return;
    playEffect(ZeZuvuroSounds::plantWater);
    tool.dispatch(Events::PLANT_HELP_OFFERED);
}

void acceptHelp(const Ref<PlotInfo>& plot, EventDispatcher& tool)
{
    if (!plot->canAcceptHelp())
        return;
    tool.dispatch(Events::PLANT_HELP_ACCEPTED); // The plant takes the help, as it does at a tap.
    globalEvents()->dispatch(Events::PLANT_HELP_ACCEPTED,
        Value::record({{"type", plot->plantId()}, {"plotInfo", plot}, {"index", plot->plotIndex() + 1}}));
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

void applyTool(ToolId id, const Ref<PlotInfo>& plot, EventDispatcher& tool)
{
    SaveManager::Operation operation;
    switch (id) {
    case TOOL_WATER: return waterPlant(plot, tool);
    case TOOL_GUANO: return guanoPlant(plot, tool);
    case TOOL_SPIDER_MITE: return squashSpiderMite(plot, tool);
    case TOOL_HELP: return offerHelp(plot, tool);
    case TOOL_ACCEPT_HELP: return acceptHelp(plot, tool);
    case TOOL_MYSTERY_SEED: return sowMysterySeed(plot);
    case TOOL_HARVEST: // Works during its drag.
    case TOOL_HELP_DISABLED:
    case TOOL_NONE: return;
    }
}

int secondsBetweenWaterings(const PlotInfo& plot)
{
    const int mastery = plot.currentPlantMasteryLevel();
    const bool isLast = plot.currentYield() == plot.targetYield() - 1;
    return isLast ? plot.plantData()->getFinalOffsetTime(mastery) : plot.plantData()->getWaterTime(mastery);
}

void collectSpiderMiteReward(const Ref<PlotInfo>& plot, Ref<PendingSpiderMiteRewardData> reward, Point from)
{
    if (!reward->isAwardable && !hasRoomFor(*reward->awardData))
        return HelpRewardDialog::openNoRoom(reward, {plot, [plot] { plot->setPotentialSpiderMiteReward(nullptr); }});
    SaveManager::Operation operation;
    BouncingReward::launch(flightOf(*reward->awardData, from), MITE_REWARD_LANDING, BouncingReward::DIRECTION_LEFT);
    CoreEngine::playerInfo()->currentFarmSpiderMites()->claimSpiderMiteReward(reward);
    if (plot->potentialSpiderMiteReward() == reward)
        plot->setPotentialSpiderMiteReward(nullptr);
}

} // namespace zezuvuro
