#include "tests/support/LogRecorder.h"

namespace {

class UnexpectedErrors : public corvex::LogListener {
    void onLog(const corvex::LogLine& line) override
    {
        if (line.level == corvex::Debugger::LEVEL_ERROR && !LogRecorder::isRecording())
            ADD_FAILURE() << line.toString();
    }
};

} // namespace

int main(int count, char** arguments)
{
    testing::InitGoogleTest(&count, arguments);
    corvex::Debugger::verbosity = corvex::Debugger::VERBOSITY_WARNING;
    UnexpectedErrors errors;
    return RUN_ALL_TESTS();
}
