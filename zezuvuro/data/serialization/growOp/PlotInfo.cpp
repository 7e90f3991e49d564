#include "zezuvuro/data/serialization/growOp/PlotInfo.h"

#include "base/Fields.h"
#include "base/saturated.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Rndm.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/MysterySeedData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace zezuvuro {

namespace {

Ref<PlayerInfo> ownPlayer()
{
    return CoreEngine::playerInfo();
}

double nowInSeconds()
{
    return CoreEngine::currentTime().seconds();
}

/// Setting a countdown releases its pause. This pauses it again while a tutorial wants it paused.
void hold(const Ref<Countdown>& countdown, bool isPaused)
{
    if (isPaused)
        countdown->setPaused(true);
}

/// If no outcome allows the player's level any more, returns the nearest level that has one.
int levelForMysterySeed(int playerLevel)
{
    std::optional<int> nearest;
    for (const Ref<MysterySeedData>& outcome : MysterySeedData::getAllOutcomes()) {
        const int level = std::max(outcome->minLevel, std::min(playerLevel, outcome->maxLevel));
        if (!nearest || std::abs(level - playerLevel) < std::abs(*nearest - playerLevel))
            nearest = level;
    }
    return nearest.value_or(playerLevel);
}

/// For a mystery seed that has grown while the settings have no outcomes.
Ref<PlantData> firstPlant()
{
    const auto plants = PlantData::getSortedPlantData();
    const auto first =
        std::ranges::find(plants, false, [](const Ref<PlantData>& plant) { return plant->isMysterySeed; });
    return first == plants.end() ? nullptr : *first;
}

} // namespace

PlotInfo::PlotInfo(PlayerInfo& farm, FloorIndex floor, int plotIndex)
    : _farm(&farm)
    , _floorIndex(floor)
    , _plotIndex(plotIndex)
    , _growCountdown(own(make<Countdown>(method<&PlotInfo::growCountdownComplete>(this))))
    , _waterCountdown(own(make<Countdown>(method<&PlotInfo::waterCountdownComplete>(this))))
    , _potData(PotData::getPotDataById(DEFAULT_POT_TYPE))
{
    if (!_potData)
        _potData = make<PotData>(std::string(DEFAULT_POT_TYPE), Value::record()); // A plain pot needs no settings.
}

void PlotInfo::announceChange()
{
    auto update = make<PlayerInfoUpdateEventData>();
    update->plotListChanged = true;
    update->plotInfoChanged = this;
    announce(update);
}

// The plant

void PlotInfo::setPlant(std::string_view plantId)
{
    Ref<PlantData> data = PlantData::getPlantDataById(plantId);
    if (!data)
        throw Error("Plot ", _plotIndex, ": There is no plant ", plantId, ".");
    _plant = {.id = std::string(plantId), .data = data, .masteryLevel = farm()->getMasteryLevelForPlant(plantId)};

    _growCountdown->setCountdownInSeconds(growSeconds());
    const int secondsToWater = data->getInitialOffsetTime(_plant.masteryLevel);
    if (const int emeraldSeconds = farm()->emeraldPotSecondsLeft(); _isEmeraldPotActive && emeraldSeconds > 0) {
        _waterCountdown->setCountdownInSeconds(secondsToWater);
        applyEmeraldPotBonusToWaterTime(emeraldSeconds, 0, true);
        applyEmeraldPotBonusToGrowTime(emeraldSeconds, 0, true);
    } else {
        _waterCountdown->setCountdownInSeconds(secondsToWater * getGrowTimeMultiplier());
    }
    hold(_growCountdown, _isGrowPaused);
    hold(_waterCountdown, _isWaterPaused);
    _isMysterySeedRevealed = false;
    flagForSave();
}

void PlotInfo::removePlant()
{
    farm()->socialActions()->removeHelpOffer(getPlotHelpRequestIdentifier(), false);
    clearPlant();
}

void PlotInfo::clearPlant()
{
    _plant = {};
    _growCountdown->stop();
    _waterCountdown->stop();
    spiderMiteSpawned = false;
}

int PlotInfo::growSeconds() const
{
    return toInt32(_plant.data->getGrowSeconds(_plant.masteryLevel) * getGrowTimeMultiplier(false));
}

