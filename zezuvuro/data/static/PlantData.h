#pragma once

#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/IUnlockData.h"

namespace zezuvuro {

/// One kind of plant. Its key is also that of the product it gives, of its icon, its name's text and its puppet.
/// Times and yields depend on how well the player masters it; mastery levels past the last one count as the last.
struct PlantData : IUnlockData {
    PlantData(std::string plantId, const Value& data);

    /// The mystery seed, and every plant that one can turn into.
    const bool isMysterySeed = flagOr("isMysterySeed", false);
    /// What a harvested bud becomes: "buds", "coins" or "zizazuvi".
    const std::string yieldType = textOr("yieldType", "buds");
    const int yieldQuantityPerType = intOr("yieldQuantityPerType", 1);
    /// Experience for each harvested bud.
    const int xp = intOr("xp", 0);
    /// Bags of guano that take the place of one watering.
    const int guanoPerWatering = intOr("guanoPerWatering", 1);
    const bool showUnlockDialog = flagOr("showUnlockDialog", false);
    const std::string openGraphImageUrl = textOr("openGraphImageUrl", "");

    const std::string& id() const { return key(); }
    const std::string& nameLocId() const { return key(); }
    std::string translatedUnlockName() const override { return translated({key()}); }
    Ref<ItemData> productItemData() const { return ItemData::getItemData(key()); }

    int getGrowSeconds(int masteryLevel) const { return mastery(masteryLevel).growSeconds; }
    /// Seconds before the first watering, between two, and before the last.
    int getInitialOffsetTime(int masteryLevel) const { return mastery(masteryLevel).initialOffsetTime; }
    int getWaterTime(int masteryLevel) const { return mastery(masteryLevel).waterTime; }
    int getFinalOffsetTime(int masteryLevel) const { return mastery(masteryLevel).finalOffsetTime; }
    /// Waterings that complete the plant.
    int getTendingTarget(int masteryLevel) const { return mastery(masteryLevel).tendingTarget; }
    int getMinBaseYield(int masteryLevel) const { return mastery(masteryLevel).minBaseYield; }
    int getMaxBaseYield(int masteryLevel) const { return mastery(masteryLevel).maxBaseYield; }
    /// Experience for a plant that got all its waterings.
    int getXpBonus(int masteryLevel) const { return mastery(masteryLevel).xpBonus; }
    int getCost(int masteryLevel) const { return mastery(masteryLevel).cost; }
    /// "coins" or "zizazuvi".
    const std::string& getCurrency(int masteryLevel) const { return mastery(masteryLevel).currency; }

    int getMaxMasteryLevel() const { return static_cast<int>(_mastery.size()) - 1; }
    // The way to the next mastery level: so many harvests of at least this yield. 0 at the highest.
    int getMasteryTargetYieldForLevelup(int masteryLevel) const;
    int getMasteryTargetThresholdForLevelup(int masteryLevel) const;

    static Ref<PlantData> getPlantDataById(std::string_view id) { return findDefinition<PlantData>(id); }
    /// By unlock level, lowest first.
    static std::vector<Ref<PlantData>> getSortedPlantData();
    static std::vector<Ref<PlantData>> getPlantDataAvailableToPlayer();

private:
    struct Mastery : DataReader {
        using DataReader::DataReader;

        int growSeconds = intOrThrow("growTime");
        int initialOffsetTime = intOr("initialOffsetTime", 0);
        int waterTime = intOr("waterTime", 0);
        int finalOffsetTime = intOr("finalOffsetTime", 0);
        int tendingTarget = intOrThrow("tendingTarget");
        int minBaseYield = intOrThrow("minBaseYield");
        int maxBaseYield = intOrThrow("maxBaseYield");
        int xpBonus = intOr("xpBonus", 0);
        int cost = intOr("cost", 0);
        std::string currency = textOr("currency", "coins");
        int targetYield = intOr("targetYield", 0);
        int targetThreshold = intOr("targetThreshold", 0);
    };
    const Mastery& mastery(int level) const;
    const Mastery* masteryAfter(int level) const;

    const std::vector<Mastery> _mastery = listOf<Mastery>("mastery");
};

} // namespace zezuvuro
