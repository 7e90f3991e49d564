#pragma once

#include "corvex/data/encryption/SecureNumber.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/data/serialization/RestoreContext.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/PotData.h"

namespace zezuvuro {

enum class HelpAnswer;
class PlayerInfo;
struct PendingSpiderMiteRewardData;

/// One plot of the grow room: the pot, the plant in it, how far it has been tended and harvested, and the plot's own
/// water pump and grow light.
///
/// A plant can be watered whenever its water countdown has ended. It is grown when its grow countdown has ended or when
/// it was tended often enough. Then its yield is computed, and the player harvests it bud by bud. The plots of a
/// visited farm run on, too.
class PlotInfo : public Object {
public:
    // Stages of growth, as the puppets name them
    static constexpr std::string_view SEEDLING_STATE_SEED = "Seed";
    static constexpr std::string_view SEEDLING_STATE_SPROUT = "Sprout";
    static constexpr std::string_view SEEDLING_STATE_SAPLING = "Sapling";
    static constexpr std::string_view MYSTERY_SEED_STATE_SEED = "MysterySeed";
    static constexpr std::string_view MYSTERY_SEED_STATE_SPROUT = "MysterySprout";
    static constexpr std::string_view MYSTERY_SEED_STATE_READY = "MysteryReadyState";
    /// The plant id of a mystery seed until it is revealed.
    static constexpr std::string_view PLANT_TYPE_MYSTERY_SEED = "mystery_seed";
    static constexpr std::string_view DEFAULT_POT_TYPE = "clay";
    // Results of GrowOpFloorInfo::getUnlockState()
    static constexpr std::string_view PLOT_READY = "READY";
    static constexpr std::string_view PLOT_FIRST_NEEDS_UNLOCK = "FIRST_NEEDS_UNLOCK";
    static constexpr std::string_view PLOT_NEEDS_UNLOCK = "NEEDS_UNLOCK";
    static constexpr std::string_view PLOT_NEEDS_GENERATOR_UPGRADE = "NEEDS_GENERATOR_UPGRADE";

    PlotInfo(PlayerInfo& farm, FloorIndex floor, int plotIndex);

    FloorIndex floorIndex() const { return _floorIndex; }
    int plotIndex() const { return _plotIndex; }

    // The plant
    void setPlant(std::string_view plantId);
    /// Empties the plot. Pot, pump, light and a waiting reward stay.
    void removePlant();
    bool hasPlant() const { return !_plant.id.empty(); }
    /// "" for an empty plot.
    const std::string& plantId() const { return _plant.id; }
    const Ref<PlantData>& plantData() const { return _plant.data; }
    /// The player's mastery of the plant when it was planted. Its times and yields follow from it.
    int currentPlantMasteryLevel() const { return _plant.masteryLevel; }
    /// The stage that the plant has reached by time or by tending, whichever is further.
    std::string_view getCurrentSeedlingState() const;
    // The data of the global events about the plant: {panelIndex, plotIndex, type}, and the same with plotInfo.
    Value describePlant() const;
    Value describeTending();

    // Tending
    /// Tending so far: waterings, guano and help.
    int currentYield() const { return toInt32(_plant.currentYield.value()); }
    /// At targetYield() the plant is grown, and the player receives its experience bonus.
    void setCurrentYield(int yield);
    /// Does nothing for a plant that is grown already.
    void finishPlant();
    int targetYield() const;
    bool canWaterPlant() const;
    bool canGuanoPlant() const;
    int getGuanoRequiredToFinish() const;
    /// True if there is something to do here. Notification marks follow it.
    bool hasActionReady() const;

    // Times, in seconds of the game clock; 0 once they have passed
    double plantReadyTime() const;
    void setPlantReadyTime(double seconds);
    double nextWaterTime() const;
    void setNextWaterTime(double seconds);
    double growTimeRemainingInSeconds() const;
    double waterTimeRemainingInSeconds() const;
    const Ref<Countdown>& growCountdown() const { return _growCountdown; }
    // Used by tutorials
    void setGrowPaused(bool isPaused);
    void setWaterPaused(bool isPaused);
    void forceGrow();
    void forceReadyToWater();
    void reduceWaterTime(double percentReduction, int minimumReduction, int maximumReduction = -1);

