#include "base/Hold.h"

#include <gtest/gtest.h>

using namespace base;

namespace {

struct Holder : Object {
    using Object::own;
};

} // namespace

TEST(Hold, countsUntilTheLastHoldEndsInAnyWay)
{
    HoldCounter counter;
    int ends = 0;
    const auto take = [&] { return counter.take(unowned([&] { ++ends; })); };
    const auto holder = make<Holder>();
    Ref<Hold> owned = holder->own(take()), dropped = take(), disposed = take();

    disposed->dispose();
    disposed = nullptr; // Must not count a second time.
    dropped = nullptr;
    EXPECT_TRUE(counter.isHeld());
    EXPECT_EQ(ends, 0);

    holder->dispose();
    EXPECT_FALSE(counter.isHeld());
    EXPECT_EQ(ends, 1);
}
