#include "zezuvuro/ui/screen/homeScreen/isometric/character/QuestCharacterTile.h"

#include "corvex/core/LayoutManager.h"
#include "tests/support/MapWorld.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/data/static/WorkerTaskData.h"
#include "zezuvuro/event/Events.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

/// It stands on no map, like the raccoon's.
struct Giver : QuestCharacterTile {
    explicit Giver(const std::string& name)
    {
        const auto parts = as<SpriteBase>(LayoutManager::instance()->createLayout("characterTile"));
        addChild(parts->getLayoutItem("button"));
        parts->dispose();
        setupFromLayout(Value::record({{"characterName", name}}));
    }
    void updateDialog(const Ref<QuestInfo>& chain) override { shownChain = chain; }
    void onButtonTouch() override { ++taps; }

    Ref<QuestInfo> shownChain;
    int taps = 0;
};

} // namespace

TEST(QuestCharacterTile, followsOnlyItsOwnChainAndTakesTapsOnlyAtHome)
{
    MapWorld world("level 5");
    const Ref<QuestInfo> chain = WorkerTaskData::generateJobChain(*findDefinition<WorkerData>("3"));
    JobChainManager::instance()->activateJobChain(chain);
    const auto owner = make<Giver>(chain->questData()->character), other = make<Giver>("nobody");
    EXPECT_TRUE(owner->visible());
    EXPECT_FALSE(other->visible());

    globalEvents()->dispatch(Events::QUEST_UPDATED, Value::record({{"questInfo", chain}}));
    EXPECT_EQ(owner->shownChain, chain);
    EXPECT_FALSE(other->shownChain);

    owner->simulateTap();
    world.visit();
    owner->simulateTap();
    EXPECT_EQ(owner->taps, 1);
    owner->dispose();
    other->dispose();
}
