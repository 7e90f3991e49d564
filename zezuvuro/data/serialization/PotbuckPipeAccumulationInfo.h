#pragma once

#include "base/Object.h"

#include <string>
#include <vector>

namespace zezuvuro {

using namespace base;

/// Actions for the potbuck pipe that the backend has not confirmed yet. They are no part of the saved record: each save
/// request sends the pending ones, which are processed from then on. If saving finally fails, they are pending again.
class PotbuckPipeAccumulationInfo : public Object {
public:
    /// `actionTime` is in milliseconds of the game clock. Ignores a second entry with the same source, amount and time.
    void addAccumulation(std::string_view type, std::string_view sourceId, int amount, double actionTime);

    void setAccumulationsToProcessed();
    void restoreProcessedAccumulations();
    void clearProcessedAccumulations() { _processed.clear(); }
    void clearAccumulations() { _pending.clear(); }

    /// Without purchases.
    int getPendingAccumulationCount() const;
    /// The types of the pending entries, as a save request sends them.
    std::vector<std::string> getAccumulationList() const;

private:
    struct Accumulation {
        std::string type;
        std::string sourceId;
        int amount;
        double actionTime;
    };

    std::vector<Accumulation> _pending;
    std::vector<Accumulation> _processed;
};

} // namespace zezuvuro