    // Harvest
    bool canHarvestPlant() const;
    /// Computes finalYield() from the tending, pump and light, and from a bonus that is drawn once for each plant.
    /// Reveals a mystery seed.
    void calculateFinalYield();
    /// Buds of the grown plant; 0 before calculateFinalYield().
    int finalYield() const { return toInt32(_plant.finalYield.value()); }
    int harvestedAmount() const { return toInt32(_plant.harvestedAmount.value()); }
    void setHarvestedAmount(int amount);
    int equipmentBonus() const { return _plant.equipmentBonus; }
    int yieldBonus() const { return _plant.yieldBonus; }
    /// True if the harvest dialog has shown this plant's mastery progress.
    bool masteryRevealed() const { return _plant.isMasteryRevealed; }
    void setMasteryRevealed(bool isRevealed) { _plant.isMasteryRevealed = isRevealed; }

    // Pot
    const Ref<PotData>& potData() const { return _potData; }
    void setPotData(Ref<PotData> pot);
    int potLevel() const { return _potLevel; }
    void setPotLevel(int level);
    double getGrowTimeMultiplier(bool allowEmeraldBonus = true) const;
    bool emeraldPotActive() const { return _isEmeraldPotActive; }
    void setEmeraldPotActive(bool isActive) { _isEmeraldPotActive = isActive; }
    /// Shortens the running countdown by what an emerald pot saves in the bonus time. Leaves out the previous emerald
    /// time, whose saving was applied earlier.
    void applyEmeraldPotBonusToWaterTime(
        int bonusDurationInSeconds, int previousEmeraldDurationInSeconds, bool overrideEnabledFlag = false);
    void applyEmeraldPotBonusToGrowTime(
        int bonusDurationInSeconds, int previousEmeraldDurationInSeconds, bool overrideEnabledFlag = false);
    // Seconds for display. They allow for what the emerald pot will save.
    int getWaterTimeRemainingForDisplay() const;
    int getGrowTimeRemainingForDisplay() const;

    // Pump and light
    int waterPumpLevel() const { return _waterPumpLevel; }
    int growLightLevel() const { return _growLightLevel; }
    void upgradeWaterPump();
    void upgradeGrowLight();
    /// Nothing can be planted meanwhile.
    bool isEquipmentUpgrading() const;
    // The levels that count for the present plant's yield: a ripe one keeps those that it has grown with.
    int waterPumpLevelOfPlant() const { return levelOfPlant(_plant.waterPumpBonusLevel, _waterPumpLevel); }
    int growLightLevelOfPlant() const { return levelOfPlant(_plant.growLightBonusLevel, _growLightLevel); }
    /// 0 while the plot's own level counts.
    int waterPumpBonusLevel() const { return _plant.waterPumpBonusLevel; }
    int growLightBonusLevel() const { return _plant.growLightBonusLevel; }
    void setEquipmentBonusLevel(int waterPumpBonusLevel, int growLightBonusLevel, bool isOverride = false);
    void clearEquipmentBonusLevel() { setEquipmentBonusLevel(0, 0, true); }
    /// Reports levels that the player's own level does not allow. They stay: they were paid for, and the settings may
    /// have changed.
    void verifyData() const;

    // Mystery seeds
    bool mysterySeedRevealed() const { return _isMysterySeedRevealed; }
    void setMysterySeedRevealed(bool isRevealed);
    /// The plant that the next mystery seed becomes; "" for a random one.
    void setMysterySeedOverride(std::string_view plantId) { _mysterySeedOverride = plantId; }

    // Spider mites
    bool spiderMiteSpawned = false;
    /// A reward that waits for room in storage or stash.
    const Ref<PendingSpiderMiteRewardData>& potentialSpiderMiteReward() const { return _potentialSpiderMiteReward; }
    void setPotentialSpiderMiteReward(Ref<PendingSpiderMiteRewardData> reward);

