#include "base/Random.h"

#include <gtest/gtest.h>

using namespace base;

TEST(SeededRandom, repeatsItselfFromItsSeed)
{
    SeededRandom random(1);
    EXPECT_NEAR(random.next(), 7.8266e-06, 1e-10);
    for (std::uint32_t state : {282475249u, 1622650073u, 984943658u, 1144108930u}) {
        random.next();
        EXPECT_EQ(random.state(), state);
    }
    SeededRandom copy(random.state());
    EXPECT_EQ(copy.next(), random.next());

    for (std::uint32_t deadSeed : {0u, 2147483647u, 4294967294u})
        EXPECT_EQ(SeededRandom(deadSeed).next(), 2.33e-10);
}

TEST(FixedRandom, decidesForOneTypeOfSourceAlone)
{
    SeededRandom random(7), same(7);
    {
        FixedRandom<SeededRandom> luck{0.25, 0.5};
        EXPECT_EQ(random.next(), 0.25);
        EXPECT_EQ(random.next(), 0.5);
        EXPECT_EQ(random.next(), 0.25);
        EXPECT_NE(PlainRandom::next(), PlainRandom::next());
    }
    for (int i = 0; i < 3; ++i)
        same.next();
    EXPECT_EQ(random.next(), same.next());

    FixedRandom<PlainRandom> luck{0.75};
    EXPECT_EQ(PlainRandom::next(), 0.75);
}
