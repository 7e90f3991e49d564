#pragma once

#include "base/OrderedMap.h"
#include "base/Value.h"

#include <string>

namespace zezuvuro {

using namespace base;

struct AwardData;

/// Draws the prizes of mystery boxes, and counts them: pool conditions use the counts to space out rare prizes. A draw
/// grants nothing.
class MysteryBoxInfo : public Object {
public:
    struct Reward {
        int count = 0;
        double time = 0; ///< Of the last draw, in seconds of the game clock.
    };

    /// Throws if no prize is available.
    Ref<AwardData> getMysteryBoxReward(std::string_view boxId);
    Ref<AwardData> openMysteryBox(std::string_view boxId, std::string_view source);

    Value serialize() const;
    void deserialize(const Value& saved);

    OrderedMap<Reward> rewards; ///< By prize.
};

} // namespace zezuvuro