    // Help among friends. The request names the plot: {"floorIndex", "plotIndex"}.
    Value getPlotHelpRequestIdentifier() const;
    bool canRequestHelp() const;
    void requestHelp();
    void removeHelpRequest();
    bool hasRequestedHelp() const;
    bool hasHelpOffer() const;
    /// {"id", "requestIdentifier", "helperId", "helperName", "helperPic"}, or absent.
    Value getHelpOffer() const;
    bool canAcceptHelp() const;
    void acceptHelp();
    bool canHelp() const;
    void offerHelp(Callback<void(HelpAnswer)> onAnswer = {});

    Value serialize() const;
    void deserialize(const Value& saved, RestoreContext& context);

    static void eachPlantField(auto& self, auto&& field)
    {
        field("plantId", self._plant.id);
        field("currentPlantMasteryLevel", self._plant.masteryLevel);
        field("currentYield", self._plant.currentYield);
        field("finalYield", self._plant.finalYield);
        field("harvestedAmount", self._plant.harvestedAmount);
        field("equipmentBonus", self._plant.equipmentBonus);
        field("yieldBonus", self._plant.yieldBonus);
        field("waterPumpBonusLevel", self._plant.waterPumpBonusLevel);
        field("growLightBonusLevel", self._plant.growLightBonusLevel);
        field("masteryRevealed", self._plant.isMasteryRevealed);
        field("growCountdown", *self._growCountdown);
        field("waterCountdown", *self._waterCountdown);
    }
    static void eachField(auto& self, auto&& field)
    {
        eachPlantField(self, field);
        field("potDataId", self._potId);
        field("potLevel", self._potLevel);
        field("emeraldPotActive", self._isEmeraldPotActive);
        field("waterPumpLevel", self._waterPumpLevel);
        field("growLightLevel", self._growLightLevel);
        field("mysterySeedRevealed", self._isMysterySeedRevealed);
        field("mysterySeedOverride", self._mysterySeedOverride);
    }

private:
    /// The state that removePlant() clears.
    struct Plant {
        std::string id;
        Ref<PlantData> data = nullptr;
        int masteryLevel = 0;
        SecureNumber currentYield{0};
        SecureNumber finalYield{0};
        SecureNumber harvestedAmount{0};
        int equipmentBonus = 0;
        int yieldBonus = 0;
        int waterPumpBonusLevel = 0;
        int growLightBonusLevel = 0;
        bool isMasteryRevealed = false;
    };

    Ref<PlayerInfo> farm() const { return _farm.lock(); }
    static int levelOfPlant(int bonusLevel, int level) { return bonusLevel != 0 ? bonusLevel : level; }
    void growCountdownComplete();
    void waterCountdownComplete();
    int growSeconds() const;
    void revealMysterySeed();
    void clearPlant();
    void returnUnknownPlant(RestoreContext& context);
    void announceChange();
    void applyEmeraldPotBonus(const Ref<Countdown>& countdown, int bonusSeconds, int previousSeconds, bool isForced);
    int getTimeRemainingForDisplay(const Countdown& countdown) const;
    void upgradeEquipment(int& level, std::string_view type);
    bool isUpgrading(std::string_view equipment) const;
    void checkLevel(int level, std::string_view type, std::string_view name) const;

    WeakRef<PlayerInfo> _farm;
    FloorIndex _floorIndex;
    int _plotIndex;

    Plant _plant;
    Value _unknownPlant; // Saved record of a plant without a definition. The plot counts as empty, and may be sown.
    Ref<Countdown> _growCountdown;
    Ref<Countdown> _waterCountdown;
    bool _isGrowPaused = false;
    bool _isWaterPaused = false;

    std::string _potId{DEFAULT_POT_TYPE}; // Kept even if it has no definition.
    Ref<PotData> _potData;
    int _potLevel = 1;
    bool _isEmeraldPotActive = false;
    int _waterPumpLevel = 1;
    int _growLightLevel = 1;

    bool _isMysterySeedRevealed = false;
    std::string _mysterySeedOverride;
    Ref<PendingSpiderMiteRewardData> _potentialSpiderMiteReward;
};

} // namespace zezuvuro
