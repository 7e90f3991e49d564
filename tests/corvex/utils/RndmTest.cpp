#include "corvex/utils/Rndm.h"

#include "tests/support/LogRecorder.h"

using namespace corvex;

TEST(Rndm, goesOnFromASavedState)
{
    Rndm random(5), restored;
    random.random();
    restored.setSeed(random.currentSeed());
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(restored.integer(1000), random.integer(1000));

    EXPECT_EQ(random.seed(), 5u);
    EXPECT_EQ(random.randomWithSeed(9), Rndm(9).random());
    EXPECT_EQ(random.seed(), 5u);
    random.reset();
    EXPECT_EQ(random.seed(), random.currentSeed());
}

TEST(Rndm, eachRollMovesItOnByOne)
{
    Rndm random, steps;
    random.integer(2, 5);
    random.boolean();
    random.sign(0);
    random.bit(1);
    random.real(3);
    random.randomRange(3, 3);
    random.randomRangeNumber(1, 2);
    for (int i = 0; i < 7; ++i)
        steps.random();
    EXPECT_EQ(random.currentSeed(), steps.currentSeed());
}

TEST(Rndm, keepsItsBounds)
{
    Rndm random;
    for (double luck : {1e-9, 0.5, 0.999999999}) {
        FixedRandom<SeededRandom> fixed{luck};
        EXPECT_EQ(random.integer(2, 5), luck < 0.1 ? 2 : luck < 0.6 ? 3 : 4);
        EXPECT_EQ(random.integer(4), luck < 0.1 ? 0 : luck < 0.6 ? 2 : 3);
        EXPECT_EQ(random.randomRange(1, 3), luck < 0.1 ? 1 : luck < 0.6 ? 2 : 3);
    }
    LogRecorder log;
    const std::uint32_t state = random.currentSeed();
    EXPECT_EQ(random.randomRange(5, 2), 5);
    EXPECT_EQ(random.randomRangeNumber(5, 2), 5);
    EXPECT_EQ(random.currentSeed(), state);
    EXPECT_TRUE(log.has("[WARNING][Rndm] Invalid randomRange() call. Returning min value."));
}
