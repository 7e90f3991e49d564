#pragma once

#include "stage/Geometry.h"
#include "zezuvuro/ui/flow/openScreen.h"

namespace zezuvuro {

// What happens to a gift that the player claims or throws away.

class GiftItemInfo;

struct ClaimOptions {
    stage::Point from = {};        ///< Where the reward starts its flight, on the stage.
    Callback<> beforePlacing = {}; ///< Called before the player is asked for a place on the map.
};

/// The gift leaves the box in one step with its grant. It stays if there is no room for it, if the content no longer
/// has it, or if the player cancels its placement or its chest's dialog. A forged gift restarts the game. Returns the
/// dialog that opens a box or a chest.
ScreenHandle claimGift(const Ref<GiftItemInfo>& gift, ClaimOptions options);

/// Asks first.
void trashGift(const Ref<GiftItemInfo>& gift);

/// "3 Planks". What was withdrawn has a name for all of its kind.
std::string nameOf(const GiftItemInfo& gift);

} // namespace zezuvuro
