#pragma once

#include "base/Object.h"

#include <string>
#include <vector>

namespace zezuvuro {

using namespace base;

/// Actions for the potbuck pipe that the backend has not confirmed yet, in their order. They are no part of the saved
/// record: each save request lists them, until one has succeeded.
class PotbuckPipeAccumulationInfo : public Object {
public:
    /// `actionTime` is in milliseconds of the game clock. Ignores a second entry with the same source, amount and time.
    void addAccumulation(std::string_view type, std::string_view sourceId, int amount, double actionTime);

    /// True if the player has bought the pipe empty, which the backend does not know yet.
    bool isPurchasePending() const;
    /// Without purchases, and without what they have paid out.
    int getPendingAccumulationCount() const;

    /// The newest action. Actions are numbered, so that a save tells only of those that its record contains.
    int lastNumber() const { return _lastNumber; }
    /// The types of the entries up to this one, as a save request sends them.
    std::vector<std::string> getAccumulationList(int upTo) const;
    /// The backend has them.
    void confirm(int upTo);

private:
    struct Accumulation {
        int number;
        std::string type;
        std::string sourceId;
        int amount;
        double actionTime;
    };

    int _lastNumber = 0;
    std::vector<Accumulation> _pending;
};

} // namespace zezuvuro
