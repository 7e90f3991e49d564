#pragma once

#include "base/Callback.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/InputResourceData.h"

namespace zezuvuro {

class GizmoInfo;
class WorkerInfo;

/// A slacker or a gizmo at this moment, in the terms that both share. Make a new one after every change.
///
/// Both are of the type "contraption", which runs once each time it is fed, or "repeater", which restarts by itself.
/// Any other type makes nothing.
struct Producer {
    enum class State {
        resting, ///< Makes nothing, or is a repeater between two products.
        waitsForInputs,
        producing,
        ready,
        needsResupply,
        resupplying,
    };

    static Producer of(const Ref<WorkerInfo>& slacker);
    static Producer of(const Ref<GizmoInfo>& gizmo);

    State state = State::resting;
    Ref<AwardData> output = {};
    /// What it waits for: the inputs of a run or of the resupply.
    std::vector<InputResourceData> needs = {};
    Ref<Countdown> countdown = {};
    int totalSeconds = 0;

    /// Counts the run, and grants the output unless it is a mystery box.
    Callback<> collect = {};

    // If the output is a mystery box, it is opened at once.
    std::string_view source = {};
    std::string crateSubSource = {};
    /// Null if the box is empty.
    Ref<AwardData> drawPrize() const;
    /// Also collects the box.
    void grantPrize(const Ref<AwardData>& prize, bool sendToGiftBox) const;
};

} // namespace zezuvuro
