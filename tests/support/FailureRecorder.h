#pragma once

#include "base/Error.h"

#include <string>
#include <vector>

/// Takes the failures that a test expects the game to survive. Without it they fail the test.
struct FailureRecorder : base::FailureReporter {
    void onFailure(const base::Error& error) override { messages.push_back(error.message()); }

    std::vector<std::string> messages;
};
