#pragma once

#include "base/Events.h"
#include "corvex/data/encryption/SecureNumber.h"

#include <string>
#include <vector>

namespace zezuvuro {

using namespace corvex;

/// One order on the job board: who wants what, and what it pays before the vehicle's multipliers. So far it has only
/// what quest conditions read.
class JobInfo : public EventDispatcher {
public:
    struct Requirement {
        std::string item;
        int quantity = 0;
    };

    std::string character; ///< The customer's key.
    std::vector<Requirement> requirements;

    int expReward() const { return toInt32(_expReward.value()); }
    void setExpReward(int experience) { _expReward.setValue(experience); }
    int coinsReward() const { return toInt32(_coinsReward.value()); }
    void setCoinsReward(int coins) { _coinsReward.setValue(coins); }

private:
    SecureNumber _expReward;
    SecureNumber _coinsReward;
};

} // namespace zezuvuro