std::string_view PlotInfo::getCurrentSeedlingState() const
{
    static constexpr std::string_view seedling[] = {SEEDLING_STATE_SEED, SEEDLING_STATE_SPROUT, SEEDLING_STATE_SAPLING};
    static constexpr std::string_view mysterySeed[] = {MYSTERY_SEED_STATE_SEED, MYSTERY_SEED_STATE_SPROUT};
    const bool isMysterySeed = plantId() == PLANT_TYPE_MYSTERY_SEED;
    const double stages = isMysterySeed ? 2 : 3;

    const double total = growSeconds();
    const double byTime = total > 0 ? stages * (total - (plantReadyTime() - nowInSeconds())) / total : stages;
    const double byTending = currentYield() / std::max(1.0, targetYield() / stages);
    const auto stage = static_cast<std::size_t>(std::clamp(std::max(byTime, byTending), 0.0, stages - 1));
    return isMysterySeed ? mysterySeed[stage] : seedling[stage];
}

Value PlotInfo::describePlant() const
{
    return Value::record(
        {{"panelIndex", _plotIndex + PLOT_PANEL_START_INDEX}, {"plotIndex", _plotIndex}, {"type", plantId()}});
}

Value PlotInfo::describeTending()
{
    Value data = describePlant();
    data.set("plotInfo", this);
    return data;
}

// Tending

int PlotInfo::targetYield() const
{
    return _plant.data ? _plant.data->getTendingTarget(_plant.masteryLevel) : 0;
}

void PlotInfo::setCurrentYield(int yield)
{
    SaveManager::Operation operation;
    _plant.currentYield.setValue(yield);
    flagForSave();
    globalEvents()->dispatch(Events::PLANT_YIELD_INCREMENTED, this);
    announceChange();
    if (!hasPlant() || currentYield() < targetYield())
        return;
    _growCountdown->stop();
    _waterCountdown->stop();
    calculateFinalYield();
    const int bonus = _plant.data->getXpBonus(_plant.masteryLevel);
    ownPlayer()->addExperience(bonus, "plantXpBonus");
    globalEvents()->dispatch(Events::PLANT_MAXED_OUT, bonus);
}

void PlotInfo::finishPlant()
{
    if (hasPlant() && !canHarvestPlant())
        setCurrentYield(targetYield());
}

bool PlotInfo::canWaterPlant() const
{
    return !canHarvestPlant() && _waterCountdown->finished() && !isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_WATER);
}

bool PlotInfo::canGuanoPlant() const
{
    return !canHarvestPlant() && !isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_GUANO);
}

int PlotInfo::getGuanoRequiredToFinish() const
{
    return canGuanoPlant() ? (targetYield() - currentYield()) * _plant.data->guanoPerWatering : 0;
}

bool PlotInfo::hasActionReady() const
{
    if (isEquipmentUpgrading())
        return false;
    return spiderMiteSpawned || !hasPlant() || canHarvestPlant() || canWaterPlant() || canAcceptHelp();
}

// Times

double PlotInfo::plantReadyTime() const
{
    return _growCountdown->finished() ? 0 : _growCountdown->endTimeInSeconds();
}

void PlotInfo::setPlantReadyTime(double seconds)
{
    _growCountdown->setEndTimeInSeconds(seconds);
    hold(_growCountdown, _isGrowPaused);
    flagForSave();
}

double PlotInfo::nextWaterTime() const
{
    return _waterCountdown->finished() ? 0 : _waterCountdown->endTimeInSeconds();
}

void PlotInfo::setNextWaterTime(double seconds)
{
    if (seconds == 0) {
        _waterCountdown->stop();
    } else {
        _waterCountdown->setEndTimeInSeconds(seconds);
        hold(_waterCountdown, _isWaterPaused);
    }
    flagForSave();
}

double PlotInfo::growTimeRemainingInSeconds() const
{
    return _growCountdown->finished() ? 0 : _growCountdown->timeLeftInSeconds();
}

double PlotInfo::waterTimeRemainingInSeconds() const
{
    return _waterCountdown->finished() ? 0 : _waterCountdown->timeLeftInSeconds();
}

