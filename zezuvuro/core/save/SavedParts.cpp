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

#include <ranges>

namespace zezuvuro {

namespace {

struct SavedPart {
    std::string_view key;
    std::string_view formerKey; // Read when the record has nothing under `key`.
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

template <class Manager> constexpr SavedPart part(std::string_view key, std::string_view formerKey = "")
{
    return {key, formerKey, [](const Value& saved) { Manager::instance()->deserialize(saved); },
        [] { return Manager::instance()->serialize(); }, endManager<Manager>};
}

constexpr SavedPart parts[] = {
    part<QuestManager>("questInfo"),
    part<LimitedTimeQuestManager>("limitedTimeQuestInfo"),
    part<JobChainManager>("jobChainInfo", "questInfo"),
    part<AchievementManager>("achievementInfo"),
    part<KarmaManager>("karmaInfo"),
    part<TutorialManager>("tutorialInfo"),
    part<CornerStoreManager>("limitedTimeStoreInfo"),
    part<OneTimeTriggerManager>("oneTimeTriggers"),
    part<RatingsManager>("ratingsInfo"),
    part<PurchasableItemManager>("purchaseManager"),
};

} // namespace

void SavedParts::restore(const Value& record)
{
    for (const SavedPart& part : parts) {
        Value saved = record[part.key];
        if (saved.isNothing() && !part.formerKey.empty())
            saved = record[part.formerKey];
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
