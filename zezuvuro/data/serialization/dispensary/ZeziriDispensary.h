#pragma once

#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"

namespace zezuvuro {

/// Zodav's shop: a few items, one of each, and new ones every day. It belongs to the own player's record, also during a
/// visit to Zodav.
class ZeziriDispensary : public Object {
public:
    explicit ZeziriDispensary(PlayerInfo& player);

    const Ref<DispensaryInfo>& dispensary() const { return _dispensary; }
    /// Runs until the next refill.
    const Ref<Countdown>& refresh() const { return _refresh; }

    /// True if the player has seen the present items.
    bool isVisited = false;

    /// From {"dispensaryInfo", "refresh"}; absent for a new player.
    void deserialize(const Value& saved);
    Value serialize() const;

private:
    void refill();

    Ref<DispensaryInfo> _dispensary;
    Ref<Countdown> _refresh;
};

} // namespace zezuvuro
