#include "zezuvuro/classes.h"

#include "zezuvuro/data/condition/PlayerStateConditions.h"
#include "zezuvuro/data/condition/quest/PossessionConditions.h"
#include "zezuvuro/data/condition/quest/RuleCondition.h"

void zezuvuro::registerConditionClasses(base::ClassRegistry& classes)
{
    auto state = classes.package("com.zezuzudedodoruvazu.zezuvuro.data.condition");
    state.add<LevelRangeCondition, Condition>("LevelRangeCondition");
    state.add<LevelRangeAndGizmoUpgradeCondition, LevelRangeCondition>("LevelRangeAndGizmoUpgradeCondition");
    state.add<TutorialsCompletedCondition, Condition>("TutorialsCompletedCondition");
    state.add<ItemUnlockedCondition, Condition>("ItemUnlockedCondition");
    state.add<StashFullCondition, Condition>("StashFullCondition");
    state.add<StorageFullCondition, Condition>("StorageFullCondition");
    state.add<MysteryBoxRewardIntervalCondition, Condition>("MysteryBoxRewardIntervalCondition");
    state.add<SpiderMiteRewardIntervalCondition, Condition>("SpiderMiteRewardIntervalCondition");
    state.describe<ZeZuvuroCondition, EventCountCondition>("ZeZuvuroCondition");

    auto quest = classes.package("com.zezuzudedodoruvazu.zezuvuro.data.condition.quest");
    quest.add<HasItemCondition, ZeZuvuroCondition>("HasItemCondition");
    quest.add<HasCurrencyCondition, ZeZuvuroCondition>("HasCurrencyCondition");
    addCurrencyConditions(quest);
    addFarmStateConditions(quest);
    addGrowRoomConditions(quest);
    addJobConditions(quest);
    addMapAndSocialConditions(quest);
    addProductionConditions(quest);
    addTradeConditions(quest);
}