void PlotInfo::setGrowPaused(bool isPaused)
{
    _isGrowPaused = isPaused;
    _growCountdown->setPaused(isPaused);
}

void PlotInfo::setWaterPaused(bool isPaused)
{
    _isWaterPaused = isPaused;
    _waterCountdown->setPaused(isPaused);
}

void PlotInfo::forceGrow()
{
    _growCountdown->fastForward();
}

void PlotInfo::forceReadyToWater()
{
    _waterCountdown->fastForward();
}

void PlotInfo::reduceWaterTime(double percentReduction, int minimumReduction, int maximumReduction)
{
    if (!hasPlant() || canHarvestPlant() || nextWaterTime() <= 0)
        return;
    // The length of a wait that would begin now.
    const int wait = _plant.data->getInitialOffsetTime(farm()->getMasteryLevelForPlant(plantId()));
    int reduction = std::max(toInt32(wait * getGrowTimeMultiplier() * percentReduction), minimumReduction);
    if (maximumReduction > 0)
        reduction = std::min(reduction, maximumReduction);
    setNextWaterTime(std::max(nextWaterTime() - reduction, std::floor(nowInSeconds())));
}

void PlotInfo::growCountdownComplete()
{
    if (!hasPlant())
        return;
    calculateFinalYield();
    globalEvents()->dispatch(Events::UPDATE_GROW_OP_TILE_NOTIFICATIONS);
}

void PlotInfo::waterCountdownComplete()
{
    if (!hasPlant())
        return;
    globalEvents()->dispatch(Events::PLANT_READY_TO_WATER, describePlant());
    globalEvents()->dispatch(Events::UPDATE_GROW_OP_TILE_NOTIFICATIONS);
}

// Harvest

bool PlotInfo::canHarvestPlant() const
{
    return hasPlant() && (_growCountdown->finished() || currentYield() >= targetYield());
}

void PlotInfo::calculateFinalYield()
{
    if (plantId() == PLANT_TYPE_MYSTERY_SEED)
        revealMysterySeed();
    _plant.equipmentBonus = waterPumpLevelOfPlant() + growLightLevelOfPlant();
    if (_plant.yieldBonus == 0)
        _plant.yieldBonus = toInt32(Rndm::instance()->randomRange(
            _plant.data->getMinBaseYield(_plant.masteryLevel), _plant.data->getMaxBaseYield(_plant.masteryLevel)));
    _plant.finalYield.setValue(saturatedSum(currentYield(), saturatedSum(_plant.equipmentBonus, _plant.yieldBonus)));
    flagForSave();
}

void PlotInfo::setHarvestedAmount(int amount)
{
    _plant.harvestedAmount.setValue(amount);
    flagForSave();
}

// Pot

void PlotInfo::setPotData(Ref<PotData> pot)
{
    _potId = pot->key();
    _potData = std::move(pot);
}

void PlotInfo::setPotLevel(int level)
{
    _potLevel = level;
    flagForSave();
}

double PlotInfo::getGrowTimeMultiplier(bool allowEmeraldBonus) const
{
    return allowEmeraldBonus && _isEmeraldPotActive ? TweakableData::getEmeraldPotTimeMultiplier()
                                                    : _potData->growTimeMultiplier;
}

void PlotInfo::applyEmeraldPotBonusToWaterTime(int bonusSeconds, int previousSeconds, bool overrideEnabledFlag)
{
    applyEmeraldPotBonus(_waterCountdown, bonusSeconds, previousSeconds, overrideEnabledFlag);
}

void PlotInfo::applyEmeraldPotBonusToGrowTime(int bonusSeconds, int previousSeconds, bool overrideEnabledFlag)
{
    applyEmeraldPotBonus(_growCountdown, bonusSeconds, previousSeconds, overrideEnabledFlag);
}

