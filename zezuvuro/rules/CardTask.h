#pragma once

#include "zezuvuro/data/condition/ZeZuvuroCondition.h"
#include "zezuvuro/data/static/InputResourceData.h"

namespace zezuvuro {

class QuestInfo;
class WorkerInfo;

/// What a job card asks for: the live step of a job chain, or what a slacker is fed with. It needs nothing of the card,
/// so a purchase can go on after the card has closed.
struct CardTask {
    /// The live step of the chain that is filed under `key`. Marks it as viewed.
    static CardTask ofChain(const Ref<QuestInfo>& chain, std::string key);
    /// The slacker takes these for a run, zizazuvi too.
    static CardTask ofInputs(const Ref<WorkerInfo>& slacker, const std::vector<InputResourceData>& inputs);

    /// False once the worker has left or was fed, or the step has been claimed.
    bool isCurrent() const;
    bool isMet() const;
    /// True if it is not met, all that it lacks can be bought, and it does not pay in zizazuvi itself.
    bool canBeBought() const;
    /// The items and currencies among the conditions.
    std::vector<InputResourceData> costs() const;
    /// Claims the chain's step, and calls `onClaimed` in the same step for the saved game. Does nothing if the task is
    /// not current.
    void claimStep(Callback<> onClaimed) const;

    std::vector<Ref<ZeZuvuroCondition>> conditions = {};
    Ref<WorkerInfo> slacker = {}; ///< Null for a chain.
    Ref<QuestInfo> chain = {};    ///< Null for inputs.
    std::string chainKey = {};
    int stepNumber = 0;
    // What the zizazuvi of a purchase go for.
    std::string source = "buy out worker job";
    std::string subSource = {};
};

} // namespace zezuvuro
