#include "zezuvuro/core/messages/OneTimeTriggerManager.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(OneTimeTriggerManager, loadingAddsToWhatIsSet)
{
    OneTimeTriggerManager triggers;
    triggers.setTrigger("C");
    triggers.deserialize(Value::list({"A", "B"}));
    triggers.deserialize(nullptr);
    triggers.removeTrigger("B");
    triggers.removeTrigger("unknown");
    EXPECT_TRUE(triggers.getTrigger("A") && triggers.getTrigger("C"));
    EXPECT_EQ(triggers.serialize().size(), 2U);
}
