#pragma once

#include "base/Error.h"
#include "corvex/utils/Debugger.h"

namespace zezuvuro {

/// For as long as it lives, what guard() catches is written to the log, and the player is not troubled with it.
class LoggedFailures : public base::FailureReporter {
public:
    explicit LoggedFailures(const char* caller) : _caller(caller) {}

    void onFailure(const base::Error& error) override
    {
        corvex::Debugger::logError(_caller, error.kind(), ": ", error.message(), "\n", error.trace());
    }

private:
    const char* _caller;
};

} // namespace zezuvuro
