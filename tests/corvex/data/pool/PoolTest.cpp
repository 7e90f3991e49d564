#include "corvex/data/pool/Pool.h"

#include "base/Json.h"
#include "corvex/core/Runtime.h"
#include "corvex/utils/Rndm.h"
#include "tests/support/FailureRecorder.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

struct PoolTest : testing::Test {
    static Ref<Pool> makePool(const char* json) { return make<Pool>(make<PoolData>("pool", parseJson(json))); }

    Runtime runtime;
};

} // namespace

TEST_F(PoolTest, drawsByWeightInTheOrderOfTheIds)
{
    Ref<Pool> pool =
        makePool(R"([{"id": "b", "weight": 3}, {"id": "a", "weight": 5.9}, {"id": "never", "weight": 0}])");
    for (int i = 0; i < 100; ++i) {
        Rndm same(Rndm::instance()->currentSeed());
        EXPECT_EQ(pool->getRandomEntryId(), same.random() * 8 < 5 ? "a" : "b");
        EXPECT_EQ(Rndm::instance()->currentSeed(), same.currentSeed());
    }
}

TEST_F(PoolTest, givesOnlyWhatIsAvailableNow)
{
    Ref<Pool> pool = makePool(R"([{"id": 7}, {"id": "negative", "weight": -1}, {"id": "locked", "conditions": [
        {"classType": "com.zezuzudedodoruvazu.corvex.data.condition.ConditionOr", "args": [[]]}]}])");
    EXPECT_EQ(pool->getAllAvailableEntryIds(), std::vector<std::string>{"7"});
    EXPECT_EQ(pool->getAllEntryIds(), (std::vector<std::string>{"7", "negative", "locked"}));

    Rndm::instance()->setSeed(5);
    EXPECT_EQ(makePool("[]")->getRandomEntryId(), "");
    EXPECT_EQ(Rndm::instance()->currentSeed(), 5u);
}

TEST_F(PoolTest, anEntryThatThisGameCannotReadIsLeftOut)
{
    FailureRecorder failures;
    const Ref<Pool> pool = makePool(R"([{"id": "newer", "conditions": [{"classType": "NewerCondition"}]}, {"id": 7}])");
    EXPECT_EQ(pool->getAllEntryIds(), std::vector<std::string>{"7"});
    ASSERT_EQ(failures.messages.size(), 1u);
    EXPECT_TRUE(failures.messages.front().starts_with("newer: ")) << failures.messages.front();
}
