#include "base/Error.h"
#include "device/KeptImages.h"
#include "tests/support/GameLog.h"
#include "tests/support/LogRecorder.h"

namespace {

class UnexpectedErrors : public corvex::LogListener {
    void onLog(const corvex::LogLine& line) override
    {
        if (line.level == corvex::Debugger::LEVEL_ERROR && !LogRecorder::isRecording() && !GameLog::exists())
            ADD_FAILURE() << line.toString();
    }
};

/// A failure that the game survives is still one. A test that expects it has a FailureReporter of its own.
class UnexpectedFailures : public base::FailureReporter {
    void onFailure(const base::Error& error) override { ADD_FAILURE() << error.message() << "\n" << error.trace(); }
};

} // namespace

int main(int count, char** arguments)
{
    testing::InitGoogleTest(&count, arguments);
    corvex::Debugger::verbosity = corvex::Debugger::VERBOSITY_WARNING;
    device::KeptImages::enable();
    UnexpectedErrors errors;
    UnexpectedFailures failures;
    return RUN_ALL_TESTS();
}
