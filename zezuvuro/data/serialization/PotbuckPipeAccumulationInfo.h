#pragma once

#include "base/Object.h"

#include <string>
#include <vector>

namespace zezuvuro {

using namespace base;

/// What the player did for the potbuck pipe and the backend has not confirmed. It is not saved with the player: each
/// save sends what is pending, which counts as processed from then on. If saving fails for good, it is pending again.
class PotbuckPipeAccumulationInfo : public Object {
public:
    /// `actionTime` is in milliseconds of the game clock. The same thing at the same time counts once.
    void addAccumulation(std::string_view type, std::string_view sourceId, int amount, double actionTime);

    void setAccumulationsToProcessed();
    void restoreProcessedAccumulations();
    void clearProcessedAccumulations() { _processed.clear(); }
    void clearAccumulations() { _pending.clear(); }

    /// Without purchases.
    int getPendingAccumulationCount() const;
    /// The types of all that are pending, as a save sends them.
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
