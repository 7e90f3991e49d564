#include "zezuvuro/core/save/SavedParts.h"

#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/messages/OneTimeTriggerManager.h"
#include "zezuvuro/core/messages/RatingsManager.h"
#include "zezuvuro/core/quests/AchievementManager.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/core/store/CornerStoreManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/static/QuestData.h"

#include <ranges>

namespace zezuvuro {

namespace {

struct SavedPart {
    std::string_view key;
    void (*restore)(const Value& saved);
    Value (*save)();
    void (*end)();
};

template <class Manager> void endManager()
{
    if constexpr (requires(Manager& manager) { manager.reset(); })
        if (const Ref<Manager> manager = Runtime::current().serviceIfMade<Manager>())
            manager->reset();
}

template <class Manager> constexpr SavedPart part(std::string_view key)
{
    return {key, [](const Value& saved) { Manager::instance()->deserialize(saved); },
        [] { return Manager::instance()->serialize(); }, endManager<Manager>};
}

constexpr SavedPart parts[] = {
    part<QuestManager>("questInfo"),
    part<LimitedTimeQuestManager>("limitedTimeQuestInfo"),
    part<JobChainManager>("jobChainInfo"),
    part<AchievementManager>("achievementInfo"),
    part<KarmaManager>("karmaInfo"),
    part<TutorialManager>("tutorialInfo"),
    part<CornerStoreManager>("limitedTimeStoreInfo"),
    part<OneTimeTriggerManager>("oneTimeTriggers"),
    part<RatingsManager>("ratingsInfo"),
    part<PurchasableItemManager>("purchaseManager"),
};

/// Jobs were saved among the quests once. Each goes to the manager of its kind, or both would keep it.
void separateJobs(Value record)
{
    const Value quests = record["questInfo"];
    if (!record["jobChainInfo"].isNothing() || !quests.isRecord())
        return;
    Value running = Value::record(), runningJobs = Value::record();
    for (const auto& [key, quest] : asMap(quests["activeChains"]).entries()) {
        const std::string id = textOr(quest, "dataKey", key.text());
        const Ref<QuestData> definition = findDefinition<QuestData>(id);
        const bool isJob =
            flagOr(quest, "generated", false) || (definition ? definition->isJobQuest() : id != key.text());
        (isJob ? runningJobs : running).set(key, quest);
    }
    record.set("jobChainInfo", Value::record({{"completed", quests["completed"]}, {"activeChains", runningJobs}}));
    record.set("questInfo", Value::record({{"completed", quests["completed"]}, {"activeChains", running}}));
}

} // namespace

void SavedParts::restore(const Value& record)
{
    separateJobs(record);
    for (const SavedPart& part : parts) {
        const Value saved = record[part.key];
        part.restore(saved.isAbsent() ? nullptr : saved);
    }
}

void SavedParts::save(Value& record)
{
    for (const SavedPart& part : parts)
        record.set(part.key, part.save());
}

void SavedParts::copy(const Value& loadedRecord, Value& record)
{
    for (const SavedPart& part : parts)
        record.set(part.key, loadedRecord[part.key]);
}

void SavedParts::end()
{
    for (const SavedPart& part : parts | std::views::reverse)
        logFailure("SavedParts", part.end);
}

} // namespace zezuvuro
