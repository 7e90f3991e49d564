#include "tests/support/gallery/tours.h"

#include "tests/support/gallery/Shot.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/ui/screen/questScreen/QuestDialog.h"
#include "zezuvuro/ui/screen/questScreen/QuestSelectScreen.h"

namespace zezuvuro::tours {

namespace {

Ref<QuestInfo> activeQuest(std::string_view key)
{
    return QuestManager::instance()->getActiveQuest(key);
}

} // namespace

Tour quests()
{
    const auto duringTheTeaParty = [] {
        const auto backend = make<InProcessBackend>();
        backend->nowMillis += 27.5 * 86400 * 1000;
        return ScreenWorld::Options{.farm = "level 6", .backend = backend};
    };
    return tour<MapWorld>("quests", duringTheTeaParty,
        {
            {"quests", opens<QuestSelectScreen>()},
            {"quest",
                [](auto& world) {
                    world.template open<QuestSelectScreen>();
                    world.template open<QuestDialog>(activeQuest("flour_power"));
                }},
            {"quest_hint",
                [](auto& world) {
                    world.template open<QuestSelectScreen>();
                    world.template open<QuestDialog>(activeQuest("flour_power"));
                    world.tap("questConditionPanelSimple");
                }},
            {"quest_chain",
                [](auto& world) {
                    world.template open<QuestSelectScreen>();
                    world.template open<QuestChainDialog>(
                        LimitedTimeQuestManager::instance()->activeQuestChainList().front());
                }},
        });
}

} // namespace zezuvuro::tours
