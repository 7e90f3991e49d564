#pragma once

#include "base/Callback.h"
#include "stage/Geometry.h"
#include "zezuvuro/data/rewards/RewardType.h"

#include <string>

namespace corvex {
class SpriteBase;
}

namespace zezuvuro {

using namespace base;

struct AwardData;

/// A reward that flies from where it was earned to the HUD element that counts it. The flight only shows: the caller
/// grants the reward, best after it was shown, so that the counters wait for the landing. giveReward() does both.
struct RewardFlight {
    stage::Point from; ///< On the stage.
    RewardType type;
    std::string item = {}; ///< "coins", or the key of what flies. Types that have only one picture need none.
    int amount = 1;        ///< Shown as a number if it is above 1.
    /// Runs exactly once: when the element has taken the reward, or when the HUD ends before that. Without a HUD or an
    /// element it runs when the flight would start: inside flyReward().
    Callback<> onLanded = {};
    double delaySeconds = 0;
    bool sendToGiftBox = false; ///< Flies to the gift-box button whatever its type.
};

/// The flight that shows an award, to the gift box if the award is marked so.
RewardFlight flightOf(const AwardData& award, stage::Point from);
/// Where the rewards of dialogs start.
stage::Point stageCenter();

/// Never throws: a reward whose picture is unknown flies without one.
///
///     flyReward({.from = tile->localToGlobal({}), .type = "currency", .item = "coins", .amount = 40});
void flyReward(RewardFlight flight);

/// A reward that is shown where its flight will start. It flies at fly(), or when it is disposed, so its producer
/// should own() it. The HUD's counter already waits for it.
class WaitingReward : public Object {
public:
    /// On the effects screen; the producer may move, scale and fade it. Null without a HUD, and once it has flown.
    virtual Ref<corvex::SpriteBase> sprite() const = 0;
    /// Starts the flight from where the sprite is now. A second call does nothing.
    void fly() { dispose(); }
};

[[nodiscard]] Ref<WaitingReward> showReward(RewardFlight flight);

} // namespace zezuvuro
