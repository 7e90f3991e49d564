#include "corvex/utils/Debugger.h"

#include "tests/support/LogRecorder.h"

using namespace corvex;

namespace {

struct Vehicle : Object {};

struct DebuggerTest : testing::Test {
    void TearDown() override
    {
        Debugger::enabled = _enabled;
        Debugger::verbosity = _verbosity;
        Debugger::specificCallers().clear();
    }
    /// What reaches the output of a line of each level.
    static std::string written(LogCaller caller)
    {
        testing::internal::CaptureStderr();
        for (std::string_view level : {"INFO", "WARNING", "ERROR", "QUEST"})
            Debugger::logAt(level, caller, {""});
        return testing::internal::GetCapturedStderr();
    }

    LogRecorder log;

private:
    const bool _enabled = Debugger::enabled;
    const int _verbosity = Debugger::verbosity;
};

} // namespace

TEST_F(DebuggerTest, namesLevelAndCaller)
{
    Debugger::logWarning(make<Vehicle>(), "Vehicle ", 7, " has no picture.");
    Debugger::log("TimeUtils", "ready");
    Debugger::log(Ref<Vehicle>(), "nobody");
    EXPECT_EQ(log.text(), "[WARNING][Vehicle] Vehicle 7 has no picture.\n[INFO][TimeUtils] ready\n[INFO][] nobody\n");
}

TEST_F(DebuggerTest, writesWhatItsSwitchesAskForAndTellsListenersAll)
{
    const std::string all = "[INFO][V] \n[WARNING][V] \n[ERROR][V] \n[QUEST][V] \n";
    struct Case {
        int verbosity;
        std::string written;
    };
    for (const auto& [verbosity, text] :
        {Case{2, all}, {-1, all}, {1, "[WARNING][V] \n[ERROR][V] \n"}, {0, "[ERROR][V] \n"}}) {
        Debugger::verbosity = verbosity;
        EXPECT_EQ(written("V"), text) << verbosity;
    }

    log.clear();
    Debugger::enabled = false;
    EXPECT_EQ(written("V"), "");
    EXPECT_EQ(log.text(), all);
}

TEST_F(DebuggerTest, canBeLimitedToSomeCallers)
{
    Ref<Vehicle> van = make<Vehicle>(), scooter = make<Vehicle>();
    Debugger::specificCallers() = {van};
    EXPECT_NE(written(van), "");
    EXPECT_EQ(written(scooter), "");
    EXPECT_EQ(written("Vehicle"), "");
}
