#pragma once

#include "base/OrderedMap.h"
#include "base/Value.h"

#include <string>

namespace zezuvuro {

using namespace base;

struct AwardData;

/// Draws what is in mystery boxes, and counts it: conditions of the pools space out the rare prizes. A draw grants
/// nothing.
class MysteryBoxInfo : public Object {
public:
    struct Reward {
        int count = 0;
        double time = 0; ///< Of the last draw, in seconds of the game clock.
    };

    /// Throws when the box has nothing to give.
    Ref<AwardData> getMysteryBoxReward(std::string_view boxId);
    Ref<AwardData> openMysteryBox(std::string_view boxId, std::string_view source);

    Value serialize() const;
    void deserialize(const Value& saved);

    OrderedMap<Reward> rewards; ///< By prize.
};

} // namespace zezuvuro
