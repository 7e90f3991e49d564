/*
 * Checks that a mapping replaces characters in a single pass, so the "B" made from "A" stays.
 */
#include "corvex/ui/FontRegistry.h"

#include <gtest/gtest.h>

using namespace corvex;

TEST(CharacterMapping, replacesEachCharacterOnce)
{
    const Value mapping = Value::record({{"A", "B"}, {"B", "AA"}, {"é", "e"}, {"long", "x"}});
    EXPECT_EQ(CharacterMapping(mapping, false).applyMapping("ABaé"), "BAAae");
    // Capitals are made first: "a" becomes "A", then "B".
    EXPECT_EQ(CharacterMapping(mapping, true).applyMapping("a long ö"), "B LONG Ö");
}
