#include "corvex/core/Runtime.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

std::string ended;

template <char Name, Life HowLong> struct Service : Object {
    static constexpr Life life = HowLong;

protected:
    void onDispose() override
    {
        ended += Name;
        Object::onDispose();
    }
};
using Clock = Service<'c', Life::process>;
using Texts = Service<'t', Life::untilFullRestart>;
using Layouts = Service<'l', Life::untilAnyRestart>;
using Sounds = Service<'s', Life::untilAnyRestart>;

} // namespace

TEST(Runtime, endsServicesByTheirLifeTheYoungestFirst)
{
    ended.clear();
    Runtime runtime;
    Ref<Clock> clock = runtime.service<Clock>();
    runtime.service<Layouts>();
    runtime.service<Texts>();
    runtime.service<Sounds>();

    runtime.end(Life::untilAnyRestart);
    EXPECT_EQ(ended, "sl");
    runtime.service<Layouts>();
    runtime.end(Life::untilFullRestart);
    EXPECT_EQ(ended, "sllt");
    EXPECT_EQ(runtime.service<Clock>(), clock);
    EXPECT_FALSE(runtime.serviceIfMade<Texts>());
}

TEST(Runtime, makesAServiceAnewOnceItWasDisposed)
{
    Runtime runtime;
    Ref<Texts> first = runtime.service<Texts>();
    first->dispose();
    EXPECT_NE(runtime.service<Texts>(), first);
}

TEST(Runtime, isCurrentUntilItEnds)
{
    Runtime outer;
    {
        Runtime inner;
        EXPECT_EQ(&Runtime::current(), &inner);
    }
    EXPECT_EQ(&Runtime::current(), &outer);
}
