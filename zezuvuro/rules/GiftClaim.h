#pragma once

#include "stage/Geometry.h"
#include "zezuvuro/data/serialization/rewards/GiftItemInfo.h"

namespace zezuvuro {

struct AwardData;

/// The player takes a gift out of the gift box. The gift leaves the box in one step with its grant, and stays when it
/// is not granted.
class GiftClaim {
public:
    explicit GiftClaim(Ref<GiftItemInfo> gift) : _gift(std::move(gift)) {}

    enum class State {
        forged,      ///< Or it has left the box already.
        withdrawn,   ///< The content does not have it any more. It may come back.
        isOnItsWay,  ///< To its place on the map, where the player has sent it already.
        isChest,     ///< To be opened with openChest(),
        isBox,       ///< and with drawPrize() and complete().
        storeIsFull, ///< The stash, or the storage.
        noSlackerFits,
        ready,
    };
    State state() const;

    const Ref<GiftItemInfo>& gift() const { return _gift; }
    /// What the player receives: a card instead of a gizmo that they have.
    Ref<AwardData> award() const;

    /// Grants the award, which flies from a point of the stage. One for the map stays in the box until the player has
    /// chosen its place.
    void grant(stage::Point from) const;
    void openChest() const;
    /// The prize of a box, or null if there is none. Whoever grants it then calls complete().
    Ref<AwardData> drawPrize() const;
    void complete() const;

private:
    Ref<GiftItemInfo> _gift;
};

} // namespace zezuvuro