void PlotInfo::applyEmeraldPotBonus(
    const Ref<Countdown>& countdown, int bonusSeconds, int previousSeconds, bool isForced)
{
    if ((!isForced && !TweakableData::getEmeraldPotEnabled()) || !_isEmeraldPotActive || !hasPlant()
        || countdown->finished() || bonusSeconds <= 0)
        return;
    const double multiplier = TweakableData::getEmeraldPotTimeMultiplier();
    const double left = countdown->timeLeftInSeconds();
    // The time that the bonus can shorten, and how much of it passes while the bonus lasts.
    const double open = previousSeconds > 0 ? std::trunc(left - previousSeconds) : left;
    const double span = std::trunc(bonusSeconds / multiplier);
    double reduction = 0;
    if (open > 0)
        reduction = open <= span ? std::trunc((1 - multiplier) * open) : span - bonusSeconds;
    const double newlyLeft = std::trunc(left - reduction);
    countdown->setCountdownInMillis(newlyLeft < 0 ? 1 : newlyLeft * 1000);
}

int PlotInfo::getWaterTimeRemainingForDisplay() const
{
    return getTimeRemainingForDisplay(*_waterCountdown);
}

int PlotInfo::getGrowTimeRemainingForDisplay() const
{
    return getTimeRemainingForDisplay(*_growCountdown);
}

int PlotInfo::getTimeRemainingForDisplay(const Countdown& countdown) const
{
    if (countdown.finished())
        return 0;
    const double left = std::max(0.0, countdown.timeLeftInSeconds());
    const int emeraldSeconds =
        _isEmeraldPotActive && hasPlant() && farm()->isOwn() ? farm()->emeraldPotSecondsLeft() : 0;
    // The time beyond the pot's end is shown as if the pot went on.
    const double beyond = emeraldSeconds > 0 ? std::trunc(std::max(0.0, left - emeraldSeconds)) : 0;
    return toInt32(beyond > 0 ? emeraldSeconds + TweakableData::getEmeraldPotTimeMultiplier() * beyond : left);
}

// Pump and light

bool PlotInfo::isEquipmentUpgrading() const
{
    return isUpgrading("waterPump") || isUpgrading("growLight");
}

bool PlotInfo::isUpgrading(std::string_view equipment) const
{
    const Ref<UpgradeInfo>& upgrades = farm()->upgradeInfo();
    return upgrades->hasCurrentUpgrade()
        && upgrades->isCurrentlyUpgrading(*make<UpgradeEquipmentIdentifier>(equipment, _floorIndex.value, _plotIndex));
}

void PlotInfo::upgradeWaterPump()
{
    upgradeEquipment(_waterPumpLevel, "waterPump");
}

void PlotInfo::upgradeGrowLight()
{
    upgradeEquipment(_growLightLevel, "growLight");
}

void PlotInfo::upgradeEquipment(int& level, std::string_view type)
{
    if (canHarvestPlant()) // It has grown with the old equipment.
        setEquipmentBonusLevel(_waterPumpLevel, _growLightLevel);
    ++level;
    verifyData();
    flagForSave();
    sendAnalytic(make<UpgradeEvent>(type, level, _floorIndex.value, _plotIndex));
}

void PlotInfo::setEquipmentBonusLevel(int waterPumpBonusLevel, int growLightBonusLevel, bool isOverride)
{
    if (isOverride || _plant.waterPumpBonusLevel == 0)
        _plant.waterPumpBonusLevel = waterPumpBonusLevel;
    if (isOverride || _plant.growLightBonusLevel == 0)
        _plant.growLightBonusLevel = growLightBonusLevel;
    flagForSave();
}

void PlotInfo::verifyData() const
{
    checkLevel(_waterPumpLevel, "waterPump", "Water Pump");
    checkLevel(_growLightLevel, "growLight", "Grow Light");
}

void PlotInfo::checkLevel(int level, std::string_view type, std::string_view name) const
{
    const int highest = UpgradeData::getMaxLevelForPlayer(type, _floorIndex.value);
    if (level <= highest)
        return;
    const Error error("Warning: ", name, " level [", level, "] for plot [", _plotIndex, "] is beyond max [", highest,
        "] for current player level [", ownPlayer()->level(), "].");
    sendAnalytic(make<QuentaErrorEvent>(error, "PlotInfo", "verifyData"));
}

// Mystery seeds

void PlotInfo::setMysterySeedRevealed(bool isRevealed)
{
    _isMysterySeedRevealed = isRevealed;
    SaveManager::instance()->save(true); // Before the player sees it: another try draws anew.
}

