#pragma once

#include "base/Callback.h"
#include "zezuvuro/data/static/InputResourceData.h"

#include <functional>
#include <vector>

namespace zezuvuro {

class ContraptionInfo;
class Countdown;
class GizmoInfo;
class WorkerInfo;

/// What it takes to get a used-up gizmo, building or slacker working again, and the two ways to pay for it.
struct Resupply {
    static Resupply of(const Ref<GizmoInfo>& gizmo);
    static Resupply of(const Ref<ContraptionInfo>& contraption);
    static Resupply of(const Ref<WorkerInfo>& worker);

    /// Zizazuvi for the wait and for all inputs, whatever the player holds.
    int instantPrice() const;

    /// Takes the inputs, which the player holds, and starts the wait.
    void start() const;
    /// Takes the instant price, or says that the player has too little, and no inputs. The wait ends in the next tick.
    void finishInstantly() const;

    std::function<bool()> isDue;
    std::vector<InputResourceData> inputs;
    int seconds = 0;
    std::string subSource = {};
    int runsUsed = 0;
    int runsTotal = 0;
    Callback<> begin = {};         ///< Called after the payment. Starts the wait, if there is one.
    Ref<Countdown> countdown = {}; ///< Null for slackers, who do not wait.
};

} // namespace zezuvuro
