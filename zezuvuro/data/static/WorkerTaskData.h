#pragma once

#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/WorkerData.h"

namespace zezuvuro {

class QuestInfo;
struct UpgradeData;

/// What workers give for their tasks, and how rare those are who come. Only the first record counts.
struct WorkerTaskData : Definition {
    WorkerTaskData(std::string key, const Value& data);

    const double baseXp = numberOrThrow("baseXp");
    /// Share of the base that chance may add.
    const double variationMod = numberOr("variationMod", 0);
    const double levelMod = numberOrThrow("levelMod");
    // By rarity, from regular to premium.
    const std::vector<double> xpModifiers = listOf<double>("xpModifiers");
    const std::vector<int> rarityWeights = listOf<int>("rarityWeights");
    // The same for a worker who joins the population.
    const double populationRewardBaseXp = numberOrThrow("populationRewardBaseXp");
    const std::vector<double> populationRewardXpModifiers = listOf<double>("populationRewardXpModifiers");
    /// The most pieces that Dezo brings of a material, by its key.
    const Value materialPieces = recordOrNothing("materialPieces");
    int mostPiecesOf(std::string_view material) const;

    /// A roll by weight, from 0 to 4.
    int getRandomWorkerRarity() const;
    /// Experience for a worker who joins the population.
    int generateRandomBootXpReward(int rarity) const;

    // Jobs made up for a worker, each for one to three products. They throw while the player has unlocked nothing that
    // customers ask for.
    /// For the worker to join. Nobody asks for what one of these `idleBuildings` would have to make. Dezo wants one
    /// product, and brings a material that one of these upgrades lacks. A piece costs no more than in Zodav's shop.
    static Ref<QuestInfo> generateJobChain(const WorkerData& worker,
        const std::vector<Ref<UpgradeData>>& wantedUpgrades = {}, const std::vector<std::string>& idleBuildings = {});
    /// For what the worker makes while idling.
    static Ref<QuestInfo> generateSlackerQuest(const WorkerData& worker, std::string_view slackerQuestKey);

    /// Without one in the content, all workers are alike and bring no experience.
    static Ref<WorkerTaskData> getData();
};

} // namespace zezuvuro