void PlotInfo::revealMysterySeed()
{
    const Ref<PlayerInfo> owner = farm();
    Ref<PlantData> data = PlantData::getPlantDataById(std::exchange(_mysterySeedOverride, {}));
    if (!data) {
        Ref<MysterySeedData> outcome = MysterySeedData::getRandomMysterySeed(levelForMysterySeed(owner->level()));
        data = outcome ? PlantData::getPlantDataById(outcome->plant) : firstPlant();
    }
    if (!data)
        throw Error("There is no plant that a mystery seed could become.");
    _plant.id = data->key();
    _plant.data = data;
    _plant.masteryLevel = owner->getMasteryLevelForPlant(data->key());
}

// Spider mites

void PlotInfo::setPotentialSpiderMiteReward(Ref<PendingSpiderMiteRewardData> reward)
{
    _potentialSpiderMiteReward = std::move(reward);
    flagForSave();
    announceChange();
}

// Help among friends

Value PlotInfo::getPlotHelpRequestIdentifier() const
{
    return Value::record({{"floorIndex", _floorIndex.value}, {"plotIndex", _plotIndex}});
}

bool PlotInfo::canRequestHelp() const
{
    return farm()->socialActions()->canRequestHelp() && !hasRequestedHelp() && !hasHelpOffer() && !canHarvestPlant();
}

void PlotInfo::requestHelp()
{
    farm()->socialActions()->addHelpRequest(getPlotHelpRequestIdentifier());
}

void PlotInfo::removeHelpRequest()
{
    farm()->socialActions()->removeHelpRequest(getPlotHelpRequestIdentifier());
}

bool PlotInfo::hasRequestedHelp() const
{
    return farm()->socialActions()->hasHelpRequest(getPlotHelpRequestIdentifier());
}

bool PlotInfo::hasHelpOffer() const
{
    return farm()->socialActions()->hasHelpOffer(getPlotHelpRequestIdentifier());
}

Value PlotInfo::getHelpOffer() const
{
    return farm()->socialActions()->findHelpOffer(getPlotHelpRequestIdentifier());
}

bool PlotInfo::canAcceptHelp() const
{
    return hasPlant() && hasHelpOffer() && !canHarvestPlant();
}

void PlotInfo::acceptHelp()
{
    SaveManager::Operation operation;
    const bool isUnpicked = canHarvestPlant() && harvestedAmount() == 0;
    if (currentYield() < targetYield()) {
        setCurrentYield(currentYield() + 1);
        sendAnalytic(make<NurtureEvent>("helpReceive", _plotIndex, _floorIndex.value, plantId(), _plant.masteryLevel,
            _waterPumpLevel, _growLightLevel, currentYield(), targetYield()));
    }
    if (isUnpicked) // The help still counts.
        calculateFinalYield();
    farm()->socialActions()->removeHelpOffer(getPlotHelpRequestIdentifier(), true);
}

bool PlotInfo::canHelp() const
{
    return hasPlant() && !_potentialSpiderMiteReward && ownPlayer()->socialActions()->hasFriendHelpActions()
        && !canHarvestPlant() && !hasHelpOffer();
}

void PlotInfo::offerHelp(Callback<void(HelpAnswer)> onAnswer)
{
    const Ref<PlayerInfo> helped = farm();
    const Value request = getPlotHelpRequestIdentifier();
    try {
        ownPlayer()->socialActions()->offerToHelpWithPlant(request, helped, onAnswer);
    } catch (const Error& error) {
        sendAnalytic(
            make<QuentaErrorEvent>(concat({"Could not get valid data on offerHelp, message: ", error.message()}),
                "PlotInfo", "", "", "", "PlotInfo"));
        helped->socialActions()->removeHelpRequest(request);
        onAnswer.callOnce(HelpAnswer::unanswered);
        globalEvents()->dispatch(Events::HELPED_WITH_PLANT, false);
    }
}

// The saved record

