#include "corvex/core/action/EventActions.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/ui/puppeteer/Puppet.h"
#include "corvex/ui/widget/ScrollingGridContent.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/SmallWorld.h"

using namespace zezuvuro;

namespace {

struct ScriptedMembersTest : testing::Test {
    Ref<Action> waitForPlayerUpdate(std::string_view conditions)
    {
        auto wait = make<WaitForEventAction>("PLAYER_INFO_UPDATED", parseJson(conditions));
        wait->listen("ACTION_COMPLETE", unowned([this] { ++completions; }));
        wait->start();
        return wait;
    }

    SmallWorld world;
    int completions = 0;
};

} // namespace

TEST_F(ScriptedMembersTest, aScriptWaitsForAFieldOfAnEventObject)
{
    const Ref<Action> wait = waitForPlayerUpdate(R"({"coinsChanged": true, "currencyChangeSource": "job"})");
    world.player->addCurrency("coins", 1, {.source = "letter"});
    EXPECT_EQ(completions, 0);
    world.player->addCurrency("coins", 1, {.source = "job"});
    EXPECT_EQ(completions, 1);
}

TEST_F(ScriptedMembersTest, aMisspeltFieldIsLogged)
{
    const LogRecorder log;
    const Ref<Action> wait = waitForPlayerUpdate(R"({"coinChanged": true})");
    world.player->addCurrency("coins", 1, {});
    EXPECT_EQ(completions, 0);
    EXPECT_TRUE(log.has("coinChanged"));
}

TEST_F(ScriptedMembersTest, puppetsAndGridItemsHaveTheMembersOfSprites)
{
    const Ref<ObjectConstructor> classes = ObjectConstructor::instance();
    EXPECT_TRUE(classes->of<Puppet>().member("visible"));
    EXPECT_TRUE(classes->of<ScrollingGridContent>().member("visible"));
}
