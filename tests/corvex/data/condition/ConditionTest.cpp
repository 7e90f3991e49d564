#include "corvex/core/ObjectConstructor.h"
#include "corvex/data/condition/EventCountCondition.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

struct ConditionTest : testing::Test {
    static Value counting(const char* event, Value count)
    {
        return Value::record({{"classType", "com.zezuzudedodoruvazu.corvex.data.condition.EventCountCondition"},
            {"args", Value::list({Value::record({{"eventId", event}, {"count", count}})})}});
    }
    static Value either(Value first, Value second)
    {
        return Value::record({{"classType", "com.zezuzudedodoruvazu.corvex.data.condition.ConditionOr"},
            {"args", Value::list({Value::list({first, second})})}});
    }
    Ref<Condition> build(const Value& descriptor)
    {
        return ObjectConstructor::instance()->create<Condition>(descriptor);
    }

    Runtime runtime;
};

} // namespace

TEST_F(ConditionTest, countsEventsAndTellsAboutEach)
{
    Ref<Condition> condition = build(counting("HARVEST", 2));
    std::string story;
    condition->setOnChangeHandler(
        unowned([&](Condition& changed) { story += changed.isSatisfied() ? "yes " : "no "; }));
    condition->activate();
    globalEvents()->dispatch("HARVEST");
    globalEvents()->dispatch("HARVEST");
    condition->deactivate();
    globalEvents()->dispatch("HARVEST");
    EXPECT_EQ(story, "no yes ");
}

TEST_F(ConditionTest, writesTheDefaultCountIntoTheParameters)
{
    Value params = Value::record({{"eventId", ""}});
    auto condition = make<EventCountCondition>(params);
    EXPECT_EQ(params["count"], Value(1));
    condition->activate();
    EXPECT_FALSE(condition->isSatisfied());
    condition->conditionInfo()->deserialize(Value::record({{"count", 1.9}}));
    EXPECT_TRUE(condition->isSatisfied());
}

TEST_F(ConditionTest, eitherPartSatisfiesAnOrWhoseProgressIsSaved)
{
    Value descriptor = either(counting("PLANT", 2), counting("HARVEST", 5));
    Ref<Condition> condition = build(descriptor);
    int changes = 0;
    condition->setOnChangeHandler(unowned([&](Condition&) { ++changes; }));
    condition->activate();
    globalEvents()->dispatch("PLANT");
    EXPECT_EQ(changes, 1);
    Value saved = condition->conditionInfo()->serialize();

    Ref<Condition> restored = build(descriptor);
    restored->conditionInfo()->deserialize(saved);
    restored->activate();
    EXPECT_FALSE(restored->isSatisfied());
    globalEvents()->dispatch("PLANT");
    EXPECT_TRUE(restored->isSatisfied());
    EXPECT_FALSE(build(either(counting("PLANT", 1), counting("HARVEST", 1)))->isSatisfied());
}