Value PlotInfo::serialize() const
{
    Value record = writeFields(*this);
    if (!hasPlant())
        record.set("plantId", nullptr);
    if (hasPlant() && !_unknownPlant.isAbsent())
        record.set("unknownPlant", _unknownPlant.copy());
    else
        for (const auto& [key, value] : _unknownPlant.entries())
            record.set(key, value.copy());

    Value reward = nullptr;
    if (_potentialSpiderMiteReward) {
        const AwardData& award = *_potentialSpiderMiteReward->awardData;
        reward = Value::record({{"rewardId", _potentialSpiderMiteReward->rewardId},
            {"awardData",
                Value::record({{"type", award.type().word()}, {"item", award.item}, {"quantity", award.quantity()}})},
            {"isAwardable", _potentialSpiderMiteReward->isAwardable}});
    }
    record.set("potentialSpiderMiteReward", reward);
    return record;
}

void PlotInfo::deserialize(const Value& saved, RestoreContext& context)
{
    readFields(*this, saved);
    _waterPumpLevel = savedLevel(_waterPumpLevel, 0);
    _growLightLevel = savedLevel(_growLightLevel, 0);
    if (Ref<PotData> pot = PotData::getPotDataById(_potId))
        _potData = pot;
    else
        Debugger::logWarning(this, "Pot ", _potId, " is kept as it was saved.");
    if (const Value reward = saved["potentialSpiderMiteReward"]; reward.isRecord() && reward["awardData"].isRecord()) {
        const Value award = reward["awardData"];
        _potentialSpiderMiteReward = make<PendingSpiderMiteRewardData>(toText(reward["rewardId"]),
            make<AwardData>(toText(award["type"]), toText(award["item"]), toInt(award["quantity"])),
            truthy(reward["isAwardable"]));
    }
    if (!hasPlant())
        return;

    _unknownPlant = saved["unknownPlant"];
    if (context.isOwn && _unknownPlant.isRecord())
        returnUnknownPlant(context);
    _plant.data = PlantData::getPlantDataById(plantId());
    if (!_plant.data) {
        Debugger::logWarning(this, "Plant ", plantId(), " is kept as it was saved.");
        const Value under = std::exchange(_unknownPlant, Value::record());
        eachPlantField(*this, [&](const char* key, auto&) { _unknownPlant.set(key, saved[key].copy()); });
        if (under.isRecord())
            _unknownPlant.set("unknownPlant", under);
        clearPlant();
    } else if (finalYield() > 0 && harvestedAmount() >= finalYield()) {
        // It was saved after the last bud was taken, but before the harvest had ended.
        if (!context.isOwn)
            clearPlant();
        else if (context.isWholePlayer)
            context.harvestedPlots.emplace_back(this);
        else
            farm()->harvestPlant(this);
    } else if (finalYield() == 0 && canHarvestPlant()) {
        _growCountdown->setCountdownInMillis(0); // Its yield was never computed: let it finish growing once more.
    }
}

/// Something else has been sown since, so the player gets the harvest. Buds that were not grown yet would be by now. Of
/// a mystery seed that nobody has looked at, the player gets the seed.
void PlotInfo::returnUnknownPlant(RestoreContext& context)
{
    const auto plant = PlantData::getPlantDataById(toText(_unknownPlant["plantId"]));
    if (!plant)
        return;
    const auto saved = [&](const char* key) { return toInt(_unknownPlant[key]); };
    const int grown = saved("currentYield") + plant->getMinBaseYield(saved("currentPlantMasteryLevel"))
        + levelOfPlant(saved("waterPumpBonusLevel"), _waterPumpLevel)
        + levelOfPlant(saved("growLightBonusLevel"), _growLightLevel);
    const int left = std::max(saved("finalYield"), grown) - saved("harvestedAmount");
    const bool isGood = plant->yieldType == "buds";
    if (plant->id() == PLANT_TYPE_MYSTERY_SEED)
        context.returnedGoods.push_back(make<AwardData>(RewardType("mysterySeed"), "mysterySeed", 1));
    else if (left > 0)
        context.returnedGoods.push_back(make<AwardData>(isGood ? "stash" : "currency",
            isGood ? plant->key() : plant->yieldType, left * plant->yieldQuantityPerType));
    _unknownPlant = _unknownPlant["unknownPlant"];
}

} // namespace zezuvuro
