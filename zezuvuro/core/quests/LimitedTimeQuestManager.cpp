#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"

#include "corvex/data/StaticDataManager.h"
#include "zezuvuro/data/static/QuestData.h"

namespace zezuvuro {

void LimitedTimeQuestManager::updateQuestChains(const Value& chains, const Value& quests)
{
    const Ref<StaticDataManager> definitions = StaticDataManager::instance();
    if (quests.isRecord()) // An empty one may come as a list.
        definitions->addStaticData(quests, {{"", staticDataClass<QuestData>}});
    if (chains.isRecord())
        definitions->addStaticData(chains, {{"", staticDataClass<QuestChainData>}});
}

} // namespace zezuvuro
